// Angles and directions of shots. Angles are degrees against the clock, and 0 points to the right.
#pragma once

#include <algorithm>
#include <cmath>

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "battle/battle_config.h"

namespace DOvid::CalcObject {

inline Vec2 RotationToShotVector(float degrees) {
	return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))};
}

inline float AngleOf(Vec2 direction) {
	return glm::degrees(std::atan2(direction.y, direction.x));
}

inline float AngleBetweenVectors(Vec2 from, Vec2 to) {
	return AngleOf(to - from);
}

inline bool IsOutRange(Vec2 position, Vec2 destination, float range) {
	return glm::distance(position, destination) > range;
}

// Of length 1, or zero where the two are one place.
inline Vec2 DirectionTo(Vec2 from, Vec2 to) {
	const float distance = glm::distance(from, to);
	return distance > 1e-5f ? (to - from) / distance : Vec2{0, 0};
}

// Turns the shorter way round, by a share of what is left.
inline float VectorToRotationSlerp(float rotation, Vec2 direction, float share) {
	return rotation + std::remainder(AngleOf(direction) - rotation, 360.0f) * std::clamp(share, 0.0f, 1.0f);
}

}
