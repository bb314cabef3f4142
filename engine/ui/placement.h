#pragma once

#include <optional>
#include <string_view>

#include "engine/core/geometry.h"

namespace engine::ui {

// A length that may depend on the parent: "40", "50%", "20%-16".
struct Length {
	float share = 0, units = 0;

	float In(float whole) const { return share * whole + units; }
	static std::optional<Length> Parse(std::string_view text);
};

// Where an element wants to stand in its parent. Two opposite sides stretch it; none leaves the place to the flow.
struct Placement {
	std::optional<Length> left, right, top, bottom; // distances from the parent's sides
	std::optional<Length> middleX, middleY;			// distance between the two middles
	std::optional<Length> width, height;

	// Takes "left=40", "size=300,120", "fill" and the like; false when the key is none of this.
	bool Set(std::string_view key, std::string_view value, bool &isValid);

	bool IsPlacedAcross() const { return left || right || middleX; }
	bool IsPlacedDown() const { return top || bottom || middleY; }
	Vec2 SizeIn(Vec2 parent, Vec2 natural) const;
	Vec2 PositionIn(Vec2 parent, Vec2 size) const;
};

}
