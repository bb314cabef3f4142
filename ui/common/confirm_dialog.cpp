#include "ui/common/confirm_dialog.h"

#include "framework/singleton.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {

void ConfirmDialogView::OnCreated() {
	OnClick("confirm/Checkbox", [this] { CheckBox().SetPage(1 - CheckBox().Page()); });
}

engine::ui::Controller &ConfirmDialogView::CheckBox() {
	return Child<engine::ui::Component>("confirm/Checkbox/checkbox").GetController("status");
}

void ConfirmDialogView::SetView(const ConfirmQuestion &question) {
	auto &dialog = Child<engine::ui::Component>("confirm");
	SetText("confirm/title_top", question.title);
	SetText("confirm/title_content", question.text);
	dialog.GetController("only_confirm").SetPage(question.onlyConfirm);
	dialog.GetController("show_checkbox").SetPage(question.hasCheckBox);
	SetText("confirm/Checkbox/title", question.checkBoxTitle);
	CheckBox().SetPage(question.isChecked);
}

void ConfirmDialogPresenter::OnCreated() {
	View().OnClick("confirm/btn_confirm", [this] { Decide(true); });
	View().OnClick("confirm/btn_cancel", [this] { Decide(false); });
	View().OnClick("confirm/btn_close", [this] { Decide(false); });
}

void ConfirmDialogPresenter::OnOpened(const Args &args) {
	_answer = {};
	View().SetView(args.Get<ConfirmQuestion>(0));
}

void ConfirmDialogPresenter::Decide(bool isConfirmed) {
	_answer = {isConfirmed, isConfirmed && View().IsChecked()};
	Close();
}

namespace {

// Questions are asked one after the other.
struct QuestionQueue : Singleton<QuestionQueue> {
	int lastTicket = 0, turn = 1;
};

}

engine::Task<ConfirmAnswer> ShowConfirmDialog(ConfirmQuestion question) {
	QuestionQueue &queue = QuestionQueue::Ins();
	const int ticket = ++queue.lastTicket;
	co_await engine::Until([&queue, ticket] { return queue.turn == ticket; });
	UIManager &windows = VadoZavu::UIMgr();
	const engine::Completion<> closed = windows.ShowWindowAsync<ConfirmDialogPresenter>(Args(std::move(question)));
	const engine::Ref<ConfirmDialogPresenter> dialog = windows.GetWindow<ConfirmDialogPresenter>();
	co_await closed;
	++queue.turn;
	co_return dialog ? dialog->Answer() : ConfirmAnswer{};
}

}
