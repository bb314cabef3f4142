#include <gtest/gtest.h>

#include "engine/tween/ease_manager.h"

using enum engine::Ease;

TEST(Ease, FollowsTheKnownEquations) {
	constexpr float usual = engine::EaseManager::UsualOvershoot;
	const struct {
		engine::Ease ease;
		float time, duration, overshoot, period, share;
	} cases[] = {
		{InSine, 0, 0, usual, 0, 1},
		{Linear, 1, 4, usual, 0, 0.25f},
		{OutQuad, 0.25f, 1, usual, 0, 0.4375f},
		{InOutCubic, 0.75f, 1, usual, 0, 0.9375f},
		{OutBounce, 0.5f, 1, usual, 0, 0.7656f},
		{OutBack, 0.5f, 1, usual, 0, 1.0877f},
		{InBack, 0.5f, 1, 3, 0, -0.25f},
		{InOutBack, 0.25f, 1, usual, 0, -0.09968f},
		{InElastic, 0.8f, 1, 0.5f, 0, -0.125f},
		{OutElastic, 0.2f, 2, usual, 0, 1.8461f},
		{OutElastic, 0.3f, 2, 2, 1, 1.6917f},
		{InOutElastic, 0.4f, 1, usual, 0, -0.0586f},
		{InOutElastic, 0.6f, 1, usual, 0, 1.1763f},
	};
	for (const auto &[ease, time, duration, overshoot, period, share] : cases)
		EXPECT_NEAR(engine::EaseManager::Evaluate(ease, time, duration, overshoot, period), share, 2e-4)
			<< static_cast<int>(ease) << " at " << time;
}
