#include "ui/base_view.h"

#include "engine/async/scheduler.h"
#include "ui/ui_manager.h"

namespace JXLite {

engine::Task<> BaseView::DoOpenAnimation() {
	for (const char *name : {"open", "Open"}) // the content spells it both ways
		if (engine::ui::Transition *transition = _content->FindTransition(name))
			transition->Play();
	co_await engine::NextFrame();
}

engine::Task<> BaseView::DoCloseAnimation() { co_await engine::NextFrame(); }

void BaseView::OnClick(std::string_view path, std::function<void()> action) {
	Child<engine::ui::Element>(path).onClick.Set(std::move(action));
}

void BaseView::Close() { _presenter->Close(); }
void BasePersenter::Close() { VadoZavu::UIMgr().HideWindow(*this); }

std::any BaseView::Call(const std::string &operation, const Args &args) {
	const auto found = _operations.find(operation);
	return found == _operations.end() ? std::any() : found->second(args);
}

}
