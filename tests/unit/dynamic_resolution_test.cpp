/*
 * Checks that slow frames cut the factor by 0.2 each until it stays at zero, while quick ones
 * raise it only after a long run.
 */
#include "engine/spare/dynamic_resolution.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(DynamicResolution, GivesUpDetailAtOnceAndTakesItBackWithPatience) {
	DynamicResolution rule(60);
	for (const double factor : {0.8, 0.6, 0.4, 0.2, 0.0, 0.0})
		EXPECT_NEAR(rule.Judge(20), factor, 1e-6);
	rule.Judge(8); // faster than before: counts more
	int frames = 1;
	// The bound of 1000 ends the loop even if the factor never rises.
	while (rule.Judge(8) == 0 && frames < 1000)
		++frames;
	EXPECT_EQ(frames, 117);
	EXPECT_NEAR(rule.Judge(8), 0.035, 1e-6);
	EXPECT_LT(rule.Judge(13), 0.035) << "another step like this one would be too much";
}
