#pragma once

#include <algorithm>
#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <utility>

#include "engine/core/living.h"
#include "engine/core/recycling.h"

// Flows that take time, written as one function. A task runs at once up to its first real wait; awaiting a finished
// one doesn't yield. A cancelled wait ends its whole flow: that is an outcome, not an error.
namespace engine {

// What a wait throws when it was cancelled. Catch it only to clean up.
struct Cancelled {};

// One switch that ends all waits that were given it.
class CancelToken {
public:
	static CancelToken Make() {
		CancelToken token;
		token._cancelled = MakeRecycled<bool>(false);
		return token;
	}
	void Cancel() const {
		if (_cancelled)
			*_cancelled = true;
	}
	bool IsCancelled() const { return _cancelled && *_cancelled; }

private:
	std::shared_ptr<bool> _cancelled;
};

// Flows that end together, such as all skills of a battle. After Cancel it is ready for new ones.
class CancelGroup {
public:
	const CancelToken &Token() const { return _token; }
	void Cancel() { std::exchange(_token, CancelToken::Make()).Cancel(); }

private:
	CancelToken _token = CancelToken::Make();
};

// What every running flow knows of itself, whatever it returns.
class Flow {
public:
	// True when this flow or one that awaits it was cancelled or belongs to something that is gone.
	bool IsCancelled() const {
		for (const Flow *flow = this; flow; flow = flow->_awaiting)
			if (std::ranges::any_of(flow->_tokens, &CancelToken::IsCancelled) || (flow->_isBound && !flow->_life))
				return true;
		return false;
	}

protected:
	template <class T> friend class Task;
	friend struct FlowEnd;

	void ReportLostError();

	std::coroutine_handle<> _continuation;
	Flow *_awaiting = nullptr; // the flow that waits for this one
	std::exception_ptr _error;
	RecycledVector<CancelToken> _tokens;
	Ref<Living> _life;
	bool _isBound = false;
	bool _isDone = false;
	bool _isHeld = true; // a Task object refers to it
};

// Runs when a flow has returned or failed: wakes whoever waits for it, frees what nobody holds.
struct FlowEnd {
	bool await_ready() const noexcept { return false; }
	template <class Promise> std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> handle) noexcept {
		Flow &flow = handle.promise();
		flow._isDone = true;
		if (flow._continuation)
			return flow._continuation;
		if (!flow._isHeld) {
			flow.ReportLostError();
			handle.destroy();
		}
		return std::noop_coroutine();
	}
	void await_resume() const noexcept {}
};

template <class T> struct FlowResult {
	std::optional<T> value;
	void return_value(T result) { value = std::move(result); }
	T Take() { return std::move(*value); }
};
template <> struct FlowResult<void> {
	void return_void() {}
	void Take() {}
};

// A started flow. Await it, keep it, or drop it: a dropped task runs on, and an error in it reaches the log.
template <class T = void> class Task {
public:
	struct promise_type : Flow, FlowResult<T> {
		static void *operator new(size_t bytes) { return TakeBlock(bytes); }
		static void operator delete(void *frame, size_t bytes) { GiveBackBlock(frame, bytes); }

		Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
		std::suspend_never initial_suspend() noexcept { return {}; }
		FlowEnd final_suspend() noexcept { return {}; }
		void unhandled_exception() { this->_error = std::current_exception(); }
	};

	Task() = default;
	Task(Task &&other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
	Task &operator=(Task &&other) noexcept {
		std::swap(_handle, other._handle);
		return *this;
	}
	~Task() {
		if (!_handle)
			return;
		Flow &flow = _handle.promise();
		flow._isHeld = false;
		if (!flow._isDone)
			return;
		flow.ReportLostError();
		_handle.destroy();
	}

	bool IsDone() const { return !_handle || _handle.promise()._isDone; }

	// The flow's waits end as cancelled once the token is, or any other that it was given.
	Task With(const CancelToken &token) && {
		if (_handle)
			_handle.promise()._tokens.push_back(token);
		return std::move(*this);
	}
	// The flow's waits end as cancelled once `owner` is gone.
	Task BoundTo(Living &owner) && {
		if (_handle) {
			_handle.promise()._life = Ref<Living>(owner);
			_handle.promise()._isBound = true;
		}
		return std::move(*this);
	}

	auto operator co_await() const noexcept { return Awaiter{_handle}; }

private:
	struct Awaiter {
		std::coroutine_handle<promise_type> handle;

		bool await_ready() const noexcept { return !handle || handle.promise()._isDone; }
		template <class Promise> void await_suspend(std::coroutine_handle<Promise> awaiting) noexcept {
			handle.promise()._continuation = awaiting;
			handle.promise()._awaiting = &awaiting.promise();
		}
		T await_resume() {
			if constexpr (std::is_void_v<T>)
				if (!handle)
					return;
			if (handle.promise()._error)
				std::rethrow_exception(std::exchange(handle.promise()._error, nullptr));
			return handle.promise().Take();
		}
	};

	explicit Task(std::coroutine_handle<promise_type> handle) : _handle(handle) {}

	std::coroutine_handle<promise_type> _handle;
};

}
