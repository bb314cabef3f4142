#include "engine/core/log.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Log, ListenersHearLinesOnlyWhileTheyLive) {
	std::vector<std::string> heard;
	{
		LogListener listener([&](LogLevel, std::string_view text) { heard.emplace_back(text); });
		LogInfo("{} balls", 3);
	}
	LogInfo("too late");
	EXPECT_EQ(heard, std::vector<std::string>{"3 balls"});
}
