#include "tests/game/battle/ball_test.h"

#include "battle/balls/ray_line.h"
#include "battle/balls/ray_line_component.h"
#include "battle/skills/skill_component.h"
#include "battle/windows/x_entity_detail_window.h"
#include "engine/world/line.h"
#include "player/tools/world_tools.h"

using namespace DOvid;
using Main::CommonTools::WorldPosToUIScreenPos;

namespace {

using Flight = BallTest;
using BallQueue = BallTest;

float DegreesOf(Vec2 direction) { // from the x axis
	return glm::degrees(std::atan2(direction.y, direction.x));
}

class Aim : public BallTest {
protected:
	Vec2 At(Vec2 way) { return WorldPosToUIScreenPos(Hero().Position() + way); } // from the hero
	float AngleAfter(int frames) {
		while (frames-- > 0)
			player.Frame();
		return DegreesOf(Hero().GetRayLineComponent().GetRayDir());
	}
};

TEST(PriorityQueue, GivesTheLowestFirstAndEqualsInTheOrderOfComing) {
	PriorityQueue<char> queue;
	for (const auto &[item, priority] : {std::pair{'a', 2}, {'b', 1}, {'c', 2}, {'d', 1}, {'c', 2}})
		queue.Enqueue(item, priority);
	EXPECT_TRUE(queue.Remove('c'));
	EXPECT_FALSE(queue.Remove('x'));
	EXPECT_EQ(queue.Dequeue(), 'b');
	queue.Enqueue('b', 1);
	EXPECT_EQ(std::string(queue.begin(), queue.end()), "dbac");
}

TEST_F(Flight, ABallReboundsFromAMonsterHurtsItAndQueuesAgain) {
	BeginEmpty();
	MonsterEntity &monster = Spawn(3, 6);
	BaseBallEntity &ball = Throw({0, 1});
	ASSERT_TRUE(PlayUntil([&] { return ball.Status == EBallStatus::Recycling; }));
	EXPECT_EQ(ball.GetSpaceMoveState(), EBallSpaceMoveState::AfterHitBottomWall);
	ASSERT_TRUE(PlayUntilHome(ball));
	EXPECT_EQ(Wounds(monster), Hero().GetAttValue(AttrType::BasicAtk));
	EXPECT_EQ(ball.EquipItem()->Damage, Wounds(monster));
	EXPECT_EQ(Balls().size(), 4);
	EXPECT_EQ(Balls().back(), &ball);
}

TEST_F(Flight, AFlatFlightIsTippedAndABallOutsideIsTakenBackOnce) {
	BeginEmpty();
	BaseBallEntity &ball = Throw({std::cos(glm::radians(3.f)), std::sin(glm::radians(3.f))}, {6, 0});
	Steps(6);
	EXPECT_NEAR(DegreesOf(ball.Direction()), -163, 0.01);

	ball.Shoot({0, 1}, {20, 0});
	Steps(2);
	EXPECT_EQ(ball.Status, EBallStatus::Waiting);
	Queue().RecycleBall(ball);
	EXPECT_EQ(Balls().size(), 4);
}

TEST_F(Flight, EachKindMeetsAColumnOfMonstersInItsOwnWay) {
	const std::string ball = " Type=0 Prefab=ball-spark;trail-spark SkillEffect=100101 ";
	AddRows("BattleItems", {"ID=1" + ball + "BallCharacter=2", "ID=2" + ball + "BallCharacter=3",
							"ID=3" + ball + "BallCharacter=1 ExtraAttribute=40;1;1|108;1;1"});
	BeginEmpty();
	const int hit = Hero().GetAttValue(AttrType::BasicAtk);
	const struct {
		int id, lowerHits, upperHits;
		float speed = 18;
		double seconds = 3;
	} kinds[] = {{1, 2, 2}, {2, 1, 0}, {3, 1, 2, 18, 1.8}, {1, 1, 1, 3, 6}}; // the last two are stopped under way
	for (const auto &kind : kinds) {
		SCOPED_TRACE(kind.id);
		journeys::StopWaves(player);
		const MonsterEntity &lower = Spawn(3, 6), &upper = Spawn(3, 7);
		Set(AttrType::BallSpeed, kind.speed);
		BaseBallEntity &thrown = *Battle().Entities().CreateBallEntity(kind.id, Hero());
		Queue().ShotConsumableBall(thrown, {0, 1}, Hero().Position());
		Queue().RemoveMiniBall(4);
		player.Wait(kind.seconds);
		EXPECT_EQ(Wounds(lower), kind.lowerHits * hit);
		EXPECT_EQ(Wounds(upper), kind.upperHits * hit);
		Queue().RecycleBall(thrown);
		EXPECT_TRUE(Balls().empty());
	}
}

TEST_F(Flight, NoBallSlipsThroughAMonsterThatComesTowardsIt) {
	BeginEmpty();
	engine::Node &monster = *Spawn(3, 6).EntityObj;
	BaseBallEntity &ball = Throw({0, 1});
	for (int shot = 0; shot < 100; ++shot) {
		monster.SetWorldPosition({0, 4 + 0.004f * static_cast<float>(shot)});
		ball.Shoot({0, 1}, {0, 0});
		for (int step = 0; step < 12; ++step) {
			Steps(1);
			monster.SetWorldPosition(monster.WorldPosition() - Vec2{0, 0.03f});
		}
		ASSERT_LT(ball.Direction().y, 0) << shot;
	}
}

TEST_F(Flight, ThePictureMovesEvenlyThoughStepsAndFramesDoNot) {
	BeginEmpty();
	BaseBallEntity &ball = Throw({0, 1});
	const engine::Node &picture = *ball.EntityObj->FindBelow("image");
	player.Wait(0.1);
	for (int frame = 0; frame < 30; ++frame) {
		const float before = picture.WorldPosition().y;
		player.Frame();
		ASSERT_NEAR(picture.WorldPosition().y - before, ball.Speed * player.Engine().clock.Delta(), 0.001) << frame;
	}
}

TEST_F(BallQueue, TheKeeperThrowsByTheClockOnEveryDisplay) {
	BeginEmpty();
	Set(AttrType::BallSpeed, 0.1f); // none comes home
	for (const double frame : {1.0 / 144, 1.0 / 60, 1.0 / 30, 1.0 / 20}) {
		Queue().ReleaseAllBall();
		Queue().OnMiniBallNumbChange(0, 60);
		Set(AttrType::ShootSpeed, 430); // whole frames on none of them
		player.frameSeconds = frame;
		player.Wait(15);
		EXPECT_NEAR(std::ranges::count_if(Balls(), &Entity::IsActive), 15 / 0.43, 1) << frame;
	}
}

TEST_F(BallQueue, ABallThatCoolsDownIsPassedOver) {
	AddRows("BattleItems", {"ID=1 Type=1 Prefab=ball-fire; BallRecycle=1 BallBornCD=4000 SkillEffect=100101"});
	BeginEmpty();
	Pick(1);
	BaseBallEntity &slow = Throw({0, -1});
	EXPECT_EQ(slow.ID, 1);
	ASSERT_TRUE(PlayUntilHome(slow));
	EXPECT_EQ(Throw({0, 1}).ID, Spark);
}

TEST_F(BallQueue, SparksGoWhenTheyAreHomeAndHurtAgainWhenTheyComeBack) {
	BeginEmpty();
	const size_t skills = Hero().GetSkillComponent().PassiveSkills().size();
	BaseBallEntity &flying = Throw({0, -1});
	Queue().OnMiniBallNumbChange(4, 2);
	EXPECT_EQ(Balls().size(), 3);
	ASSERT_TRUE(PlayUntilHome(flying));
	EXPECT_EQ(Balls().size(), 2);

	const size_t made = Battle().Entities().MadeCount();
	Queue().OnMiniBallNumbChange(2, 4);
	EXPECT_EQ(Battle().Entities().MadeCount(), made);
	EXPECT_EQ(Hero().GetSkillComponent().PassiveSkills().size(), skills);
	const MonsterEntity &monster = Spawn(3, 5);
	for (int spark = 0; spark < 4; ++spark)
		ASSERT_TRUE(PlayUntilHome(Throw({0, 1})));
	EXPECT_EQ(Wounds(monster), 4 * Hero().GetAttValue(AttrType::BasicAtk));
}

TEST_F(Aim, ADragTurnsTheLineWithinItsLimits) {
	BeginEmpty();
	player.Press(At({-4, 4}));
	EXPECT_NEAR(AngleAfter(1), 135, 0.1);
	player.Wait(0.2);
	player.Move(At({4, 4}));
	EXPECT_NEAR(AngleAfter(1), 45, 0.1);
	player.Move(At({5, -0.5f}));
	const float limit = DegreesOf(player.Engine().world.Find("RLimit")->WorldPosition() - Hero().Position());
	EXPECT_NEAR(AngleAfter(1), limit, 0.1);
	player.Release(At({5, -0.5f}));
	player.Move(At({0, 4}));
	EXPECT_NEAR(AngleAfter(1), limit, 0.1);
}

TEST_F(Aim, AQuickStrokeIsFollowedFromItsFirstFrameToItsLast) {
	BeginEmpty();
	player.Press(At({-4, 4}));
	player.Move(At({0, 4}));
	EXPECT_NEAR(AngleAfter(1), 90, 0.1);
	player.Move(At({4, 4}));
	EXPECT_NEAR(AngleAfter(1), 45, 0.1);
	player.Release(At({-4, 4}));
	player.Move(At({0, 4})); // by now it only hovers
	EXPECT_NEAR(AngleAfter(1), 135, 0.1);
	player.Press(At({0, 4})); // all in one frame
	player.Release(At({4, 4}));
	player.Move(At({0, 4}));
	EXPECT_NEAR(AngleAfter(1), 45, 0.1);
}

TEST_F(Aim, APressEndsWithThePointersEvenWhileTheKeeperIsOutOfPlay) {
	BeginEmpty();
	player.Press(At({-4, 4}));
	EXPECT_NEAR(AngleAfter(1), 135, 0.1);
	Hero().GetRayLineComponent().SetAiming(false);
	player.Release(At({-4, 4}));
	player.Frame();
	Hero().GetRayLineComponent().SetAiming(true);
	player.Move(At({4, 4}));
	EXPECT_NEAR(AngleAfter(2), 135, 0.1);
}

TEST_F(Aim, APressOnAWindowTurnsTheLineOnlyOnceItHasReachedTheField) {
	BeginEmpty();
	const Vec2 shelf = player.Engine().ui.Top().Size() - Vec2{200, 200};
	player.Press(shelf);
	EXPECT_NEAR(AngleAfter(20), 90, 0.1);
	player.Move(At({3, -0.1f})); // beside the keeper, whom no window covers
	EXPECT_NEAR(AngleAfter(20), 90, 0.1);
	player.Move(At({-4, 4}));
	EXPECT_NEAR(AngleAfter(20), 135, 0.1);
	player.Move(shelf); // by now it is a drag like any other
	EXPECT_LT(AngleAfter(20), 60);
	player.Release(shelf);
}

TEST_F(Aim, APressThatClosesAWindowTurnsTheLineOnlyOnceItIsMoved) {
	BeginEmpty();
	auto &windows = JXLite::VadoZavu::UIMgr();
	windows.ShowWindow<XEntityDetailPresenter>(JXLite::Args(static_cast<int>(EEntityDetailType::Ball), Ember, 1));
	player.Wait(0.5);
	player.Press(At({-4, 4}));
	EXPECT_NEAR(AngleAfter(20), 90, 0.1);
	ASSERT_FALSE(windows.GetWindow<XEntityDetailPresenter>());
	player.Move(At({-4, 4}) + Vec2{3, 0}); // a finger trembles
	EXPECT_NEAR(AngleAfter(20), 90, 0.1);
	player.Move(At({4, 4}));
	EXPECT_NEAR(AngleAfter(20), 45, 0.1);
	player.Release(At({4, 4}));
}

TEST_F(Aim, TheBallTurnsWhereTheLineDoesAndTheLineEndsAtAMonster) {
	BeginEmpty();
	journeys::Aim(player, 50);
	player.Frame();
	const std::vector<Vec2> &points =
		Hero().GetRayLineComponent().GetRayLine()->GetNode().GetBelow<engine::Line>()->points;
	ASSERT_EQ(points.size(), 3);
	BaseBallEntity &ball = Throw(Hero().GetRayLineComponent().GetRayDir());
	for (const Vec2 corner : {points[1], points[2]}) {
		const Vec2 direction = ball.Direction();
		for (int step = 0; step < 100 && ball.Direction() == direction; ++step)
			Steps(1);
		EXPECT_LT(glm::distance(ball.Position(), corner), 0.01);
	}

	journeys::Aim(player, 0);
	player.Frame();
	EXPECT_EQ(points.size(), 2) << "the way back would lie upon it";
	const MonsterEntity &monster = Spawn(3, 6);
	player.Frame();
	ASSERT_EQ(points.size(), 2);
	EXPECT_NEAR(points[1].y, monster.Position().y - 0.97, 0.05);
}

}
