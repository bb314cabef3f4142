/*
 * Checks how coroutine tasks start, wait, end and are cancelled, with frames stepped by hand
 * instead of by real time. Small flows append a letter or number to a shared string at each stage,
 * so its text shows what ran and in which order.
 */
#include "engine/async/scheduler.h"
#include "engine/core/log.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class TaskTest : public testing::Test {
protected:
	void Frames(int count, double seconds = 0.05) {
		for (int i = 0; i < count; ++i) {
			// The clock has to move first, since the scheduler resumes what is due by that clock.
			clock.BeginFrame(seconds);
			scheduler.ResumeDue();
		}
	}

	Clock clock;
	Scheduler scheduler{clock};
	std::string seen;
};

Task<int> Answer(int value) {
	co_await NextFrame();
	co_return value;
}

Task<> Steps(std::string &seen) {
	seen += 'a';
	const int first = co_await Answer(1);
	seen += std::to_string(first);
	co_await Milliseconds(100);
	seen += 'b';
}

Task<> Failing() {
	co_await NextFrame();
	throw std::runtime_error("the lamp is out");
}

Task<> Waiting(std::string &seen, Completion<int> completion) {
	try {
		const int value = co_await completion;
		seen += std::to_string(value);
	} catch (const Cancelled &) {
		seen += 'x';
		// Thrown on so that the task itself ends as cancelled and not as finished.
		throw;
	}
}

}

TEST_F(TaskTest, RunsAtOnceUpToItsFirstWait) {
	Task<> task = Steps(seen);
	EXPECT_EQ(seen, "a");
	Frames(1);
	EXPECT_EQ(seen, "a1");
	// 100 ms are two frames of 0.05 s.
	Frames(2);
	EXPECT_EQ(seen, "a1b");
	EXPECT_TRUE(task.IsDone());
}

TEST_F(TaskTest, ScaledWaitsStandStillWhileTimeDoes) {
	Steps(seen);
	clock.timeScale = 0;
	// The wait for the next frame ends even at scale 0, hence the "1"; only the wait in
	// milliseconds stands still.
	Frames(20);
	EXPECT_EQ(seen, "a1");
	clock.timeScale = 1;
	Frames(2);
	EXPECT_EQ(seen, "a1b");
}

TEST_F(TaskTest, ACompletionWakesItsWaiterAtOnceAndOnlyOnce) {
	Completion<int> completion;
	Waiting(seen, completion);
	completion.Complete(5);
	completion.Complete(6);
	EXPECT_EQ(seen, "5");
	Waiting(seen, completion);
	// A completion keeps its first value, so a late waiter gets 5 without any frame.
	EXPECT_EQ(seen, "55");
	EXPECT_EQ(scheduler.WaitingCount(), 0);
}

TEST_F(TaskTest, CancellingEndsTheFlowWithoutAnError) {
	int errors = 0;
	LogListener listener([&](LogLevel level, std::string_view) { errors += level == LogLevel::Error; });
	const CancelToken token = CancelToken::Make();
	Waiting(seen, {}).With(token);
	Frames(3);
	EXPECT_EQ(seen, "");
	token.Cancel();
	Frames(1);
	EXPECT_EQ(seen, "x");
	{
		struct Owner : Living {
		} owner;
		Waiting(seen, {}).BoundTo(owner);
	}
	Frames(1);
	EXPECT_EQ(seen, "xx");
	Waiting(seen, {});
	scheduler.CancelAll();
	EXPECT_EQ(seen, "xxx");
	EXPECT_EQ(errors, 0);
}

TEST_F(TaskTest, AnErrorThatNobodyAwaitsReachesTheLog) {
	std::string error;
	LogListener listener([&](LogLevel, std::string_view text) { error = text; });
	Failing();
	Frames(1);
	EXPECT_NE(error.find("the lamp is out"), std::string::npos);
}

TEST_F(TaskTest, AGroupEndsItsFlowsAndIsThenReadyForNewOnes) {
	CancelGroup skills, monster;
	Waiting(seen, {}).With(skills.Token());
	Waiting(seen, {}).With(skills.Token()).With(monster.Token());
	skills.Cancel();
	Steps(seen).With(skills.Token());
	Frames(3);
	// Steps writes "a" at once, while the cancelled flows write their "x" in the next frame.
	// Either token is enough to end the second one.
	EXPECT_EQ(seen, "axx1b");
}
