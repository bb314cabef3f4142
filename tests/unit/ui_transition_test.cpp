/*
 * Plays transitions, which move and fade an element along keys of time and value, and checks its
 * place, the end and the completion handler. The waits pick moments on the tracks where the value
 * is easy to tell. The tests cover delay, pause, repeats and stopping, a completion that plays the
 * transition again or destroys its window, and coroutines that wait for the end.
 */
#include "engine/ui/transition.h"

#include "engine/async/task.h"
#include "tests/support/ui_test.h"

using namespace engine::ui;

namespace {

// In a track, 0:200 0.3:0 means 200 at the start and 0 after 0.3 seconds. "Open" has no tracks and
// gets its length from its seconds.
constexpr const char *Film = "group box size=100\n"
							 "transition open\n\tbox y 0:200 0.3:0 linear\n\tbox alpha 0:0 0.1:1\n"
							 "transition Open seconds=2\n"
							 "transition shake\n\tbox turn 0:0 0.1:10 0.2:0\n";

class UiTransitionTest : public UiTest {
protected:
	// Has to stay first, since the members below are looked up in it.
	Component &main = Show(Film);
	Element &box = main.Child("box");
	Transition &open = main.GetTransition("open"), &shake = main.GetTransition("shake");
	int done = 0;
};

}

TEST_F(UiTransitionTest, TakesItsTimeWithoutADisplay) {
	EXPECT_FLOAT_EQ(open.Duration(), 0.3f);
	EXPECT_EQ(main.GetTransition("Open").Duration(), 2) << "another one: names are case-sensitive";
	engine.clock.timeScale = 0;
	open.Play([&] { ++done; });
	EXPECT_EQ(box.RootArea().y, 200) << "from the first moment";
	Wait(0.15f);
	EXPECT_NEAR(box.RootArea().y, 100, 1);
	EXPECT_EQ(box.Y(), 0) << "where the layout puts it is another matter";
	Wait(0.1f);
	EXPECT_TRUE(open.IsPlaying());
	Wait(0.1f);
	EXPECT_FALSE(open.IsPlaying());
	EXPECT_EQ(box.RootArea().y, 0);
	EXPECT_EQ(done, 1);
}

TEST_F(UiTransitionTest, WaitsPausesAndRepeats) {
	// Two rounds of 0.3 seconds after a delay of 0.5. The box already stands at the first key when
	// the delay ends. Later, 0.15 + 0.3 seconds fall into the second round, and 0.2 more pass the
	// total of 0.6, with one completion for both rounds.
	open.Play([&] { ++done; }, 2, 0.5f);
	Wait(0.5f);
	EXPECT_NEAR(box.RootArea().y, 200, 1);
	Wait(0.15f);
	open.SetPaused(true);
	Wait(5);
	EXPECT_NEAR(box.RootArea().y, 100, 15);
	open.SetPaused(false);
	Wait(0.3f);
	EXPECT_TRUE(open.IsPlaying());
	Wait(0.2f);
	EXPECT_EQ(done, 1);

	shake.Play([&] { ++done; }, Transition::ForEver);
	// A hundred rounds of 0.2 seconds and half of one, where the turn is near its peak of 10.
	Wait(20.1f);
	EXPECT_TRUE(shake.IsPlaying());
	EXPECT_GT(box.motion.rotation, 5);
	shake.Stop();
	EXPECT_EQ(box.motion.rotation, 0);
	EXPECT_EQ(done, 1) << "stopping is no completion, unless it is asked for";
	shake.Play([&] { ++done; });
	shake.Stop(true, true);
	EXPECT_EQ(done, 2);
}

TEST_F(UiTransitionTest, CompletionMayPlayItAgainOrEndTheWindow) {
	open.Play([&] { open.Play([&] { main.Destroy(); }); });
	Wait(0.35f);
	EXPECT_TRUE(open.IsPlaying());
	Wait(0.35f);
	EXPECT_EQ(engine.ui.Top().FindChild("box"), nullptr);
}

TEST_F(UiTransitionTest, FlowsGoOnWhenItEnds) {
	std::vector<std::string> steps;
	const auto flow = [](std::vector<std::string> &said, Component &window) -> engine::Task<> {
		co_await window.GetTransition("open").Show();
		said.push_back("open");
		co_await window.GetTransition("shake").Show();
		said.push_back("shaken");
	};
	const engine::Task<> running = flow(steps, main);
	Wait(0.35f);
	EXPECT_EQ(steps, std::vector<std::string>{"open"});
	// Wakes the waiting flow at once, with no frame in between.
	shake.Stop();
	EXPECT_EQ(steps.size(), 2u) << "also when it is stopped";
}
