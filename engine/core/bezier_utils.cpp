#include "engine/core/bezier_utils.h"

namespace engine::BezierUtils {

// Each round puts a point on every stretch between two neighbours, until one is left.
Vec2 CalculateBezierPoint(std::vector<Vec2> points, float t) {
	for (; points.size() > 1; points.pop_back())
		for (size_t i = 0; i + 1 < points.size(); ++i)
			points[i] = (1 - t) * points[i] + t * points[i + 1];
	return points.at(0);
}

std::vector<Vec2> GetBezierList(const std::vector<Vec2> &points, int count) {
	std::vector<Vec2> path;
	for (int i = 1; i <= count; ++i)
		path.push_back(CalculateBezierPoint(points, static_cast<float>(i) / static_cast<float>(count)));
	return path;
}

}
