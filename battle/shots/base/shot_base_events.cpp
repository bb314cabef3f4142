// What a kind of shot may have done after a time, or when its emitter is gone.
#include "battle/shots/base/shot_base.h"

#include "engine/app/engine.h"

namespace DOvid {

// The action starts with the call after the one in which the time ran out. Using two of these
// timers in one Update would add the frame's time to their common counter twice.
void ShotBase::OnEventTimerDo(const Action &action, float frames) {
	if (_eventCounter.Flag)
		action();
	else
		_eventCounter.Run(frames, GetEngine().clock.Delta());
}

void ShotBase::OnEventTimerDoOnce(const Action &action, float frames) {
	if (_eventCounter.Flag)
		return;
	_eventCounter.Run(frames, GetEngine().clock.Delta());
	// Here the action runs in the very call that completes the time, and the raised flag blocks
	// later ones until the next launch.
	if (_eventCounter.Flag)
		action();
}

void ShotBase::OnEventTimerDoRepeat(const Action &action, float frames) {
	if (!_eventCounter.Flag)
		return _eventCounter.Run(frames, GetEngine().clock.Delta());
	// Reset comes first, so the action finds a fresh count.
	_eventCounter.Reset();
	action();
}

void ShotBase::OnEmitterDestroyedDo(const Action &action) const {
	if (!Emitter())
		action();
}

void ShotBase::OnEmitterDestroyedDoOnce(const Action &action) {
	if (!Emitter() && !std::exchange(_emitterDestroyedFlag, true))
		action();
}

}
