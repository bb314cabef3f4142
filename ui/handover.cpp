/*
 * Holds back the disappearance of closed components that cover much of the picture. Leave marks
 * and collects them; EndFrame, run after the frame's updates, releases them together and in the
 * same step makes visible windows skip their fade-in, so the dark never dips between the two.
 */
#include "ui/handover.h"

#include <algorithm>
#include <utility>

#include "ui/base_presenter.h"

namespace JXLite {
namespace {

// With a veil, say, or as a page.
bool CoversMuch(const engine::ui::Component &group) {
	return std::ranges::any_of(group.Children(), [](const auto &child) {
		if (!child->IsVisible() || child->alpha * child->motion.alpha <= 0)
			return false;
		const auto *inner = dynamic_cast<const engine::ui::Component *>(child.get());
		return inner ? CoversMuch(*inner) : child->IsLarge();
	});
}

bool IsOnItsWay(const std::unique_ptr<BasePersenter> &window) {
	return window->IsOnScreen() && !window->GetIsLoadDone();
}

}

void Handover::Leave(engine::ui::Component &closed) {
	if (!CoversMuch(closed))
		return;
	closed.lingers = _hasLeft = true;
	_left.push_back(closed);
}

// A follower that waits for the closing is often asked for a frame later.
void Handover::EndFrame(const std::vector<std::unique_ptr<BasePersenter>> &windows) {
	const bool hasLeft = std::exchange(_hasLeft, false), hasCome = std::exchange(_hasCome, false);
	const auto mayCome = [&] { return hasLeft || std::ranges::any_of(windows, IsOnItsWay); };
	// An expectation holds the pictures even when a window has come. Without a newcomer they also
	// stay through the frame of leaving and while a window is still opening.
	if (_left.empty() || _expecting || (!hasCome && mayCome()))
		return;
	for (const engine::Ref<engine::ui::Component> &closed : _left)
		if (closed)
			closed->lingers = false;
	_left.clear();
	for (const auto &window : windows)
		if (window->Content().IsVisible())
			window->Content().SkipFadeIn();
}

}
