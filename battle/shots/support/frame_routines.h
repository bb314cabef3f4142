// Flows that last so many of a `Timer`'s frames, at whatever frame rate.
#pragma once

#include <functional>

#include "battle/shots/support/timer.h"
#include "engine/async/scheduler.h"
#include "engine/async/task.h"
#include "engine/core/clock.h"

namespace DOvid::CoroutineExt {

// Once in every real frame, with the count so far.
inline engine::Task<> DoForFrames(const engine::Clock &clock, float frames, std::function<void(float)> action) {
	for (Timer timer; timer.GetCounter() < frames;) {
		action(timer.GetCounter());
		timer.RunOnce(frames, clock.Delta());
		co_await engine::NextFrame();
	}
}

inline engine::Task<> WaitForFramesDo(const engine::Clock &clock, float frames, std::function<void()> action) {
	co_await DoForFrames(clock, frames, [](float) {});
	action();
}

}
