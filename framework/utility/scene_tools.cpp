/*
 * Free functions that place nodes, measure effects, turn vectors, move window elements and list
 * points on a curve. They keep no state between calls.
 */
#include "framework/utility/scene_tools.h"

#include <algorithm>

#include "engine/app/engine.h"
#include "engine/core/bezier_utils.h"
#include "engine/world/figure.h"
#include "engine/world/node.h"
#include "engine/world/particles.h"
#include "engine/world/world.h"

namespace Main {
namespace {

// Without particles a node counts as -1, so a real duration further down wins. The node itself is
// measured even when inactive, but an inactive child is left out with all that lies below it,
// unless includeInactive is set.
float LongestParticles(const engine::Node &node, bool includeChildren, bool includeInactive, bool allowLoop) {
	const auto *particles = node.Get<engine::Particles>();
	float duration = particles ? particles->Duration(allowLoop) : -1;
	if (includeChildren)
		for (const auto &child : node.Children())
			if (includeInactive || child->IsActive())
				duration = std::max(duration, LongestParticles(*child, true, includeInactive, allowLoop));
	return duration;
}

}

void ResetParent(engine::Node &child, engine::Node &parent) {
	child.SetParent(parent, false);
	child.SetLocalPosition({0, 0});
	child.SetLocalRotation(0);
	child.SetLocalScale(1);
}

engine::Node &FindCreate(engine::World &world, std::string_view name, engine::Node *parent) {
	engine::Node &node = world.FindOrAdd(name);
	// A node that was there already is moved as well, and loses its own place, turn and scale.
	if (parent)
		ResetParent(node, *parent);
	return node;
}

float GetDuration(const engine::Node &node, bool includeChildren, bool includeInactive, bool allowLoop) {
	const auto *figure = node.Get<engine::Figure>();
	if (!figure)
		return LongestParticles(node, includeChildren, includeInactive, allowLoop);
	constexpr float early = 0.1f; // so that it is gone before it would begin again
	const float clips = figure->DurationOfAll();
	// Clips of 1.5 seconds together give 1.4; a figure without clips gives 0.
	return clips > 0 ? clips - early : 0;
}

engine::Vec2 RotateDirection(engine::Vec2 direction, float radians) {
	const float cos = std::cos(radians), sin = std::sin(radians);
	// A quarter turn takes {1, 0} to {0, 1}, but for rounding.
	return {direction.x * cos - direction.y * sin, direction.x * sin + direction.y * cos};
}

engine::Tween DOMove(engine::ui::Element &element, engine::Vec2 end, double seconds, bool snapping) {
	return element.GetRoot().GetEngine().tweens.Change<engine::Vec2>(
		element, element.Position(), end, seconds, [&element, snapping](engine::Vec2 place) {
			// Only the place that is set gets rounded, the end included: 10.4 becomes 10 and 10.6
			// becomes 11.
			element.SetPosition(snapping ? engine::Vec2(std::round(place.x), std::round(place.y)) : place);
		});
}

std::vector<engine::Vec2> GetCubicBeizerList(engine::Vec2 start, engine::Vec2 control, engine::Vec2 end, int count) {
	return engine::BezierUtils::GetBezierList({start, control, end}, count);
}

}
