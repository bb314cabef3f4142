#pragma once

#include <concepts>
#include <coroutine>
#include <variant>
#include <vector>

#include "engine/async/task.h"
#include "engine/core/clock.h"

namespace engine {

class Scheduler;

// One suspended flow and what it waits for. It lives in the flow's own frame.
class Wait {
public:
	Wait() = default;
	Wait(const Wait &) = delete;
	Wait &operator=(const Wait &) = delete;

	virtual bool IsOver(const Clock &clock) = 0;

	bool await_ready() const noexcept { return false; }
	template <class Promise> bool await_suspend(std::coroutine_handle<Promise> handle) {
		return Suspend(handle, &handle.promise());
	}
	void await_resume() const {
		if (_isCancelled)
			throw Cancelled();
	}

protected:
	~Wait() = default;
	const Clock &Time() const;

private:
	friend class Scheduler;

	bool Suspend(std::coroutine_handle<> handle, const Flow *flow);

	std::coroutine_handle<> _handle;
	const Flow *_flow = nullptr;
	bool _isCancelled = false;
};

// Holds all suspended flows and resumes those whose wait is over, once a frame, in the order in which they began to
// wait. When it is destroyed, every flow that still waits ends as cancelled.
class Scheduler {
public:
	explicit Scheduler(const Clock &clock);
	~Scheduler();
	Scheduler(const Scheduler &) = delete;
	Scheduler &operator=(const Scheduler &) = delete;

	// The scheduler of the running engine.
	static Scheduler &Current();

	void ResumeDue();
	void CancelAll();
	int WaitingCount() const { return static_cast<int>(_waits.size()); }

	// Resumes this wait now instead of at the next frame.
	void ResumeNow(Wait &wait);

private:
	friend class Wait;

	void Resume(size_t index, bool cancelled);

	const Clock &_clock;
	std::vector<Wait *> _waits; // a resumed one leaves a gap until the pass is over
	bool _isClosing = false;
	bool _isWalking = false;
};

// `co_await NextFrame();`
class NextFrame final : public Wait {
public:
	bool IsOver(const Clock &clock) override { return clock.Frame() > _begun; }

private:
	long _begun = Time().Frame();
};

// `co_await Milliseconds(200);` Without a wait of its own, 0 is the next frame.
class Milliseconds final : public Wait {
public:
	explicit Milliseconds(double duration, TimeKind kind = TimeKind::Scaled)
		: _kind(kind), _end(Time().Now(kind) + duration / 1000), _begun(Time().Frame()) {}
	bool IsOver(const Clock &clock) override {
		constexpr double rounding = 1e-9;
		return clock.Frame() > _begun && clock.Now(_kind) + rounding >= _end;
	}

private:
	TimeKind _kind;
	double _end;
	long _begun;
};

// The same as a task, for one wait that has a token of its own: `co_await Delay(200).With(token);`
Task<> Delay(double milliseconds, TimeKind kind = TimeKind::Scaled);

// `co_await Until([&] { return door.IsOpen(); });` Asked once a frame; already true means no wait at all.
template <std::predicate Condition> class Until final : public Wait {
public:
	explicit Until(Condition condition) : _condition(std::move(condition)) {}
	bool await_ready() { return _condition(); }
	bool IsOver(const Clock &) override { return _condition(); }

private:
	Condition _condition;
};

// A promise that is kept once: whoever awaits it goes on at that moment. A second completion is ignored.
template <class T = void> class Completion {
public:
	using Value = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

	void Complete(Value value = {}) {
		const std::shared_ptr<State> state = _state; // whoever goes on may destroy this object
		if (state->value)
			return;
		state->value = std::move(value);
		while (!state->waits.empty()) {
			Wait *wait = state->waits.front();
			state->waits.erase(state->waits.begin());
			Scheduler::Current().ResumeNow(*wait);
		}
	}

	auto operator co_await() const { return Awaiter(_state); }

private:
	struct State {
		std::optional<Value> value;
		RecycledVector<Wait *> waits;
	};

	class Awaiter final : public Wait {
	public:
		explicit Awaiter(std::shared_ptr<State> state) : _state(std::move(state)) {}
		~Awaiter() { std::erase(_state->waits, this); }
		bool await_ready() const { return _state->value.has_value(); }
		template <class Promise> bool await_suspend(std::coroutine_handle<Promise> handle) {
			_state->waits.push_back(this);
			return Wait::await_suspend(handle);
		}
		T await_resume() {
			Wait::await_resume();
			if constexpr (!std::is_void_v<T>)
				return *_state->value;
		}
		bool IsOver(const Clock &) override { return false; } // woken by Complete alone

	private:
		std::shared_ptr<State> _state;
	};

	std::shared_ptr<State> _state = MakeRecycled<State>();
};

}
