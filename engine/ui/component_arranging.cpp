#include "engine/ui/component.h"

#include <algorithm>

#include "engine/core/text_tree.h"
#include "engine/ui/scroller.h"

namespace engine::ui {

void Component::OnResized() {
	_mustArrange = true;
}

void Component::ArrangeSoon() {
	for (Component *component = this; component && !component->_mustArrange; component = component->_parent)
		component->_mustArrange = true;
}

void Component::Place(Vec2 room) {
	Element::Place(room);
	if (!_mustArrange)
		return;
	Arrange();
	Element::Place(room); // the content may have given it another size
}

// A size that follows the content changes the room of the content, so a second look may be due. No quarrel lasts for
// ever.
void Component::Arrange() {
	constexpr int mostPasses = 3;
	for (int pass = 0; pass < mostPasses && _mustArrange; ++pass) {
		_mustArrange = false;
		ArrangeChildren();
	}
	_mustArrange = false;
}

void Component::ArrangeChildren() {
	for (const auto &child : _children)
		child->Place(IsFlowing(*child) ? Inner() : _size);
	_contentSize = ArrangeFlow();
	Vec2 size = _size;
	for (int axis = 0; axis < 2; ++axis)
		if (_placement.axes[axis].IsFree())
			size[axis] = _contentSize[axis];
	TakeSize(size);
	if (_scroller)
		_scroller->SetContentSize(_contentSize);
}

void Component::PutChild(Element &child, const Rect &area) {
	child._position = {area.x, area.y};
	child.TakeSize({area.w, area.h});
	if (auto *component = dynamic_cast<Component *>(&child))
		component->Arrange();
}

// A child that names its place along the flow, or anywhere in a grid, stands where it says.
bool Component::IsFlowing(const Element &child) const {
	if (flow.kind == Flow::Kind::None || child._isOutOfFlow)
		return false;
	const bool isPlacedAcross = flow.IsGrid() && child._placement.axes[1 - flow.Along()].IsPlaced();
	return !isPlacedAcross && !child._placement.axes[flow.Along()].IsPlaced();
}

Vec2 Component::RunFlow(const Flow &rules, float start) {
	if (rules.kind == Flow::Kind::None)
		return ContentReach() + Vec2(rules.right, rules.bottom);
	const auto eachFlowing = [&](auto visit) {
		for (const auto &child : _children)
			if (child->IsVisible() && IsFlowing(*child))
				visit(*child);
	};
	_flowItems.clear();
	eachFlowing([&](Element &child) { _flowItems.push_back({child._size, {}}); });
	const Vec2 room = Inner();
	const Vec2 content = rules.Arrange(_flowItems, room, start);
	const int across = 1 - rules.Along();
	auto item = _flowItems.begin();
	eachFlowing([&](Element &child) {
		Vec2 place = (item++)->place;
		if (const Placement::Axis &own = child._placement.axes[across]; own.IsPlaced())
			place[across] = own.PositionIn(room[across], child._size[across]);
		child.MoveTo(rules.Corner() + place);
	});
	return content + rules.Padding();
}

// How far the children reach, apart from those whose place follows from this component's own size.
Vec2 Component::ContentReach() const {
	Vec2 reach{0, 0};
	for (const auto &child : _children)
		for (int axis = 0; axis < 2; ++axis)
			if (child->IsVisible() && !child->_placement.axes[axis].FollowsRoom())
				reach[axis] = std::max(reach[axis], child->_position[axis] + child->_size[axis]);
	return reach;
}

bool Component::SetFlowAttribute(std::string_view key, std::string_view value) {
	if (key == "flow")
		flow.kind = ChoiceFrom<Flow::Kind>(key, value, {"none", "row", "column", "grid"});
	else if (key == "gap")
		flow.gap = PairFrom(key, value, flow.gap);
	else if (key == "pad") { // all sides; across, down; or left, top, right, bottom
		const auto parts = Split(value, ',');
		const bool isEach = parts.size() == 4;
		flow.left = NumberFrom(key, parts[0]);
		flow.top = NumberFrom(key, isEach ? parts[1] : parts.back());
		flow.right = isEach ? NumberFrom(key, parts[2]) : flow.left;
		flow.bottom = isEach ? NumberFrom(key, parts[3]) : flow.top;
	} else if (key == "align")
		flow.align = ChoiceFrom<Flow::Side>(key, value, {"start", "middle", "end"});
	else if (key == "justify")
		flow.justify = ChoiceFrom<Flow::Side>(key, value, {"start", "middle", "end"});
	else if (key == "columns" || key == "rows") { // a grid that grows down, or across
		flow.kind = key == "rows" ? Flow::Kind::GridAcross : Flow::Kind::Grid;
		flow.perLine = static_cast<int>(NumberFrom(key, value));
	} else if (key == "fit") {
		_placement.axes[0].fits = value == "w" || value == "yes";
		_placement.axes[1].fits = value == "h" || value == "yes";
	} else
		return false;
	return true;
}

}
