// Curves that begin at the first of their points, end at the last, and lean towards those between.
#pragma once

#include <vector>

#include "engine/core/geometry.h"

namespace engine::BezierUtils {

// `t` runs from 0 at the start to 1 at the end. There must be a point.
Vec2 CalculateBezierPoint(std::vector<Vec2> points, float t);

// So many places, evenly spread over the time that the way takes. The start is none of them, the end is.
std::vector<Vec2> GetBezierList(const std::vector<Vec2> &points, int count);

}
