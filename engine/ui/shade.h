#pragma once

#include "engine/ui/element.h"

namespace engine::ui {

// Darkens its area except for one hole with round corners, to point the player at something. Where it takes touches,
// they go through the hole to what lies below.
class Shade final : public Element {
public:
	explicit Shade(Root &root) : Element(root) {}

	Color color = Color::FromHex(0x17112E, 0.75f);

	void SetHole(const Rect &rootArea, float round);

	bool SetAttribute(std::string_view key, std::string_view value) override;
	void Draw(Canvas &canvas, const DrawState &state) override;
	Element *Hit(Vec2 local) override;

private:
	Rect _hole; // in its own units
	float _round = 0;
};

}
