/*
 * Simulates a display and a game loop to see whether FramePace gives a steady rhythm. Stays plays
 * 3600 frames: each is worked on, shown, and followed by a wait until the time that NextBegin
 * answers. The tests then judge how long the frames stayed on screen.
 */
#include "engine/app/frame_pace.h"

#include <cmath>
#include <numeric>
#include <random>

#include <fmt/format.h>
#include <gtest/gtest.h>

using engine::FramePace;

namespace {

// Shows a minute of frames that are ready after about so many seconds, and wakes a little late. Answers how long each
// of the last 3000 stayed.
std::vector<double> Stays(double pictures, double told, double work, bool waits = true) {
	std::mt19937 random(1);
	std::uniform_real_distribution<> jitter(-0.001, 0.001), lateness(0.00005, 0.0003);
	FramePace pace;
	std::vector<double> stays;
	double now = 0.001, last = 0;
	for (int i = 0; i < 3600; ++i) {
		const double ready = now + work + jitter(random);
		// A waiting display shows a frame at the next picture after it is ready: at 60 Hz, ready
		// at 0.020 gives floor(1.2) + 1 = 2, so it is shown at 2 / 60.
		const double shown = waits ? (std::floor(ready * pictures) + 1) / pictures : ready;
		// The first 600 frames give the pace time to settle.
		if (i >= 600)
			stays.push_back(shown - last);
		last = shown;
		now = std::max(shown, pace.NextBegin(shown, told, 60) + lateness(random));
	}
	return stays;
}

TEST(FramePace, EachFrameStaysForTheSameWholeNumberOfPictures) {
	constexpr double mostLate = 0.0013; // beyond the time that the work takes
	const std::tuple<double, int, int> displays[] = {{60, 60, 1},	{59.94, 59, 1}, {59.94, 60, 1}, {72, 72, 1},
													 {75, 75, 1},	{90, 90, 1},	{100, 100, 1},	{119.88, 120, 2},
													 {144, 144, 2}, {165, 165, 3},	{240, 240, 4}};
	for (const auto &[pictures, told, expected] : displays)
		for (const double work : {0.003, 0.007, 0.0083, 0.011}) {
			// Work that doesn't fit can't be steady: 0.011 + 0.0013 is more than 1 / 100, so 100
			// Hz skips it.
			if (work + mostLate > expected / pictures)
				continue;
			int others = 0;
			for (const double stay : Stays(pictures, told, work))
				others += std::lround(stay * pictures) != expected;
			EXPECT_LT(others, 30) << pictures << " Hz, told as " << told << ", ready after " << work;
		}
}

TEST(FramePace, WhereNothingWaitsTheGameRunsNoFasterThanAboutItsRate) {
	for (const double told : {60, 120}) {
		const std::vector<double> stays = Stays(told, told, 0.005, false);
		// If 3000 frames take longer than 3000 / 67 seconds, fewer than 67 are shown a second,
		// which leaves a little room above the wanted 60.
		EXPECT_GT(std::reduce(stays.begin(), stays.end()), 3000 / 67.0) << told;
	}
}

}
