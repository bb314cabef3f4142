/*
 * Moves a lobbed thing by the time flown and tells when it has reached or passed its end.
 */
#include "battle/shots/support/arc.h"

#include "battle/shots/support/calc_object.h"

namespace DOvid {

Vec2 Arc::Step(Vec2 end, float seconds) {
	const float distance = glm::distance(_start, end);
	// Without speed the flight takes no time and is over at once, so the division below never
	// meets a zero.
	const float whole = _speed > 0 ? distance / _speed : 0;
	_time += seconds;
	_isOver = _time >= whole;
	if (_isOver)
		return end;
	// Over a distance of 10 at speed 5 and height 0.1, the bow is 0.1 * 10 * 1 * 1 = 1 high after
	// one of its two seconds.
	return _start + (end - _start) * (_time / whole) + Vec2{0, _height * distance * _time * (whole - _time)};
}

bool Arc::HasPassed(float distanceToEnd) {
	_farthest = std::max(_farthest, distanceToEnd);
	if (_isOver || distanceToEnd > _lastDistance)
		return true;
	// Distances count only once less than half the farthest is left, so a rise early in the flight
	// doesn't pass for the end.
	if (distanceToEnd < _farthest / 2)
		_lastDistance = distanceToEnd;
	return false;
}

}
