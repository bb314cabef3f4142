#include "ui/common/waitting_window.h"

namespace Main {

// Doesn't wait: what it covers must be covered at once.
engine::Task<> WaittingPresenter::DoOpenAnimation() {
	Transition("Open").Play();
	co_return;
}

engine::Task<> WaittingPresenter::DoCloseAnimation() {
	const engine::Completion<> ended = Transition("Close").Show();
	co_await ended;
}

}
