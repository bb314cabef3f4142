/*
 * Feeds timed mouse and focus events to engine::Attention and asks whether the player has gone
 * elsewhere. Player turns steps into SDL events on a clock of its own, which nothing but the steps
 * moves forward. It remembers what it has been through, so the expectations in a test build on one
 * another and can't be reordered.
 */
#include "engine/app/attention.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

enum What { Waits, Moves, Clicks, Enters, Leaves, Gets, Loses }; // first the mouse, then the keyboard

struct Step {
	Uint32 after; // milliseconds
	What what;
};
using Steps = std::vector<Step>;

class Player {
public:
	Player &Does(const Steps &steps) {
		for (const auto &[after, what] : steps)
			Do(after, what);
		return *this;
	}
	// Asks about a moment after the last step and leaves the clock alone, so the same state can be
	// asked about at several moments.
	bool IsElsewhere(Uint32 later = 1000) const { return _attention.IsElsewhere(_now + later); }

private:
	void Do(Uint32 after, What what) {
		SDL_Event event{};
		// Each delay counts from the step before: {8, Moves} as the first step is stamped 10008.
		event.common.timestamp = _now += after;
		// A wait leaves the type at zero, so the event carries nothing but its time.
		if (what != Waits)
			event.type = what == Moves ? SDL_MOUSEMOTION : what == Clicks ? SDL_MOUSEBUTTONDOWN : SDL_WINDOWEVENT;
		if (event.type == SDL_WINDOWEVENT)
			event.window.event = what == Enters	  ? SDL_WINDOWEVENT_ENTER
								 : what == Leaves ? SDL_WINDOWEVENT_LEAVE
								 : what == Loses  ? SDL_WINDOWEVENT_FOCUS_LOST
												  : SDL_WINDOWEVENT_FOCUS_GAINED;
		_attention.Follow(event);
	}

	engine::Attention _attention;
	Uint32 _now = 10'000;
};

// As three desktops tell it, in their own order and with their own delays.
const Steps FocusComesWithMouse[] = {
	{{0, Enters}, {0, Moves}, {0, Gets}, {8, Moves}, {8, Moves}},
	{{0, Gets}, {73, Enters}, {0, Moves}, {8, Moves}, {8, Moves}},
	{{0, Moves}, {8, Moves}, {300, Gets}},
};

}

TEST(AttentionTest, WhoTakesTheKeyboardElsewhereIsGone) {
	const std::pair<const char *, Steps> returns[] = {
		{"by a click", {{3000, Enters}, {0, Moves}, {8, Moves}, {90, Clicks}, {1, Gets}, {100, Moves}, {8, Moves}}},
		{"by a click that the keyboard comes before",
		 {{3000, Enters}, {0, Moves}, {8, Moves}, {90, Gets}, {70, Clicks}}},
		{"by a key", {{3000, Gets}, {5, Enters}, {0, Moves}}},
	};
	for (const auto &[how, steps] : returns) {
		SCOPED_TRACE(how);
		Player player;
		player.Does(
			{{0, Enters}, {8, Moves}, {8, Moves}, {8, Gets}, {8, Moves}}); // the game starts below a moving mouse
		EXPECT_TRUE(player.Does({{2000, Loses}}).IsElsewhere());
		EXPECT_FALSE(player.Does(steps).IsElsewhere());
		EXPECT_FALSE(player.Does({{2000, Moves}, {0, Leaves}}).IsElsewhere()) << "the mouse alone may go";
		// The same loss is judged twice: 400 ms after it the player is still here, after the
		// default 1000 ms no longer. The limit must lie between.
		EXPECT_FALSE(player.Does({{200, Loses}}).IsElsewhere(400)) << "a notification may be clicked away";
		EXPECT_TRUE(player.IsElsewhere()) << "another window was clicked";
	}
}

TEST(AttentionTest, AThrowMayEndBeyondTheWindowWhereTheFocusFollowsTheMouse) {
	for (const Steps &comes : FocusComesWithMouse) {
		Player player;
		// The keyboard leaves 20 ms after the mouse and returns along with it. What is expected
		// below rests on this experience.
		player.Does({{0, Moves}, {0, Leaves}, {20, Loses}, {3000, Waits}}).Does(comes);
		// In the test above, a loss 200 ms after the mouse left means elsewhere a second later.
		// Here a loss after 400 ms doesn't, because focus has been seen to go with the mouse.
		EXPECT_FALSE(player.Does({{2000, Moves}, {0, Leaves}, {400, Loses}}).IsElsewhere());
		EXPECT_TRUE(player.IsElsewhere(30'000)) << "nobody plays so long without the mouse";
		EXPECT_FALSE(player.Does(comes).IsElsewhere());
		EXPECT_FALSE(player.Does({{2000, Clicks}, {2000, Loses}}).IsElsewhere()) << "a slow throw";
		EXPECT_FALSE(player.Does({{2000, Waits}}).Does(comes).IsElsewhere());
		EXPECT_TRUE(player.Does({{500, Loses}}).IsElsewhere()) << "a key took the keyboard from a mouse at rest";
		EXPECT_FALSE(player.Does(comes).Does({{3000, Leaves}}).IsElsewhere()) << "a notification, or a hidden mouse";
		EXPECT_TRUE(player.Does({{2000, Loses}}).IsElsewhere()) << "a key took the keyboard from such a mouse";
	}
}
