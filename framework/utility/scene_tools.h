#pragma once

#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/tween/tweens.h"

namespace engine {
class Node;
class World;
namespace ui {
class Element;
}
}

// What scenes and battles do with nodes again and again.
namespace Main {

// Puts the child into the parent's own place: no offset, turn or scale is left.
void ResetParent(engine::Node &child, engine::Node &parent);

// Seconds that the effect on this node takes, or the longest of those below it. -1: there is none, or it never ends.
// A figure takes just under the time of all its clips, whatever lies below it.
float GetDuration(const engine::Node &node, bool includeChildren = true, bool includeInactive = false,
				  bool allowLoop = false);

engine::Vec2 RotateDirection(engine::Vec2 direction, float radians); // against the clock

// So many points, evenly spread over the time that the way along a curve takes. The start is none of them, the end is.
std::vector<engine::Vec2> GetCubicBeizerList(engine::Vec2 start, engine::Vec2 control, engine::Vec2 end, int count);

// Asleep: the game calls none of these.

// The active node of this name, wherever it is, or a new empty one. Given a parent, it comes into the parent's place.
engine::Node &FindCreate(engine::World &world, std::string_view name, engine::Node *parent = nullptr);
// Moves an element of a window to a place in its parent; with snapping, by whole units.
engine::Tween DOMove(engine::ui::Element &element, engine::Vec2 end, double seconds, bool snapping = false);

}
