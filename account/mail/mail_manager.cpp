/*
 * Merges two sources into one list, _mails: the server's mails, fetched anew by each refresh, and
 * the local ones saved in _mailData. Claiming and deleting look a mail up in _mails, and its
 * IsOnline then decides whether the server or the saved list is addressed. Mails that are written
 * or deleted change _mails only with the next RefreshMailList. Init has to come first, as it sets
 * _mailData.
 */
#include "account/mail/mail_manager.h"

#include "account/mail/mail_list_window.h"
#include "account/sent_rewards.h"
#include "data/player_system_unlock.h"
#include "data/records/local_data_manager.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "engine/core/text_tree.h"
#include "framework/jxlite_log.h"
#include "framework/utility/id_factory.h"
#include "hub/city/city_presenter.h"
#include "hub/main_scene.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/settings/setting_manager.h"
#include "player/time/time_tools.h"
#include "services/server/service_manager.h"
#include "ui/ui_manager.h"

#include <algorithm>

using namespace JXLite;

namespace Main {
namespace {

MailService &Post() {
	return *VadoZavu::ServiceMgr().GetService<MailService>();
}

const EmailCfg *FindTemplate(int mailID) {
	return VadoZavu::TableMgr().GetTable<EmailCfg>().Find(mailID);
}

// ShowTime counts days: 7 gives a moment 604800 seconds from now. It is widened before the
// multiplication, so that many days can't overflow an int.
int64_t EndOfShowing(const EmailCfg &row) {
	return CommonTools::GetUtcTimeStamp() + int64_t{row.ShowTime} * SecondsPerDay;
}

}

void MailManager::Init() {
	_mailData = &VadoZavu::DBMgr().Load<MailData>();
}

void MailManager::EnterScene(BaseScene *scene) {
	if (dynamic_cast<MainScene *>(scene))
		RefreshMailList();
}

// Reading

engine::Task<> MailManager::RefreshMailList() {
	// The local pointer shares ownership, so this list survives if another refresh replaces _mails
	// during the co_await. After that point the code must write through mails, not _mails.
	const auto mails = _mails = std::make_shared<std::vector<Mail>>();
	const std::string language = SettingManager::Ins().GetLanguageEnum();
	// If the fetch fails the list stays empty and the refresh goes on, so the local mails still
	// appear.
	if (auto fetched = co_await Post().GetMails(language))
		*mails = std::move(*fetched);
	// Runs before the local mails are appended, as only fetched ones may be marked IsOnline and
	// translated here.
	for (Mail &mail : *mails) {
		ProcessLocalMail(mail);
		mail.IsOnline = true;
	}
	RefreshLocalMail();
	std::ranges::copy(*_mailData->Mails, std::back_inserter(*mails));
	// Stable, so of mails with the same ts the server's stay in front of the local ones.
	std::ranges::stable_sort(*mails, {}, &Mail::ts);
	// The button and the open window come last, when the list is complete and in order.
	CityPresenter::RefreshButton(SystemDefine::PlayerSystemUnlock::Mail);
	if (auto *list = VadoZavu::UIMgr().GetWindow<MailListPresenter>())
		list->RefreshView();
}

void MailManager::ProcessLocalMail(Mail &mail) {
	if (mail.mail_id != ID_LocalMailID)
		return;
	const std::vector<std::string_view> parts = engine::Split(mail.txt, ID_LocalMailSplit);
	// A text with fewer than three parts or without a key leaves the caption and the text as they
	// came. Parts after the third are ignored.
	if (parts.size() < 3 || parts[0].empty())
		return;
	mail.cap = Tr(mail.cap);
	mail.txt = Tr(parts[0], parts[1], parts[2]);
}

void MailManager::RefreshLocalMail() {
	const int64_t now = CommonTools::GetUtcTimeStamp();
	_mailData->Mails.Edit([now](auto &mails) {
		// A mail whose valid_ts equals now is still kept here, though GetUnexpiredMails already
		// leaves it out.
		std::erase_if(mails, [now](const Mail &mail) { return !mail.forever && mail.valid_ts < now; });
	});
}

std::vector<Mail> MailManager::GetUnexpiredMails() const {
	const int64_t now = CommonTools::GetUtcTimeStamp();
	std::vector<Mail> mails;
	std::ranges::copy_if(*_mails, std::back_inserter(mails),
						 [now](const Mail &mail) { return mail.forever || now < mail.valid_ts; });
	return mails;
}

void MailManager::AddSeenMail(const std::string &uniqueId) {
	// Only the key matters, since IsMailSeen asks whether it is there; the 0 is a filler. Testing
	// first spares an edit of the saved data for a mail seen before.
	if (!IsMailSeen(uniqueId))
		PlayerManager::Ins().PlayerData.MailSeenList.Edit([&](auto &seen) { seen[uniqueId] = 0; });
}

bool MailManager::IsMailSeen(const std::string &uniqueId) const {
	return PlayerManager::Ins().PlayerData.MailSeenList->contains(uniqueId);
}

// What can't be granted doesn't count: such a letter would keep its dot for good.
bool MailManager::HasUnclaimedItems(const Mail &mail) {
	return mail.status != ClaimedStatus && !SentRewards::Known(mail.items).empty();
}

bool MailManager::CheckRedDot() const {
	return std::ranges::any_of(*_mails, [this](const Mail &mail) { return IsWaiting(mail); });
}

// Claiming and deleting

engine::Task<std::optional<MailStatus>> MailManager::AwardMail(std::string uniqueId) {
	// The caller tells three outcomes apart: nothing when the request failed or the answer leaves
	// this mail out, a false status for a refusal, and a true one when the items may be granted.
	const MailStatus refusal{uniqueId, false, NothingToClaim};
	const auto mail = std::ranges::find(*_mails, uniqueId, &Mail::unique_id);
	if (mail == _mails->end())
		co_return refusal;
	if (!mail->IsOnline) {
		// The saved mail is claimed first, and only when that succeeds does the copy in _mails
		// follow.
		if (!ClaimLocalMail(*mail))
			co_return refusal;
		mail->status = ClaimedStatus;
		co_return MailStatus{uniqueId, true, 0};
	}
	// From here on the iterator mustn't be used: a refresh during the co_await may replace the
	// list it points into.
	const std::vector<std::string> ids = {uniqueId};
	const MailService::Statuses statuses = co_await Post().AwardMail(ids);
	if (!statuses)
		co_return std::nullopt;
	const auto own = std::ranges::find(*statuses, uniqueId, &MailStatus::unique_id);
	co_return own == statuses->end() ? std::nullopt : std::optional(*own);
}

bool MailManager::ClaimLocalMail(const Mail &mail) {
	const auto stored = std::ranges::find(*_mailData->Mails, mail);
	// The saved status decides, so a second claim of the same mail is refused even if the caller
	// holds an older copy.
	if (stored == _mailData->Mails->end() || stored->status == ClaimedStatus)
		return false;
	_mailData->Mails.Edit([&](auto &mails) { std::ranges::find(mails, mail)->status = ClaimedStatus; });
	return true;
}

engine::Task<> MailManager::DelMail(std::vector<std::string> uniqueIds) {
	std::vector<std::string> onServer;
	// The loop ends before the co_await, so a refresh can't replace _mails under it. Local mails
	// are erased at once, whatever the server answers for the others.
	for (const Mail &mail : *_mails) {
		if (std::ranges::count(uniqueIds, mail.unique_id) == 0)
			continue;
		if (mail.IsOnline)
			onServer.push_back(mail.unique_id);
		else
			_mailData->Mails.Edit([&](auto &mails) { std::erase(mails, mail); });
	}
	co_await Post().DelMail(onServer);
}

// Writing

void MailManager::CreateLocalMailFromID(int mailID, std::vector<Item> items,
										std::initializer_list<engine::TextValue> args) {
	const EmailCfg *row = FindTemplate(mailID);
	if (!row)
		return;
	// Caption and text are translated now, so a saved mail keeps the language it was written in.
	CreateLocalMail({.mail_id = std::to_string(row->ID),
					 .cap = Tr(row->Title),
					 .txt = engine::FillPlaces(LanguageManager::Ins().GetString(row->Text), args),
					 .items = std::move(items),
					 .can_del = row->CanDelete == 1,
					 .ts = CommonTools::GetUtcTimeStamp(),
					 .valid_ts = EndOfShowing(*row),
					 .status = NewStatus,
					 .forever = row->IsForever == 1});
}

void MailManager::CreateLocalMail(Mail mail) {
	// Replaces whatever id the caller has set, so two mails made from the same values stay
	// distinct.
	mail.unique_id = IdFactory::NewGuidStr();
	mail.IsOnline = false;
	_mailData->Mails.Edit([&](auto &mails) { mails.push_back(std::move(mail)); });
}

void MailManager::CreateOnlineMailFromID(std::string frid, int mailID, std::vector<Item> items,
										 const std::vector<std::string> &args) {
	const EmailCfg *row = FindTemplate(mailID);
	if (!row)
		return;
	if (args.size() < 2)
		return Debugger::LogError(LogKey::DEFAULT, "CreateOnlineMailFromID 邮件参数不足");
	// Keys are sent instead of translated words: a Text of "Key" with the arguments "3" and "12"
	// leaves as "Key|3|12", which ProcessLocalMail takes apart in the receiving game. An argument
	// must not contain the separator itself.
	Post().SendLocalMail(std::move(frid), {.ts = CommonTools::GetUtcTimeStamp(),
										   .valid_ts = EndOfShowing(*row),
										   .cap = row->Title,
										   .txt = row->Text + ID_LocalMailSplit + args[0] + ID_LocalMailSplit + args[1],
										   .items = std::move(items),
										   .canDel = true});
}

}
