#include "ui/base_view.h"

#include "engine/async/scheduler.h"

namespace JXLite {

engine::Task<> BaseView::DoOpenAnimation() { co_await engine::NextFrame(); }
engine::Task<> BaseView::DoCloseAnimation() { co_await engine::NextFrame(); }

std::any BaseView::Call(const std::string &operation, const Args &args) {
	const auto found = _operations.find(operation);
	return found == _operations.end() ? std::any() : found->second(args);
}

}
