#pragma once

#include <gtest/gtest.h>

#include "tests/journeys/runner/player.h"
#include "tests/support/temporary_folder.h"

// The base of tests that need the whole game: each runs it anew, without a display and on an empty data folder.
class GameTest : public testing::Test {
protected:
	TemporaryFolder folder;
	journeys::Player player{folder.Path()};

	GameTest() { player.skipsAnnouncement = true; }

	void SetUp() override {
		player.Start({});
		ASSERT_TRUE(player.HasManagers()) << "start-up is held up";
	}
};
