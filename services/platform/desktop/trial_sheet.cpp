/*
 * Shows one question at a time on a trial sheet and turns its closing into an answer.
 * AskOnTrialSheet waits for its turn, opens the window and, once that is closed, takes the clicked
 * button's word or else the question's whenDismissed.
 */
#include "services/platform/desktop/trial_sheet.h"

#include "ui/ui_manager.h"

namespace JXLite::Desktop {

void TrialSheetPresenter::OnCreated() {
	for (const std::string choice : {"pay", "pending", "fail", "reward", "skip"})
		OnClick("btn_" + choice, [this, choice] {
			// Stored before Close, since the asker reads it once the window is gone.
			_choice = choice;
			Close();
		});
	CloseOn({"btn_close", "btn_ok"});
}

void TrialSheetPresenter::OnOpened(const Args &args) {
	const auto question = args.Get<TrialQuestion>(0);
	// A word left from an earlier question would otherwise answer this one when the sheet is just
	// closed.
	_choice.clear();
	SetPage("action/kind", question.page);
	SetPage("action/tester", VadoZavu::Settings().IsOpenGM);
	SetText("text_subject", question.subject);
	SetText("text_price", question.price);
}

engine::Task<std::string> AskOnTrialSheet(TrialQuestion question) {
	UIManager &windows = VadoZavu::UIMgr();
	co_await engine::Until([&] { return !windows.IsOnScreen<TrialSheetPresenter>(); });
	const engine::Task<> closed = windows.ShowWindowAsync<TrialSheetPresenter>(Args(question));
	const engine::Ref<TrialSheetPresenter> sheet = windows.GetWindow<TrialSheetPresenter>();
	try {
		co_await closed;
	} catch (const SceneLeft &) { // the kit owes its caller an answer
		co_return question.whenDismissed;
	}
	co_return sheet && !sheet->Choice().empty() ? sheet->Choice() : question.whenDismissed;
}

}
