// Flows that last so many of a `Timer`'s frames, at whatever frame rate.
#pragma once

#include <functional>

#include "battle/shots/support/timer.h"
#include "engine/async/scheduler.h"
#include "engine/async/task.h"
#include "engine/core/clock.h"

namespace DOvid::CoroutineExt {

// Once in every real frame, with the count so far.
inline engine::Task<> RunForFrames(const engine::Clock &clock, Timer timer, float limit,
								   std::function<void(float)> action) {
	while (timer.GetCounter() < limit) {
		action(timer.GetCounter());
		timer.RunOnce(limit, clock.Delta());
		co_await engine::NextFrame();
	}
}

inline engine::Task<> WaitForFrames(const engine::Clock &clock, Timer timer, float limit) {
	return RunForFrames(clock, timer, limit, [](float) {});
}

inline engine::Task<> DoForFrames(const engine::Clock &clock, float frames, std::function<void(float)> action) {
	return RunForFrames(clock, {}, frames, std::move(action));
}

inline engine::Task<> DoOnce(std::function<void()> action) {
	action();
	co_await engine::NextFrame();
}

inline engine::Task<> WaitForFramesDo(const engine::Clock &clock, float frames, std::function<void()> action) {
	co_await WaitForFrames(clock, {}, frames);
	action();
}

}
