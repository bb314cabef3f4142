#include "engine/ui/element.h"

#include <numbers>

#include "engine/core/log.h"
#include "engine/core/text_tree.h"
#include "engine/ui/component.h"
#include "engine/ui/root.h"

namespace engine::ui {

void Element::Destroy() {
	if (HasVanished())
		return;
	End();
	if (_parent)
		_root.Bury(_parent->TakeOut(*this));
}

void Element::SetPosition(Vec2 position) {
	_moved += position - _position;
	_position = position;
}

void Element::SetSize(Vec2 size) {
	SetWidth(size.x);
	SetHeight(size.y);
}

void Element::SetWidth(float width) {
	_placement.width = Length{0, width};
	if (_placement.left && _placement.right)
		_placement.right.reset();
	TakeSize({width, _size.y});
	RoomChanged();
}

void Element::SetHeight(float height) {
	_placement.height = Length{0, height};
	if (_placement.top && _placement.bottom)
		_placement.bottom.reset();
	TakeSize({_size.x, height});
	RoomChanged();
}

void Element::TakeSize(Vec2 size) {
	if (size == _size)
		return;
	_size = size;
	OnResized();
}

void Element::SetVisible(bool visible) {
	if (_isVisible == visible)
		return;
	_isVisible = visible;
	RoomChanged();
}

bool Element::IsShown() const {
	for (const Element *element = this; element; element = element->_parent)
		if (!element->IsVisible())
			return false;
	return !HasVanished();
}

void Element::RoomChanged() {
	if (_parent)
		_parent->ArrangeSoon();
}

void Element::Place(Vec2 parentSize) {
	Vec2 size = _placement.SizeIn(parentSize, {-1, -1});
	if (size.x < 0 || size.y < 0) {
		const Vec2 natural = NaturalSize(size);
		size = {size.x < 0 ? natural.x : size.x, size.y < 0 ? natural.y : size.y};
	}
	TakeSize(size);
	MoveTo(_placement.PositionIn(parentSize, _size));
}

void Element::MoveTo(Vec2 placed) { _position = placed + _moved; }

Affine Element::LocalTransform() const {
	const Vec2 turn = pivot * _size;
	const Vec2 grown = scale * motion.scale;
	const float angle = rotation + motion.rotation;
	const Vec2 scrolled = _parent ? _parent->ScrollOffset() : Vec2(0, 0);
	Affine transform = Affine::Move(_position + scrolled + motion.offset + turn);
	if (angle != 0)
		transform = transform * Affine::Turn(angle * std::numbers::pi_v<float> / 180);
	return transform * Affine::Scale(grown.x, grown.y) * Affine::Move(-turn);
}

DrawState Element::StateUnder(const DrawState &above) const {
	DrawState state = above.Under(LocalTransform());
	state.tint.a *= alpha * motion.alpha;
	state.isGrey = state.isGrey || _isGrey;
	return state;
}

Vec2 Element::ToRoot(Vec2 local) const {
	_root.ArrangeNow();
	for (const Element *element = this; element; element = element->_parent)
		local = element->LocalTransform() * local;
	return local;
}

Vec2 Element::FromRoot(Vec2 point) const {
	_root.ArrangeNow();
	Affine transform = LocalTransform();
	for (const Element *element = _parent; element; element = element->_parent)
		transform = element->LocalTransform() * transform;
	return transform.Inverse() * point;
}

Rect Element::RootArea() const {
	_root.ArrangeNow();
	Affine transform = LocalTransform();
	for (const Element *element = _parent; element; element = element->_parent)
		transform = element->LocalTransform() * transform;
	return Around(transform, {0, 0, _size.x, _size.y});
}

Element *Element::Hit(Vec2 local) {
	const bool isInside = Rect{0, 0, _size.x, _size.y}.Contains(local);
	return isInside && TakesTouches() ? this : nullptr;
}

bool Element::SetAttribute(std::string_view key, std::string_view value) {
	bool isValid = true;
	const auto number = [&](float otherwise) {
		const auto parsed = ParseNumber(value);
		isValid = isValid && parsed;
		return parsed.value_or(otherwise);
	};
	const auto pair = [&](Vec2 otherwise) {
		const auto parts = Split(value, ',');
		const auto x = ParseNumber(parts[0]), y = ParseNumber(parts.back());
		isValid = isValid && x && y;
		return x && y ? Vec2(*x, *y) : otherwise;
	};
	const bool isYes = value != "no";
	if (_placement.Set(key, value, isValid))
		RoomChanged();
	else if (key == "scale")
		scale = pair(scale);
	else if (key == "pivot")
		pivot = pair(pivot);
	else if (key == "turn")
		rotation = number(rotation);
	else if (key == "alpha")
		alpha = number(alpha);
	else if (key == "hidden")
		SetVisible(!isYes);
	else if (key == "touch")
		_isTouchable = isYes;
	else if (key == "grey")
		_isGrey = isYes;
	else if (key == "free")
		_isOutOfFlow = isYes;
	else
		return false;
	if (!isValid)
		Complain(fmt::format("{}={} makes no sense", key, value));
	return true;
}

void Element::Complain(std::string_view what) const { LogError("{}: {}: {}", _root.PlaceBeingBuilt(), name, what); }

}
