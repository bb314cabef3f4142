/*
 * Puts jobs on real threads behind a door, isOpen, and watches how a TaskQueue admits, cancels and
 * finishes them. The test's own thread plays the game loop: FramesUntil moves the clock and
 * resumes the scheduler until a condition holds. The atomics are shared by both sides and tell how
 * many jobs run, ran at once and ended.
 */
#include "spare/task_queue.h"

#include <atomic>
#include <chrono>

#include <gtest/gtest.h>

#include "engine/async/scheduler.h"

using namespace JXLite;

namespace {

class TaskQueueTest : public testing::Test {
protected:
	// Gives up after 2000 rounds of at least a millisecond each. The sleep gives the job threads
	// real time to get on. A failed ASSERT leaves this helper, not the test that called it.
	template <class Condition> void FramesUntil(Condition isOver) {
		for (int i = 0; i < 2000 && !isOver(); ++i) {
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
			clock.BeginFrame(0.001);
			scheduler.ResumeDue();
		}
		ASSERT_TRUE(isOver());
	}

	engine::Clock clock;
	engine::Scheduler scheduler{clock};
	std::atomic<int> running = 0, most = 0, done = 0;
	std::atomic<bool> isOpen = true;

	// Runs until the door is open or it is cancelled.
	TaskQueue::Job job = [this](const std::stop_token &token) {
		most = std::max(most.load(), ++running);
		while (!isOpen && !token.stop_requested())
			std::this_thread::yield();
		--running;
		++done;
	};
};

}

TEST_F(TaskQueueTest, RefusesWhatItHasNoRoomForUntilJobsHaveBegun) {
	TaskQueue queue(1, 2);
	isOpen = false;
	EXPECT_TRUE(queue.Queue(job));
	EXPECT_TRUE(queue.Queue(job));
	EXPECT_FALSE(queue.Queue(job));
	const engine::Task<> end = queue.Process();
	FramesUntil([&] { return queue.GetRunningCount() == 1; });
	// Capacity counts waiting jobs: the one that began has made room for another.
	EXPECT_TRUE(queue.Queue(job));
	EXPECT_FALSE(end.IsDone());
	isOpen = true;
	FramesUntil([&] { return end.IsDone(); });
	EXPECT_EQ(done, 3);
	EXPECT_EQ(most, 1);

	queue.Queue(job); // waits for the next time
	EXPECT_EQ(queue.GetQueueCount(), 1);
	const engine::Task<> next = queue.Process();
	FramesUntil([&] { return next.IsDone(); });
	EXPECT_EQ(done, 4);
	EXPECT_TRUE(queue.Process().IsDone()) << "there is nothing to wait for";
}

TEST_F(TaskQueueTest, CancelledJobsNeverBeginOrAreAskedToEnd) {
	TaskQueue queue(1, 10);
	isOpen = false;
	for (int i = 0; i < 3; ++i)
		queue.Queue(job);
	const engine::Task<> end = queue.Process();
	FramesUntil([&] { return running == 1; });
	queue.Cancel();
	FramesUntil([&] { return end.IsDone(); });
	// The running job left through its token; the two behind it never began.
	EXPECT_EQ(done, 1);
}

TEST_F(TaskQueueTest, ALateCancelEmptiesTheQueueAtOnceAndWhoHearsOfItMayUseTheQueue) {
	TaskQueue queue(1, 10);
	isOpen = false;
	const std::stop_source first = *queue.Queue(job);
	queue.Queue(job);
	const engine::Task<> end = queue.Process();
	FramesUntil([&] { return running == 1; });
	int waiting = -1;
	// Runs on whichever thread requests the stop and calls back into the queue, which would hang
	// if the queue held its lock meanwhile. A result of -1 would mean it was never called.
	const std::stop_callback hear(first.get_token(), [&] { waiting = queue.GetQueueCount(); });
	queue.Cancel(0.05);
	EXPECT_EQ(queue.GetQueueCount(), 0);
	EXPECT_FALSE(first.stop_requested());
	FramesUntil([&] { return end.IsDone(); });
	EXPECT_EQ(waiting, 0);
	EXPECT_EQ(done, 1);
}

TEST_F(TaskQueueTest, AFailingJobOrAnEarlyEndHoldsNothingUp) {
	engine::Task<> end;
	{
		TaskQueue queue(2, 10);
		queue.Queue([](const std::stop_token &) { throw std::runtime_error("the lamp is out"); });
		queue.Queue(job);
		end = queue.Process();
		FramesUntil([&] { return end.IsDone(); });
		EXPECT_EQ(done, 1);
		isOpen = false;
		queue.Queue(job);
		end = queue.Process();
		FramesUntil([&] { return running == 1; });
	}
	// The queue is gone and the door still shut, so the job could leave only by its token.
	FramesUntil([&] { return end.IsDone(); });
}
