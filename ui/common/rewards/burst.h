// How icons spring into a ring before they fly to their counter.
#pragma once

#include <vector>

#include "engine/ui/element.h"

namespace engine {
class Random;
}

namespace Main::Burst {

engine::Vec2 MiddleOf(const engine::ui::Element &element); // in the root
void PutMiddle(engine::ui::Element &element, engine::Vec2 place);

// Evenly around the middle, each at a distance of its own.
std::vector<engine::Vec2> GetRadiusPos(engine::Vec2 center, int count, engine::Random &random);
// It leaps up or down beyond its place in the ring, and drifts out to it.
void Hop(engine::ui::Element &icon, engine::Vec2 start, engine::Vec2 rest, float settleSeconds);

}
