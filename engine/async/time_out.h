// Waits that give up.
#pragma once

#include "engine/async/scheduler.h"
#include "engine/core/on_exit.h"

namespace engine {

// `const bool isOpen = co_await UntilOrTimeOut(doorIsOpen, 6000);` False when the time ran out first.
template <std::predicate Condition> class UntilOrTimeOut final : public Wait {
public:
	UntilOrTimeOut(Condition condition, double milliseconds, TimeKind kind = TimeKind::Scaled)
		: _condition(std::move(condition)), _limit(milliseconds, kind) {}

	bool await_ready() { return _holds = _condition(); }
	bool IsOver(const Clock &clock) override { return await_ready() || _limit.IsOver(clock); }
	bool await_resume() const {
		Wait::await_resume();
		return _holds;
	}

private:
	Condition _condition;
	Milliseconds _limit;
	bool _holds = false;
};

template <class T> using InTime = std::conditional_t<std::is_void_v<T>, bool, std::optional<T>>;

// The task's result, or nothing when it took too long; then it is cancelled. Of a task without a result: whether it
// ended in time. Its end is noticed once a frame.
template <class T> Task<InTime<T>> WithTimeOut(Task<T> task, double milliseconds, TimeKind kind = TimeKind::Scaled) {
	const CancelToken limit = CancelToken::Make();
	const OnExit cancel([&limit] { limit.Cancel(); }); // also when the caller is cancelled
	const Task<T> limited = std::move(task).With(limit);
	const auto isDone = [&limited] { return limited.IsDone(); };
	const bool isInTime = co_await UntilOrTimeOut(isDone, milliseconds, kind);
	if (!isInTime)
		co_return InTime<T>();
	if constexpr (std::is_void_v<T>) {
		co_await limited;
		co_return true;
	} else {
		T result = co_await limited;
		co_return result;
	}
}

}
