/*
 * Lists the mails that haven't expired, opens one on a click and deletes the finished ones
 * together. RefreshView copies the mails from MailManager into _mails and ShowRows draws that
 * copy; each second only the drawing is repeated, which moves the countdowns without a new copy.
 */
#include "account/mail/mail_list_window.h"

#include "account/mail/mail_manager.h"
#include "account/mail/mail_text.h"
#include "account/mail/mail_window.h"
#include "player/language/language_manager.h"
#include "player/time/time_tools.h"
#include "ui/common/confirm_dialog.h"
#include "ui/common/waitting_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

void FillRow(Pane row, const Mail &mail) {
	const MailManager &mailbox = MailManager::Ins();
	const int64_t now = CommonTools::GetUtcTimeStamp();
	row.SetText("title", MailText::Caption(mail));
	row.SetText("time", MailText::Date(mail));
	// An expired mail stops at zero: with valid_ts 90 and now 100 the difference is 100 - 100.
	row.SetText("countdown",
				Tr("Common_Left_Time") + CommonTools::GetRemainFormatTime(std::max(mail.valid_ts, now) - now));
	row.SetVisible("gift", MailManager::HasUnclaimedItems(mail));
	row.SetPage("show_countdown", !mail.forever);
	row.SetPage("seen", mailbox.IsMailSeen(mail.unique_id));
	row.SetPage("reddot", mailbox.IsWaiting(mail));
	row.SetPage("gray", !mailbox.IsWaiting(mail));
}

}

void MailListPresenter::OnCreated() {
	CloseOn({"btn_close", "btn_mask"});
	// The ids are collected at the press and passed by value, so a refresh while the question is
	// open doesn't change what gets deleted.
	OnClick("btn_del", [this] { DeleteMails(DeletableIds()); });
}

void MailListPresenter::RefreshView() {
	_mails = MailManager::Ins().GetUnexpiredMails();
	SetPage("ActMain/empty_hint", _mails.empty());
	SetPage("ActMain/show_del", !DeletableIds().empty());
	ShowRows();
}

void MailListPresenter::ShowRows() {
	FillList("list_mail", _mails.size(), [this](int index, Pane row) {
		FillRow(row, _mails.at(index));
		row.Content().onClick.Set([this, index] { OnMailItemClick(_mails.at(index)); });
	});
}

// Takes the mail by value, because RefreshView replaces _mails, where the argument came from.
void MailListPresenter::OnMailItemClick(Mail mail) {
	MailManager::Ins().AddSeenMail(mail.unique_id);
	RefreshView();
	VadoZavu::UIMgr().ShowWindow<MailPresenter>(Args(std::move(mail)));
}

std::vector<std::string> MailListPresenter::DeletableIds() const {
	std::vector<std::string> ids;
	for (const Mail &mail : _mails)
		if (mail.can_del && !MailManager::Ins().IsWaiting(mail))
			ids.push_back(mail.unique_id);
	return ids;
}

// Not bound to the window: the waiting window has to go, whatever becomes of this one.
engine::Task<> MailListPresenter::DeleteMails(std::vector<std::string> uniqueIds) {
	const ConfirmQuestion question{.title = Tr("Email_03"), .text = Tr("Email_04")};
	if (const ConfirmAnswer answer = co_await ShowConfirmDialog(question); !answer.isConfirmed)
		co_return;
	VadoZavu::UIMgr().ShowWindow<WaittingPresenter>();
	co_await MailManager::Ins().DelMail(std::move(uniqueIds));
	// Has to follow the deletion: it rebuilds the mailbox without the deleted mails and refreshes
	// this window if it is still there.
	co_await MailManager::Ins().RefreshMailList();
	VadoZavu::UIMgr().HideWindow<WaittingPresenter>();
}

}
