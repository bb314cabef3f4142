#pragma once

#include <optional>

#include "battle/shots/support/calc_object.h"

namespace DOvid {

// A held beam hurts at once, and then every so many seconds.
class HurtClock {
public:
	bool Tick(float hurtDuration, float seconds) { // true when it is time
		const bool isDue = !_lastHurtTime || *_lastHurtTime >= hurtDuration;
		_lastHurtTime = (isDue ? 0 : *_lastHurtTime) + seconds;
		return isDue;
	}
	void Interrupt() { // the wait begins anew
		if (_lastHurtTime)
			_lastHurtTime = 0;
	}

private:
	std::optional<float> _lastHurtTime;
};

// How far a held beam reaches: to its target, but no farther than to a point that sets out from the middle of the field
// at the shot's speed.
class BeamGrowth {
public:
	float Step(Vec2 source, Vec2 target, float distance) {
		_nextMovePoint += CalcObject::DirectionTo(source, target) * distance;
		return std::min(glm::distance(source, _nextMovePoint), glm::distance(source, target));
	}

private:
	Vec2 _nextMovePoint{0, 0};
};

}
