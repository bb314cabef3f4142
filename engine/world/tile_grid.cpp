/*
 * Turns world places into cells and back through the node's transform.
 */
#include "engine/world/tile_grid.h"

#include <glm/common.hpp>

#include "engine/core/text_tree.h"
#include "engine/world/node.h"

namespace engine {

void TileGrid::Load(const TextLine &line) {
	cellSize = line.Pair("cell", cellSize);
}

GridCell TileGrid::CellAt(Vec2 world) const {
	// Floor puts -0.1 in column -1; a bare cast would give 0.
	return GridCell(glm::floor(GetNode().WorldTransform().Inverse() * world / cellSize));
}

Vec2 TileGrid::CenterOf(GridCell cell) const {
	return GetNode().WorldTransform() * ((Vec2(cell) + 0.5f) * cellSize);
}

}
