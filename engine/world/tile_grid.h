#pragma once

#include <glm/vec2.hpp>

#include "engine/core/geometry.h"
#include "engine/world/component.h"

namespace engine {

struct TextLine;
using GridCell = glm::ivec2; // column and row

// Cells of one size, without end in all directions. They lie on their node and move with it: cell (0, 0) begins at the
// node's place and goes right and up.
class TileGrid final : public Component {
public:
	Vec2 cellSize{1, 1};

	GridCell CellAt(Vec2 world) const;
	Vec2 CenterOf(GridCell cell) const; // in the world

	void Load(const TextLine &line); // tile-grid cell=0.7,0.7
};

}
