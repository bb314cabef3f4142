/*
 * Finds and touches elements of the running game by what is on the screen, not by calling their
 * handlers. Seeing rests on IsUncovered, a hit test at an element's middle, and on ScrollerAround
 * for what is scrolled away. InReach offers only what passes these tests, and Tap repeats them
 * before each touch, since the screen changes while time passes. Touches go to the player as
 * presses, moves and releases with waits between them, so the game runs on during every call.
 */
#include "bench/weeks/hands.h"

#include <ranges>

#include "engine/ui/controller.h"
#include "engine/ui/list.h"
#include "engine/ui/scroller.h"

using engine::Vec2;

namespace weeks {
namespace {

constexpr double PressSeconds = 0.05, ReactionSeconds = 0.65, LookSeconds = 1;
constexpr int DragFrames = 8, MostDrags = 30;
constexpr float ShortestDrag = 60; // root units

// A window without a visible child counts as floating too, so an empty one never passes for the
// front.
bool Floats(const Component &window) {
	const auto isEmpty = [&] {
		return std::ranges::none_of(window.Children(), [](const auto &child) { return child->IsVisible(); });
	};
	return window.name == "TipHudWin" || window.name == "RewardAnimWin" || isEmpty();
}

void Gather(Component &component, const std::function<bool(const Component &)> &isMeant,
			std::vector<Element *> &found) {
	// A hidden component hides all within it, so its children aren't asked. A match doesn't end
	// the descent: its children may match as well.
	if (!component.IsVisible())
		return;
	if (isMeant(component))
		found.push_back(&component);
	for (const auto &child : component.Children())
		if (auto *inner = dynamic_cast<Component *>(child.get()))
			Gather(*inner, isMeant, found);
}

// A mark such as a red dot stands for the button on which it sits.
Element *TapTarget(Element &mark) {
	// Climbs to the nearest element that listens for clicks. The result is null when the mark
	// isn't touchable and nothing above it listens.
	Element *target = &mark;
	while (target && target->onClick.IsEmpty())
		target = target->Parent();
	return mark.IsTouchable() ? &mark : target;
}

}

// Seeing

Element *Hands::Shown(const std::string &path) const {
	Element *element = _player.TryFind(path);
	return element && element->IsShown() ? element : nullptr;
}

std::vector<Component *> Hands::Windows() const {
	std::vector<Component *> windows;
	// Later children lie on top, hence the reversed order.
	for (const auto &child : _player.Engine().ui.Top().Children() | std::views::reverse)
		if (auto *window = dynamic_cast<Component *>(child.get()); window && window->IsVisible() && !Floats(*window))
			windows.push_back(window);
	return windows;
}

std::string Hands::Front() const {
	for (const Component *window : Windows())
		if (window->name != "MainTagWin" && window->name != "ActiveTag_GroupWin") // tabs belong to the page below
			return window->name;
	return {};
}

bool Hands::IsUncovered(Element &element) const {
	const Vec2 middle = element.RootArea().Center();
	Element &top = _player.Engine().ui.Top();
	// A hit on something inside the element counts as well, such as the label of a button. Only
	// the middle matters: an element covered at its edge can still be tapped, while one whose
	// middle is off the screen can't.
	const Element *hit = top.RootArea().Contains(middle) ? top.Hit(middle) : nullptr;
	return hit && hit->IsWithin(element);
}

// The one that has moved it out of sight.
Component *Hands::ScrollerAround(const Element &element) const {
	for (Component *around = element.Parent(); around; around = around->Parent())
		if (around->GetScroller() && around->GetScroller()->CanScroll() && IsUncovered(*around))
			return around;
	return nullptr;
}

bool Hands::CanReach(Element &element) const {
	return element.IsShown() && (IsUncovered(element) || ScrollerAround(element));
}

std::vector<Element *> Hands::InReach(const std::function<bool(const Component &)> &isMeant) const {
	std::vector<Element *> found;
	for (Component *window : Windows())
		Gather(*window, isMeant, found);
	for (Element *&element : found)
		element = TapTarget(*element);
	std::erase_if(found, [this](Element *element) { return !element || !CanReach(*element); });
	return found;
}

std::string Hands::PathOf(const Element &element) {
	if (!element.Parent())
		return {};
	const auto *list = dynamic_cast<const engine::ui::List *>(element.Parent());
	const std::string name = list ? fmt::format("{}{}", element.name, list->RowIndex(element)) : element.name;
	const std::string above = PathOf(*element.Parent());
	// Elements without a name leave no step in the path, and the root none either. A nameless row
	// 3 of a list becomes "3", as in "TaskPeriodicWin/list_periodic/3/btn_task".
	return above.empty() || name.empty() ? above + name : above + "/" + name;
}

std::string Hands::PageOf(const Element *element, std::string_view controller) {
	const auto *component = dynamic_cast<const Component *>(element);
	const engine::ui::Controller *found = component ? component->FindController(controller) : nullptr;
	return found ? found->PageName() : "";
}

// Touching

bool Hands::Tap(const std::string &path) {
	Element *element = Shown(path);
	return element && Tap(*element);
}

bool Hands::Tap(Element &element) {
	// Frames pass in Notice and in each drag, and the element may vanish in them, so the reference
	// is tested before every further look at it.
	const engine::Ref<Element> target(element);
	Notice(Front());
	for (int drag = 0; target && target->IsShown() && drag < MostDrags; ++drag) {
		if (IsUncovered(element)) {
			Tap(element.RootArea().Center());
			return true;
		}
		const Component *scroller = ScrollerAround(element);
		if (!scroller)
			break;
		const engine::Rect view = scroller->RootArea();
		const Vec2 reach(view.w * 0.45f, view.h * 0.45f);
		// The way the content must go to bring the element to the middle of the view, at most 0.45
		// of its size at once. In a view 400 high with its middle at 300, an element at 900 gives
		// -600, cut to -180, and the finger goes from 390 to 210.
		Vec2 way = glm::clamp(view.Center() - element.RootArea().Center(), -reach, reach);
		// Drags along one axis alone: up and down if the scroller can move that way, else
		// sideways.
		way[scroller->GetScroller()->MostPosition().y > 0 ? 0 : 1] = 0;
		// An element this near the middle and still covered won't come free by scrolling.
		if (glm::length(way) < ShortestDrag)
			break;
		Drag(view.Center() - way / 2.f, view.Center() + way / 2.f); // bars may lie over its ends
	}
	return false;
}

void Hands::Tap(Vec2 point) {
	_player.Press(point);
	Wait(PressSeconds);
	_player.Release(point);
	Wait(ReactionSeconds);
}

// The finger rests before it lets go, so that nothing flies on.
void Hands::Drag(Vec2 from, Vec2 to) {
	_player.Press(from);
	for (int frame = 1; frame <= DragFrames; ++frame) {
		// A frame before each move lets the game see eight separate steps instead of one leap; the
		// last ends exactly at the goal.
		_player.Frame();
		_player.Move(from + (to - from) * (static_cast<float>(frame) / DragFrames));
	}
	Wait(0.2);
	_player.Release(to);
	Wait(0.2);
}

// Pictures

// The look takes its time with or without a picture, so that both runs are the same.
void Hands::Notice(const std::string &sight) {
	// What was seen before costs no time. The insertion comes before the picture, so the numbers
	// in the file names start at 01.
	if (sight.empty() || !_sights.insert(sight).second)
		return;
	Wait(LookSeconds);
	if (takesPictures)
		TakePicture(fmt::format("{:02}-{}", _sights.size(), sight));
}

void Hands::TakePicture(const std::string &name) {
	// Drawn afresh, so that the picture shows the present state.
	_player.Engine().Draw();
	_player.Engine().screen.SavePicture(_album / (name + ".png"));
}

}
