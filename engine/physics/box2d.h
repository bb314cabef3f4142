// For the sources of this folder alone: the physics library and the way to it.
#pragma once

#include <box2d/b2_distance.h>
#include <box2d/box2d.h>

#include "engine/core/geometry.h"

namespace engine {

class Collider;

inline Vec2 FromBox2D(b2Vec2 v) {
	return {v.x, v.y};
}
inline b2Vec2 ToBox2D(Vec2 v) {
	return {v.x, v.y};
}

inline Collider &ColliderOf(b2Fixture &fixture) {
	return *reinterpret_cast<Collider *>(fixture.GetUserData().pointer);
}
inline Collider &ColliderOf(const b2BroadPhase &tree, int proxy) {
	return ColliderOf(*static_cast<b2FixtureProxy *>(tree.GetUserData(proxy))->fixture);
}

}
