/*
 * Runs changes over time. Start puts a shared state into _running, Update moves it on through
 * Advance, which applies the eased share, and End closes it, whether done, killed or without its
 * target. Tween handles share that state, and ended entries stay in _running until Update sweeps
 * them out.
 */
#include "engine/tween/tweens.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Tween::Kill() const {
	if (IsRunning())
		Tweens::End(_state, false);
}

Completion<> Tween::Ended() const {
	if (_state)
		return _state->ended;
	// An empty tween counts as ended, so that waiting for it does not hang.
	Completion<> already;
	already.Complete();
	return already;
}

Tween &Tween::OnDone(std::function<void()> action) {
	if (_state)
		_state->onDone = std::move(action);
	return *this;
}

Tween Tweens::Start(std::shared_ptr<Tween::State> state, Living &target, double seconds,
					const TweenSettings &settings) {
	Tween tween;
	tween._state = std::move(state);
	tween._state->target = Ref<Living>(target);
	tween._state->settings = settings;
	tween._state->duration = seconds;
	_running.push_back(tween._state);
	if (settings.delay <= 0)
		tween._state->Apply(0);
	return tween;
}

void Tweens::KillAllOf(const Living &target) {
	for (size_t i = 0; i < _running.size(); ++i)
		if (const auto state = _running[i]; state->isRunning && state->target == &target)
			End(state, false);
}

void Tweens::Update(const Clock &clock) {
	// Actions may start tweens while this runs: those wait for the next Update, and the copied
	// pointer keeps the state alive if the vector grows.
	const size_t count = _running.size();
	for (size_t i = 0; i < count; ++i) {
		const std::shared_ptr<Tween::State> state = _running[i];
		if (!state->isRunning)
			continue;
		if (!state->target)
			End(state, false);
		else if (Advance(*state, clock.Delta(state->settings.time)) && state->isRunning)
			End(state, true);
	}
	std::erase_if(_running, [](const auto &state) { return !state->isRunning; });
}

// True once the last round is over.
bool Tweens::Advance(Tween::State &state, double seconds) {
	const TweenSettings &settings = state.settings;
	state.elapsed += seconds;
	const double time = state.elapsed - settings.delay;
	if (time < 0)
		return false;
	const double rounds = state.duration > 0 ? time / state.duration : settings.repeats + 1.0;
	const bool isOver = settings.repeats > 0 && rounds >= settings.repeats;
	// With 2 seconds and 3 repeats, time 3 gives 1.5 rounds: round 1, part 0.5. The last round
	// ends on part 1, where the fraction would fall back to 0.
	const long round = isOver ? settings.repeats - 1 : static_cast<long>(rounds);
	const auto part = isOver ? 1.0f : static_cast<float>(rounds - std::floor(rounds));
	state.Apply(Apply(settings.ease, settings.turnsBack && round % 2 == 1 ? 1 - part : part));
	return isOver;
}

void Tweens::End(const std::shared_ptr<Tween::State> &state, bool isDone) {
	// Cleared first, so that onDone already finds the tween ended and cannot end it again.
	state->isRunning = false;
	if (isDone && state->target && state->onDone)
		state->onDone();
	state->ended.Complete();
}

}
