#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/async/scheduler.h"
#include "engine/core/clock.h"
#include "engine/core/living.h"
#include "engine/tween/ease.h"

namespace engine {

struct TweenSettings {
	EaseType ease = EaseType::QuadOut;
	TimeKind time = TimeKind::Scaled;
	double delay = 0;		// seconds
	int repeats = 1;		// 0: for ever
	bool turnsBack = false; // every second round runs backwards
};

// A change that is under way. Copies mean the same change; it goes on when nobody holds one.
class Tween {
public:
	Tween() = default;

	bool IsRunning() const { return _state && _state->isRunning; }
	void Kill() const;							 // stops where it is, without completion
	Tween &OnDone(std::function<void()> action); // runs once, at the end

	// Goes on when the change has ended or was killed.
	auto operator co_await() const { return Ended().operator co_await(); }

private:
	friend class Tweens;

	Completion<> Ended() const;

	struct State {
		virtual ~State() = default;
		virtual void Apply(float part) = 0; // gets the eased share

		Ref<Living> target;
		std::function<void()> onDone;
		TweenSettings settings;
		double duration = 0, elapsed = 0;
		bool isRunning = true;
		Completion<> ended;
	};
	// Holds the action itself, where a std::function would allocate for all but the smallest.
	template <class Action> struct StateOf final : State {
		explicit StateOf(Action given) : action(std::move(given)) {}
		void Apply(float part) override { action(part); }

		Action action;
	};

	std::shared_ptr<State> _state;
};

// Moves numbers, positions and colours over time. A change ends without completion when its target is gone.
class Tweens {
public:
	// Calls `apply` with the eased share of the way, from 0 to 1, for `seconds`.
	template <std::invocable<float> Action>
	Tween Run(Living &target, double seconds, Action apply, const TweenSettings &settings = {}) {
		return Start(MakeRecycled<Tween::StateOf<Action>>(std::move(apply)), target, seconds, settings);
	}

	// From one value to another: anything that can be subtracted and scaled.
	template <class Value, std::invocable<Value> Setter>
	Tween Change(Living &target, Value from, Value to, double seconds, Setter set, const TweenSettings &settings = {}) {
		return Run(target, seconds, [=](float part) mutable { set(from + (to - from) * part); }, settings);
	}

	void KillAllOf(const Living &target);
	void Update(const Clock &clock);
	int RunningCount() const { return static_cast<int>(_running.size()); }

private:
	friend class Tween;

	Tween Start(std::shared_ptr<Tween::State> state, Living &target, double seconds, const TweenSettings &settings);
	static bool Advance(Tween::State &state, double seconds);
	static void End(const std::shared_ptr<Tween::State> &state, bool isDone);

	std::vector<std::shared_ptr<Tween::State>> _running;
};

}
