#include "ui/common/confirm_dialog.h"

#include <deque>

#include "framework/singleton.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr const char *TickBox = "Checkbox/checkbox/status";

// Questions are asked one after the other. One that has ended, in whatever way, has left the queue.
class QuestionQueue : public Singleton<QuestionQueue> {
public:
	void Join(engine::Living &question) { _questions.emplace_back(question); }
	bool IsFirst(const engine::Living &question) {
		std::erase(_questions, nullptr);
		return _questions.front() == &question;
	}

private:
	std::deque<engine::Ref<engine::Living>> _questions;
};

}

void ConfirmDialogPresenter::OnCreated() {
	OnClick("Checkbox", [this] { SetPage(TickBox, !IsChecked()); });
	OnClick("btn_confirm", [this] { Decide(true); });
	OnClick("btn_cancel", [this] { Decide(false); });
	OnClick("btn_close", [this] { Decide(false); });
}

void ConfirmDialogPresenter::OnOpened(const Args &args) {
	const auto question = args.Get<ConfirmQuestion>(0);
	_answer = {};
	SetText("title_top", question.title);
	SetText("title_content", question.text);
	SetPage("confirm/only_confirm", question.onlyConfirm);
	SetPage("confirm/show_checkbox", question.hasCheckBox);
	SetTitle("Checkbox", question.checkBoxTitle);
	SetPage(TickBox, question.isChecked);
}

bool ConfirmDialogPresenter::IsChecked() const {
	return Controller(TickBox).Page() == 1;
}

void ConfirmDialogPresenter::Decide(bool isConfirmed) {
	_answer = {isConfirmed, isConfirmed && IsChecked()};
	Close();
}

engine::Task<ConfirmAnswer> ShowConfirmDialog(ConfirmQuestion question) {
	UIManager &windows = VadoZavu::UIMgr();
	QuestionQueue &queue = QuestionQueue::Ins();
	engine::Living place;
	queue.Join(place);
	co_await engine::Until([&] { return queue.IsFirst(place) && !windows.IsOnScreen<ConfirmDialogPresenter>(); });

	const engine::Task<> closed = windows.ShowWindowAsync<ConfirmDialogPresenter>(Args(std::move(question)));
	const engine::Ref<ConfirmDialogPresenter> dialog = windows.GetWindow<ConfirmDialogPresenter>();
	try {
		co_await closed;
	} catch (const SceneLeft &) { // it may not even have been seen, and still hold the last answer
		co_return ConfirmAnswer{};
	} catch (const engine::Cancelled &) { // nobody would hear the answer
		if (dialog)
			dialog->Close();
		throw;
	}
	co_return dialog ? dialog->Answer() : ConfirmAnswer{};
}

}
