#include "ui/common/waitting_window.h"

namespace Main {

// Doesn't wait: what it covers must be covered at once.
engine::Task<> WaittingPresenter::DoOpenAnimation() {
	Child("veil").alpha = 1;
	Transition("Open").Play();
	co_return;
}

engine::Task<> WaittingPresenter::DoCloseAnimation() {
	Transition("Open").Stop(false);
	engine::ui::Element &veil = Child("veil");
	veil.alpha = veil.motion.alpha; // it fades from as far as it has come: after a quick answer it is never seen
	co_await Transition("Close").Show();
}

}
