/*
 * Runs jobs on threads of its own, in rounds that the game can wait for. Queue only stores a job;
 * workers take it once Process has set _isProcessing. When nothing is queued or running any more,
 * the flag falls and the round number rises, which is what EndOf waits for. _mutex guards the
 * queue, the running list, the flag and the number, but is free while a job runs.
 */
#include "framework/utility/task_queue.h"

#include <algorithm>

#include "engine/async/scheduler.h"
#include "engine/core/log.h"

namespace JXLite {

TaskQueue::TaskQueue(int maxParallelizationCount, int maxQueueLength)
	: _maxQueueLength(static_cast<size_t>(std::max(0, maxQueueLength))) {
	for (int i = 0; i < maxParallelizationCount; ++i)
		_workers.emplace_back([this](const std::stop_token &isClosing) { Work(isClosing); });
}

TaskQueue::~TaskQueue() {
	Cancel();
	// Waits for the threads while the members they use still exist; a job that ignores its stop
	// token holds this up.
	_workers.clear();
}

std::optional<std::stop_source> TaskQueue::Queue(Job job) {
	const std::lock_guard lock(_mutex);
	if (_processingQueue.size() >= _maxQueueLength)
		return std::nullopt;
	_processingQueue.push_back({std::move(job), {}});
	_wake.notify_one();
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
	// Read before the round can end: with nothing queued, round 4 becomes 5 below and EndOf(4) is
	// done at its first test.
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
	const std::lock_guard lock(_mutex);
	for (Entry &entry : _processingQueue)
		entry.source.request_stop();
	_processingQueue.clear();
	for (std::stop_source &running : _runningTasks)
		running.request_stop();
	// With no job running, no worker would end the round; otherwise the last one does.
	EndRoundIfDrained();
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
	while (_wake.wait(lock, isClosing, [this] { return _isProcessing && !_processingQueue.empty(); })) {
		Entry entry = std::move(_processingQueue.front());
		_processingQueue.pop_front();
		// Listed under the same lock that emptied its place in the queue, so the round can't look
		// drained in between.
		_runningTasks.push_back(entry.source);
		lock.unlock();
		Run(std::move(entry.job), entry.source);
		lock.lock();
		std::erase(_runningTasks, entry.source);
		EndRoundIfDrained();
	}
}

void TaskQueue::Run(Job job, const std::stop_source &source) {
	if (source.stop_requested())
		return;
	try {
		job(source.get_token());
	} catch (const std::exception &error) {
		engine::LogError("A job beside the game failed: {}", error.what());
	}
}

}
