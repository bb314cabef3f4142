/*
 * Runs jobs on worker threads, oldest first, in rounds. Queue only stores a job; workers sleep
 * until Process opens a round. When no job waits or runs, the round number grows, and the task
 * that Process gave out ends by seeing that. One mutex guards the shared state, while jobs and
 * stop requests run outside it.
 */
#include "spare/task_queue.h"

#include <algorithm>

#include "engine/async/scheduler.h"
#include "engine/core/log.h"

namespace JXLite {
namespace {

// Never under the queue's lock: what a job does when it is asked to end runs in here, and may use the queue.
void Stop(std::vector<std::stop_source> sources) {
	for (std::stop_source &source : sources)
		source.request_stop();
}

engine::Task<> StopLater(std::vector<std::stop_source> sources, double seconds) {
	co_await engine::Milliseconds(seconds * 1000, engine::TimeKind::Unscaled);
	Stop(std::move(sources));
}

}

TaskQueue::TaskQueue(int maxParallelizationCount, int maxQueueLength)
	: _maxQueueLength(static_cast<size_t>(std::max(0, maxQueueLength))) {
	for (int i = 0; i < maxParallelizationCount; ++i)
		_workers.emplace_back([this](const std::stop_token &isClosing) { Work(isClosing); });
}

TaskQueue::~TaskQueue() {
	// Asked to end first, because clearing the workers joins their threads and would otherwise sit
	// through whole jobs.
	Cancel();
	_workers.clear();
}

std::optional<std::stop_source> TaskQueue::Queue(Job job) {
	const std::lock_guard lock(_mutex);
	if (_processingQueue.size() >= _maxQueueLength)
		return std::nullopt;
	_processingQueue.push_back({std::move(job), {}});
	_wake.notify_one();
	// Copies of a stop source share one state, so the caller's copy cancels the job wherever it is
	// by then.
	return _processingQueue.back().source;
}

int TaskQueue::GetQueueCount() const {
	const std::lock_guard lock(_mutex);
	return static_cast<int>(_processingQueue.size());
}

int TaskQueue::GetRunningCount() const {
	const std::lock_guard lock(_mutex);
	return static_cast<int>(_runningTasks.size());
}

int TaskQueue::Round() const {
	const std::lock_guard lock(_mutex);
	return _round;
}

engine::Task<> TaskQueue::Process() {
	// Noted before the check below: with nothing queued, round 4 turns to 5 there, and the task
	// waiting for the end of 4 is done at once.
	const int round = Round();
	{
		const std::lock_guard lock(_mutex);
		_isProcessing = true;
		EndRoundIfDrained();
	}
	_wake.notify_all();
	return EndOf(round).BoundTo(*this);
}

engine::Task<> TaskQueue::EndOf(int round) {
	co_await engine::Until([this, round] { return Round() != round; });
}

void TaskQueue::Cancel() {
	Stop(Withdraw());
}

void TaskQueue::Cancel(double delaySeconds) {
	StopLater(Withdraw(), delaySeconds).BoundTo(*this);
}

std::vector<std::stop_source> TaskQueue::Withdraw() {
	const std::lock_guard lock(_mutex);
	std::vector<std::stop_source> sources;
	for (const Entry &entry : _processingQueue)
		sources.push_back(entry.source);
	sources.insert(sources.end(), _runningTasks.begin(), _runningTasks.end());
	_processingQueue.clear();
	EndRoundIfDrained();
	return sources;
}

void TaskQueue::EndRoundIfDrained() {
	if (!_isProcessing || !_processingQueue.empty() || !_runningTasks.empty())
		return;
	_isProcessing = false;
	++_round;
}

// One of the threads, for as long as the queue lives.
void TaskQueue::Work(const std::stop_token &isClosing) {
	std::unique_lock lock(_mutex);
	// Once closing is asked for, the wait returns what the condition says, so a worker leaves when
	// no job is ready.
	while (_wake.wait(lock, isClosing, [this] { return _isProcessing && !_processingQueue.empty(); })) {
		Entry entry = std::move(_processingQueue.front());
		_processingQueue.pop_front();
		// Listed as running under the same lock that took it from the queue, or the round could
		// look drained in between.
		_runningTasks.push_back(entry.source);
		lock.unlock();
		Run(std::move(entry.job), entry.source);
		lock.lock();
		std::erase(_runningTasks, entry.source);
		EndRoundIfDrained();
	}
}

void TaskQueue::Run(Job job, const std::stop_source &source) {
	// A job cancelled alone keeps its place in the queue and is dropped here.
	if (source.stop_requested())
		return;
	// An exception that left the thread's function would end the program.
	try {
		job(source.get_token());
	} catch (const std::exception &error) {
		engine::LogError("A job beside the game failed: {}", error.what());
	}
}

}
