#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <optional>
#include <stop_token>
#include <thread>
#include <vector>

#include "engine/async/task.h"
#include "engine/core/living.h"

namespace JXLite {

// Work that is too long for a frame, done beside the game by a few threads. Jobs wait until somebody asks for them to
// be processed. They must touch nothing that the game works on, and look at their token now and then.
//
//	TaskQueue queue(2, 100);
//	queue.Queue([bytes](std::stop_token) { Compress(bytes); });
//	co_await queue.Process();
class TaskQueue : public engine::Living {
public:
	using Job = std::function<void(std::stop_token)>;

	TaskQueue(int maxParallelizationCount, int maxQueueLength);
	~TaskQueue() override; // cancels everything and waits for the jobs that run

	// Gives the means to cancel this job alone, or nothing when too many wait already.
	std::optional<std::stop_source> Queue(Job job);
	int GetQueueCount() const;
	int GetRunningCount() const;

	// Starts the jobs, also those that come meanwhile. Done when none waits and none runs.
	engine::Task<> Process();

	// Jobs that wait never start; those that run are asked to end, at once or after so many seconds.
	void Cancel();
	void Cancel(double delaySeconds);

private:
	struct Entry {
		Job job;
		std::stop_source source;
	};

	void Work(const std::stop_token &isClosing);
	static void Run(Job job, const std::stop_source &source);
	std::vector<std::stop_source> Withdraw(); // those that wait leave; the sources are of all jobs
	void EndRoundIfDrained();
	int Round() const;
	engine::Task<> EndOf(int round);

	const size_t _maxQueueLength;
	mutable std::mutex _mutex; // guards all that follows
	std::condition_variable_any _wake;
	std::deque<Entry> _processingQueue;
	std::vector<std::stop_source> _runningTasks;
	bool _isProcessing = false;
	int _round = 0; // grows whenever the queue has drained
	std::vector<std::jthread> _workers;
};

}
