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

// Where an element wants to stand in its parent, for each axis (0 is x, 1 is y). Two opposite sides stretch it; none
// leaves the place to the flow. A size that nothing gives is that of the content.
struct Placement {
	struct Axis {
		std::optional<Length> from, to; // distances from the parent's sides
		std::optional<Length> middle;	// distance between the two middles
		std::optional<Length> size;
		bool fits = false; // as large as the content, whatever else is said

		bool IsPlaced() const { return from || to || middle; }
		bool IsStretched() const { return from && to; }
		bool IsFree() const { return fits || (!size && !IsStretched()); }
		bool FollowsRoom() const; // the parent's size changes its place or size
		float SizeIn(float room) const;
		float PositionIn(float room, float own) const;
	};
	Axis axes[2];

	// Takes "left=40", "size=300,120", "fill" and the like; false when the key is none of this.
	bool Set(std::string_view key, std::string_view value, bool &isValid);

	void SetSize(int axis, float size); // by code: wins over what the layout says
	Vec2 PositionIn(Vec2 room, Vec2 size) const;
};

}
