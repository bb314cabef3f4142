/*
 * Both what is painted and what can be touched come from one hole, kept in the element's own
 * units.
 */
#include "engine/ui/shade.h"

namespace engine::ui {

void Shade::SetHole(const Rect &rootArea, float round) {
	// The hole is converted once, for the place the element has now; if it moves, the hole must be
	// set again.
	const Vec2 corner = FromRoot({rootArea.x, rootArea.y}), end = FromRoot({rootArea.Right(), rootArea.Bottom()});
	_hole = {corner.x, corner.y, end.x - corner.x, end.y - corner.y};
	_round = round;
}

Element *Shade::Hit(Vec2 local) {
	return _hole.Contains(local) ? nullptr : Element::Hit(local);
}

void Shade::Draw(Canvas &canvas, const DrawState &state) {
	canvas.FillAround({0, 0, _size.x, _size.y}, _hole, _round, color, state);
}

bool Shade::SetAttribute(std::string_view key, std::string_view value) {
	if (key != "color")
		return Element::SetAttribute(key, value);
	color = ColorFrom(value);
	return true;
}

}
