#pragma once

#include <cmath>
#include <limits>

#include "battle/battle_config.h"

namespace DOvid {

// The way of something lobbed: evenly along the line from start to end, and in a bow above it.
class Arc {
public:
	Arc() = default;
	// The bow is `height` × distance × time flown × time left high.
	Arc(Vec2 start, float speed, float height) : _start(start), _speed(std::abs(speed)), _height(height) {}

	Vec2 Step(Vec2 end, float seconds); // where it is now; the end may move meanwhile
	bool IsOver() const { return _isOver; }
	// To be asked once a step. A high bow may lead over the end before its time.
	bool HasPassed(float distanceToEnd);

private:
	Vec2 _start{0, 0};
	float _speed = 0, _height = 0;
	float _time = 0;
	float _farthest = 0, _lastDistance = std::numeric_limits<float>::max();
	bool _isOver = false;
};

}
