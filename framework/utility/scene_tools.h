#pragma once

#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

namespace engine {
class Node;
class World;
}

// What scenes and battles do with nodes again and again.
namespace Main {

// Puts the child into the parent's own place: no offset, turn or scale is left.
void ResetParent(engine::Node &child, engine::Node &parent);

// The active node of this name, wherever it is, or a new empty one. Given a parent, it comes into the parent's place.
engine::Node &FindCreate(engine::World &world, std::string_view name, engine::Node *parent = nullptr);

// Seconds that the effect on this node takes, or the longest of those below it. -1: there is none, or it never ends.
float GetDuration(const engine::Node &node, bool includeChildren = true, bool includeInactive = false,
				  bool allowLoop = false);

// So many points, evenly spread over the time that the way along a curve takes. The start is none of them, the end is.
std::vector<engine::Vec2> GetCurvePoints(engine::Vec2 start, engine::Vec2 control, engine::Vec2 end, int count);

}
