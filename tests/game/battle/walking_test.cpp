// What no hero of the campaign does.
#include "battle/entities/components/invincible_frame_component.h"
#include "battle/entities/components/state_component.h"
#include "battle/entities/hero/hero_animator_component.h"
#include "battle/entities/hero/hero_move_component.h"
#include "battle/spare/find_path_component.h"
#include "engine/world/figure.h"
#include "tests/game/battle/ball_test.h"

using namespace DOvid;

namespace {

using Walking = BallTest;

// The callback comes once for each walk, however it ends. The first walk arrives; the second is
// switched off at its start and still reports, with the hero near where he stood.
TEST_F(Walking, AWalkCallsBackOnArrivalOrWhenItIsSwitchedOff) {
	BeginEmpty();
	HeroMoveComponent legs(Hero());
	int ends = 0;
	legs.MoveToPoint({2, -9}, [&] { ++ends; });
	ASSERT_TRUE(PlayUntil([&] { return ends == 1; }));
	EXPECT_LE(glm::distance(Hero().Position(), {2, -9}), MoveComponent::ArriveDistance);

	legs.MoveToPoint({2, 9}, [&] { ++ends; });
	legs.SetMoveActive(false);
	player.Frame();
	EXPECT_EQ(ends, 2);
	EXPECT_LT(Hero().Position().y, -8);

	// 7 merely separates the two cases: a path to 5 must succeed and one to 9 must fail.
	for (const float x : {5.f, 9.f}) // inside the walls, and beyond
		FindPathComponent(Hero()).FindPath({x, 0}, [x](const auto &path) { EXPECT_EQ(path.error, x > 7); });
}

TEST_F(Walking, HisFigureWalksAlongRestsOnArrivalAndWheneverHeIsIdleAgain) {
	BeginEmpty();
	const engine::Figure &figure = *Hero().EntityObj->GetBelow<engine::Figure>(true);
	HeroMoveComponent legs(Hero());
	bool isThere = false;
	legs.MoveToPoint({-2, -9}, [&] { isThere = true; });
	player.Frame();
	EXPECT_EQ(figure.Current(), "walk");
	// The goal lies to the left, so the figure is mirrored by a negative scale.
	EXPECT_LT(Hero().EntityObj->LocalScale().x, 0);
	ASSERT_TRUE(PlayUntil([&] { return isThere; }));
	EXPECT_EQ(figure.Current(), "idle");

	// The pose takes the figure out of its idle animation, so the last check shows that the idle
	// state brings it back.
	Hero().GetAnimator().SetPose();
	Hero().GetStateComponent()->SetState(StateType::Idle);
	EXPECT_EQ(figure.Current(), "idle");
}

TEST_F(Walking, AHeroStopsInsideHisRangeAndSearchesAgainWhenHisEnemyFalls) {
	using enum HeroMoveComponent::TraceState;
	BeginEmpty();
	HeroEntity &near = *Battle().Entities().CreateHero(Hero().GetHeroData(), ECamp::Opponent, {3, -8});
	Battle().Entities().CreateHero(Hero().GetHeroData(), ECamp::Opponent, {0, 8});
	// A scratch of 1 makes the near enemy the one with the lowest health, and so the target.
	near.TakeHurt(&Hero(), 1);
	EXPECT_EQ(Hero().GetLowestHpAttackTarget(), &near);
	HeroMoveComponent legs(Hero());
	legs.OnTurnStart();
	for (int frame = 0; frame < 200; ++frame)
		legs.OnUpdate();
	EXPECT_EQ(legs.State(), InAttackRange);
	// He must end between 0.33 and 0.87 away: he stops short of his enemy and doesn't run into
	// him.
	EXPECT_NEAR(glm::distance(Hero().Position(), near.Position()), 0.6, 0.27);

	near.TakeHurt(&Hero(), 99999);
	legs.OnUpdate();
	// The other enemy is still alive, but this update only drops the fallen one and goes back to
	// searching.
	EXPECT_EQ(legs.State(), FindingTarget);
	legs.OnTurnEnd();
	EXPECT_EQ(legs.State(), None);
}

TEST_F(BallTest, InvincibilityEndsAlsoWhenItWasRenewed) {
	BeginEmpty();
	InvincibleFrameComponent timer(Hero());
	timer.SetInvincibleeForTime(1000);
	// The later time replaces the longer one. 30 ms last through one fixed step and end with the
	// second; the 1000 would have gone on.
	timer.SetInvincibleeForTime(30);
	timer.OnFixedUpdate();
	EXPECT_TRUE(Hero().IsUnbeatable());
	timer.OnFixedUpdate();
	EXPECT_FALSE(Hero().IsUnbeatable());
}

}
