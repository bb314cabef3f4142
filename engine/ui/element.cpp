#include "engine/ui/element.h"

#include <algorithm>

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "engine/ui/component.h"
#include "engine/ui/root.h"

namespace engine::ui {

bool Element::IsWithin(const Element &around) const {
	const Element *element = this;
	while (element && element != &around)
		element = element->_parent;
	return element;
}

void Element::Destroy() {
	if (HasVanished())
		return;
	End();
	if (_parent)
		_root.Bury(_parent->TakeOut(*this));
}

// Place and size

void Element::Settle() const {
	const Element *top = this;
	while (top->_parent)
		top = top->_parent;
	_root.Arrange(const_cast<Element &>(*top)); // places are a cache of what the layout says
}

void Element::SetPosition(Vec2 position) {
	Settle();
	_moved += position - _position;
	_position = position;
}

void Element::SetSize(Vec2 size) {
	SetWidth(size.x);
	SetHeight(size.y);
}

void Element::SetSide(int axis, float length) {
	_placement.SetSize(axis, length);
	Vec2 size = _size;
	size[axis] = length;
	TakeSize(size);
	RoomChanged();
}

void Element::TakeSize(Vec2 size) {
	if (size == _size)
		return;
	_size = size;
	OnResized();
}

void Element::RoomChanged() {
	if (_parent)
		_parent->ArrangeSoon();
}

void Element::Place(Vec2 room) {
	Vec2 size{-1, -1};
	for (int axis = 0; axis < 2; ++axis)
		if (!_placement.axes[axis].IsFree())
			size[axis] = _placement.axes[axis].SizeIn(room[axis]);
	if (size.x < 0 || size.y < 0) {
		const Vec2 natural = NaturalSize(size);
		size = {size.x < 0 ? natural.x : size.x, size.y < 0 ? natural.y : size.y};
	}
	TakeSize(size);
	MoveTo(_placement.PositionIn(room, _size));
}

void Element::MoveTo(Vec2 placed) {
	_position = placed + _moved;
}

// Look

void Element::SetVisible(bool visible) {
	if (_isVisible == visible)
		return;
	_isVisible = visible;
	OnVisibleChanged();
	RoomChanged();
}

bool Element::IsShown() const {
	const Element *element = this;
	while (element->_parent && element->IsVisible())
		element = element->_parent;
	return element == &_root.Top() && !HasVanished();
}

Affine Element::LocalTransform() const {
	const Vec2 turn = pivot * _size;
	const Vec2 grown = scale * motion.scale;
	const float angle = rotation + motion.rotation;
	const Vec2 scrolled = _parent ? _parent->ScrollOffset() : Vec2(0, 0);
	Affine transform = Affine::Move(_position + scrolled + motion.offset + turn);
	if (angle != 0)
		transform = transform * Affine::Turn(angle * ToRadians);
	return transform * Affine::Scale(grown.x, grown.y) * Affine::Move(-turn);
}

DrawState Element::StateUnder(const DrawState &above) const {
	DrawState state = above.Under(LocalTransform());
	state.tint.a *= alpha * motion.alpha;
	state.isGrey = state.isGrey || _isGrey;
	return state;
}

Affine Element::ToRootTransform() const {
	Settle();
	Affine transform = LocalTransform();
	for (const Element *element = _parent; element; element = element->_parent)
		transform = element->LocalTransform() * transform;
	return transform;
}

bool Element::IsLarge() const {
	const Vec2 size = Size(), screen = _root.Top().Size();
	return 2 * size.x * size.y >= screen.x * screen.y;
}

Rect Element::RootArea() const {
	return Around(ToRootTransform(), {0, 0, _size.x, _size.y});
}

// Touches

bool Element::IsWithinReach() const {
	for (const Element *around = this; around; around = around->_parent)
		if (!around->_isTouchable)
			return false;
	return IsShown();
}

void Element::KeepFromHaste() {
	seenFrom = _root.GetEngine().clock.Now(TimeKind::Unscaled) + QuickTaps::LongestHaste;
}

Element *Element::Hit(Vec2 local) {
	const bool isInside = Rect{0, 0, _size.x, _size.y}.Contains(local);
	return isInside && TakesTouches() ? this : nullptr;
}

bool Element::TakesTouches() const {
	return isSolid || !onClick.IsEmpty() || !onPress.IsEmpty() || !onDrag.IsEmpty();
}

void Element::TakeTouch(TouchStep step) {
	switch (step) {
		case TouchStep::Press: return onPress.Send();
		case TouchStep::Drag: return onDrag.Send();
		case TouchStep::Release: return onRelease.Send();
		case TouchStep::Click: return onClick.Send();
		case TouchStep::Cancel: return;
	}
}

// Settings

bool Element::SetAttribute(std::string_view key, std::string_view value) {
	const bool isYes = value != "no";
	bool isValid = true;
	if (_placement.Set(key, value, isValid))
		RoomChanged();
	else if (key == "scale")
		scale = PairFrom(key, value, scale);
	else if (key == "pivot")
		pivot = PairFrom(key, value, pivot);
	else if (key == "turn")
		rotation = NumberFrom(key, value);
	else if (key == "alpha")
		alpha = NumberFrom(key, value, 1);
	else if (key == "hidden")
		SetVisible(!isYes);
	else if (key == "solid")
		isSolid = isYes;
	else if (key == "touch")
		_isTouchable = isYes;
	else if (key == "way-out")
		isWayOut = isYes;
	else if (key == "grey")
		_isGrey = isYes;
	else if (key == "name")
		name = value;
	else if (key == "front")
		_staysInFront = isYes;
	else if (key == "free") {
		_isOutOfFlow = isYes;
		RoomChanged();
	} else
		return false;
	if (!isValid)
		Complain(fmt::format("{}={} makes no sense", key, value));
	return true;
}

float Element::NumberFrom(std::string_view key, std::string_view value, float otherwise) const {
	const auto number = ParseNumber(value);
	if (!number)
		Complain(fmt::format("{}={} is no number", key, value));
	return number.value_or(otherwise);
}

Vec2 Element::PairFrom(std::string_view key, std::string_view value, Vec2 otherwise) const {
	const auto parts = Split(value, ',');
	const auto x = ParseNumber(parts[0]), y = ParseNumber(parts.back());
	if (x && y && parts.size() <= 2)
		return {*x, *y};
	Complain(fmt::format("{}={} is no pair of numbers", key, value));
	return otherwise;
}

// A colour that doesn't exist shows as the one that nobody overlooks.
Color Element::ColorFrom(std::string_view value) const {
	const auto color = _root.GetEngine().palette.Find(value);
	if (!color)
		Complain(fmt::format("there is no colour {}", value));
	return color.value_or(Color::FromHex(0xFF00FF));
}

int Element::ChoiceIndex(std::string_view key, std::string_view value, const std::string_view *names,
						 size_t count) const {
	const std::string_view *found = std::find(names, names + count, value);
	if (found != names + count)
		return static_cast<int>(found - names);
	std::string choices;
	for (size_t i = 0; i < count; ++i)
		choices += fmt::format("{}{}", i ? ", " : "", names[i]);
	Complain(fmt::format("{}={} is none of {}", key, value, choices));
	return 0;
}

void Element::Complain(std::string_view what) const {
	std::string place = _root.PlaceBeingBuilt();
	for (const Component *component = _parent; component && place.empty(); component = component->_parent)
		place = component->Source();
	_root.GetLayouts().ReportOnce(fmt::format("{}: {}{}{}", place, name, name.empty() ? "" : ": ", what));
}

}
