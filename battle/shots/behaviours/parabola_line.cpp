/*
 * Moves its node along an arc frame by frame and calls back once, on arrival or after MaxFlyTime.
 */
#include "battle/shots/behaviours/parabola_line.h"

#include "engine/app/engine.h"

namespace DOvid {
namespace {

constexpr float Speed = 5, Height = 3;
constexpr float MaxFlyTime = 3; // seconds

}

void ParabolaLine::StartThrow(Vec2 startPos, Vec2 targetPos, std::function<void()> onEnd) {
	// A new throw replaces one still in flight, whose callback is then never called.
	_flight = Flight{Arc(startPos, Speed, Height), targetPos, std::move(onEnd)};
	GetNode().SetWorldPosition(startPos);
}

void ParabolaLine::OnFrame() {
	if (!_flight)
		return;
	const float seconds = GetEngine().clock.Delta();
	GetNode().SetWorldPosition(_flight->arc.Step(_flight->target, seconds));
	_flight->seconds += seconds;
	if (!_flight->arc.IsOver() && _flight->seconds <= MaxFlyTime)
		return;
	// The flight is emptied before the call, so onEnd may start another throw.
	if (const auto onEnd = std::exchange(_flight, std::nullopt)->onEnd)
		onEnd();
}

}
