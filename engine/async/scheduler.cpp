#include "engine/async/scheduler.h"

#include <algorithm>
#include <cassert>

namespace engine {
namespace {
// Coroutines are plain functions and can't be handed the scheduler on every wait. One engine runs at a time.
Scheduler *current = nullptr;
}

const Clock &Wait::Time() const {
	return Scheduler::Current()._clock;
}

bool Wait::Suspend(std::coroutine_handle<> handle, const Flow *flow) {
	Scheduler &scheduler = Scheduler::Current();
	if (scheduler._isClosing || flow->IsCancelled()) {
		_isCancelled = true;
		return false;
	}
	_handle = handle;
	_flow = flow;
	scheduler._waits.push_back(this);
	return true;
}

Task<> Delay(double milliseconds, TimeKind kind) {
	co_await Milliseconds(milliseconds, kind);
}

Scheduler::Scheduler(const Clock &clock) : _clock(clock) {
	current = this;
}

Scheduler::~Scheduler() {
	CancelAll();
	if (current == this)
		current = nullptr;
}

Scheduler &Scheduler::Current() {
	assert(current && "no engine is running");
	return *current;
}

void Scheduler::ResumeDue() {
	_isWalking = true;
	const size_t count = _waits.size(); // what begins to wait during the pass has its turn in the next frame
	for (size_t i = 0; i < count; ++i) {
		Wait *wait = _waits[i];
		if (!wait)
			continue;
		if (wait->_flow->IsCancelled())
			Resume(i, true);
		else if (wait->IsOver(_clock))
			Resume(i, false);
	}
	_isWalking = false;
	std::erase(_waits, nullptr);
}

void Scheduler::CancelAll() {
	_isClosing = true;
	const bool wasWalking = std::exchange(_isWalking, true);
	for (size_t i = 0; i < _waits.size(); ++i)
		if (_waits[i])
			Resume(i, true);
	_isWalking = wasWalking;
	if (!_isWalking)
		_waits.clear();
	_isClosing = false;
}

void Scheduler::ResumeNow(Wait &wait) {
	const auto found = std::find(_waits.begin(), _waits.end(), &wait);
	if (found != _waits.end())
		Resume(static_cast<size_t>(found - _waits.begin()), wait._flow->IsCancelled());
	if (!_isWalking)
		std::erase(_waits, nullptr);
}

void Scheduler::Resume(size_t index, bool cancelled) {
	Wait *wait = std::exchange(_waits[index], nullptr);
	wait->_isCancelled = cancelled;
	wait->_handle.resume();
}

}
