#pragma once

#include <span>

#include "engine/core/geometry.h"

namespace engine::ui {

// How a component arranges those of its children that name no place of their own. Pure geometry: it is given sizes and
// says places.
struct Flow {
	enum class Kind {
		None,
		Row,
		Column,
		Grid,		// rows from left to right, one below the other
		GridAcross, // columns from top to bottom, one beside the other
	};
	enum class Side { Start, Middle, End };

	Kind kind = Kind::None;
	Vec2 gap{0, 0};
	float left = 0, top = 0, right = 0, bottom = 0; // padding
	Side align = Side::Start;						// across the direction
	Side justify = Side::Start;						// along the direction
	int perLine = 0;								// of a grid; 0: as many as fit
	bool keepsStart = false; // where it scrolls, content that is too long doesn't begin out of reach

	// The axis on which neighbours stand side by side, and the one on which the content grows: 0 is x, 1 is y.
	int Along() const { return kind == Kind::Column || kind == Kind::GridAcross; }
	int Growth() const { return IsGrid() ? 1 - Along() : Along(); }
	bool IsGrid() const { return kind == Kind::Grid || kind == Kind::GridAcross; }

	Vec2 Corner() const { return {left, top}; }
	Vec2 Padding() const { return {left + right, top + bottom}; }

	struct Item {
		Vec2 size, place;
	};
	// Fills in the places, counted from the corner within the padding. `start` moves all of them on along the growth.
	// Returns the room that the items take.
	Vec2 Arrange(std::span<Item> items, Vec2 room, float start = 0) const;

private:
	size_t LineEnd(std::span<const Item> items, size_t first, float room) const;
};

// What is left before something that stands at this side of its room.
inline float Before(Flow::Side side, float freeRoom) {
	return side == Flow::Side::Start ? 0 : side == Flow::Side::Middle ? freeRoom / 2 : freeRoom;
}

}
