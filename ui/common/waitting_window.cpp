#include "ui/common/waitting_window.h"

namespace Main {

// Doesn't wait: what it covers must be covered at once.
engine::Task<> WaittingView::DoOpenAnimation() {
	Content().GetTransition("Open").Play();
	co_return;
}

engine::Task<> WaittingView::DoCloseAnimation() {
	const engine::Completion<> ended = Content().GetTransition("Close").Show();
	co_await ended;
}

}
