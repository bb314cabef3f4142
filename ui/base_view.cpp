#include "ui/base_view.h"

namespace JXLite {

engine::Task<> BaseView::DoOpenAnimation() {
	co_await engine::NextFrame();
	for (const char *name : {"open", "Open"})
		if (engine::ui::Transition *transition = _content->FindTransition(name))
			transition->Play();
}

engine::Task<> BaseView::DoCloseAnimation() {
	co_await engine::NextFrame();
}

void BaseView::RewindCloseTransition() {
	for (const char *name : {"close", "Close"})
		if (engine::ui::Transition *transition = _content->FindTransition(name))
			transition->Rewind();
}

}
