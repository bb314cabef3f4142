/*
 * Compares EaseManager::Evaluate with known values of the easing curves, where share is how much
 * of the way is done; it may leave the range from 0 to 1.
 */
#include <gtest/gtest.h>

#include "engine/tween/ease_manager.h"

using enum engine::EaseType;

TEST(Ease, FollowsTheKnownEquations) {
	constexpr float usual = engine::EaseManager::UsualOvershoot;
	const struct {
		engine::EaseType ease;
		float time, duration, overshoot, period, share;
	} cases[] = {
		{SineIn, 0, 0, usual, 0, 1},
		{Linear, 1, 4, usual, 0, 0.25f},
		{QuadOut, 0.25f, 1, usual, 0, 0.4375f},
		{CubicInOut, 0.75f, 1, usual, 0, 0.9375f},
		{BounceOut, 0.5f, 1, usual, 0, 0.7656f},
		{BackOut, 0.5f, 1, usual, 0, 1.0877f},
		{BackIn, 0.5f, 1, 3, 0, -0.25f},
		{BackInOut, 0.25f, 1, usual, 0, -0.09968f},
		{ElasticIn, 0.8f, 1, 0.5f, 0, -0.125f},
		{ElasticOut, 0.2f, 2, usual, 0, 1.8461f},
		{ElasticOut, 0.3f, 2, 2, 1, 1.6917f},
		{ElasticInOut, 0.4f, 1, usual, 0, -0.0586f},
		{ElasticInOut, 0.6f, 1, usual, 0, 1.1763f},
	};
	// By hand, QuadOut at a quarter is 1 - 0.75 * 0.75 = 0.4375. A duration of 0 counts as
	// finished, hence the share 1 for SineIn.
	for (const auto &[ease, time, duration, overshoot, period, share] : cases)
		EXPECT_NEAR(engine::EaseManager::Evaluate(ease, time, duration, overshoot, period), share, 2e-4)
			<< static_cast<int>(ease) << " at " << time;
}
