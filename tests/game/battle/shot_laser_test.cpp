/*
 * Fires beam shots in a running battle and checks whom they hurt, when, and how they end. The
 * fixture writes a beam template and passes the volley on to the shared shot fixture; the tests
 * then place monsters, cast skill 1 and read wounds after timed waits. Where a test loops over
 * lives, the second cast would show state left over from the first, so the expected wounds are
 * running totals.
 */
#include "tests/game/battle/shot_test.h"

using namespace DOvid;

namespace {

class LaserShotTest : public ShotTest {
protected:
	void BeginWith(Volley volley) {
		Write("Shots/beam",
			  "node beam\n\tnode Main\n\t\tsprite line-soft size=1 pivot=0,0.5\n"
			  "\tnode Origin\n\t\tsprite effect-light\n\tnode Tip\n\t\tsprite effect-light\n\tnode Body\n");
		volley.skill = "HurtType=0";
		ShotTest::BeginWith(volley);
	}

	// NoBody takes the place of the default circle collider. LongBox begins at the shot's own
	// origin and reaches 25 along x, because its offset is half its length.
	static inline const std::string NoBody = "group", LongBox = "collider box size=25,0.4 offset=12.5,0 trigger";
};

TEST_F(LaserShotTest, AHeldBeamTicksAndForksFromItsFirstTargetInEachLife) {
	BeginWith({.shot = "HoldLaser Laser=beam OtherAtkCount=1 LaserTotalTime=1.3 MainImg=line-soft,line-solid",
			   .emitter = "ShotSpeed=1000",
			   .body = NoBody});
	CombatEntity &first = Stand(3, 5), &second = Stand(5, 7), &third = Stand(0, 9);
	for (int life = 1; life <= 2; ++life) {
		Fire(Hero(), 2);
		// Three ticks of 100 in each life. OtherAtkCount=1 allows one fork, so the third monster
		// stays unhurt.
		EXPECT_EQ(Wounds(second), life * 300);
		EXPECT_EQ(Wounds(first), life * 300);
		EXPECT_EQ(Wounds(third), 0);
		EXPECT_EQ(Globals().ActiveBullets, 0);
	}
}

TEST_F(LaserShotTest, HeldBeamsTurnToTheNextTargetAndEndWithTheLast) {
	// The total time of 60 is far beyond the 5 seconds waited, so the beam must have ended for
	// want of targets.
	BeginWith({.shot = "HoldLaser Laser=beam HurtDuration=0.1 LaserTotalTime=60", .body = NoBody});
	const engine::Ref<CombatEntity> first = Stand(1, 5), second = Stand(5, 7);
	Fire(Hero(), 5);
	EXPECT_TRUE(first->IsDead() && second->IsDead());
	EXPECT_EQ(Globals().ActiveBullets, 0);
}

TEST_F(LaserShotTest, AnEffectBeamHurtsOnlyItsTargetAndThenTheNext) {
	BeginWith({.shot = "HoldLaserEffect Laser=beam LaserTotalTime=2.3", .body = NoBody});
	CombatEntity &target = Stand(3, 9);
	Fire(Hero(), 0.1);
	// Spawned directly because Stand would wait a second and use up part of the beam's 2.3.
	CombatEntity &between = Spawn(Dummy, 3, 6);
	player.Wait(1.2);
	EXPECT_EQ(Wounds(target), 300);
	EXPECT_EQ(Wounds(between), 0);
	// The beam is 1.3 seconds old here, which leaves one second for two hits on the next target.
	target.TakeHurt(&Hero(), 9999);
	player.Wait(1.5);
	EXPECT_EQ(Wounds(between), 200);
	EXPECT_EQ(Globals().ActiveBullets, 0);

	Fire(Hero(), 0.1);
	between.TakeHurt(&Hero(), 9999);
	player.Wait(0.1);
	EXPECT_EQ(Globals().ActiveBullets, 0) << "nobody is left";
}

TEST_F(LaserShotTest, AMonstersBigBeamSweepsDownwards) {
	BeginWith({.shot = "HoldBigLaser", .body = LongBox});
	Fire(Stand(3, 8), 0.15);
	// 225 - 360 is -135, down and to the left, and about 6 degrees have been swept in 0.15
	// seconds.
	EXPECT_NEAR(Shots().at(0)->WorldRotation(), 225 - 360 + 6, 4);
	EXPECT_EQ(Wounds(Hero()), 0);
	player.Wait(1.6);
	EXPECT_EQ(Wounds(Hero()), 100);
	EXPECT_EQ(Globals().ActiveBullets, 0);
}

TEST_F(LaserShotTest, AFollowingBeamHurtsFromItsArrivalUntilTheVolleyEnds) {
	BeginWith({.shot = "LaserFollow MainImg=line-soft OriginImg=effect-light TipImg=effect-light",
			   .pattern = "DefaultEmitter=Expanding RotationFreeze=no ShootDuation=2200",
			   .body = NoBody});
	Fire(Stand(3, 5), 0.7);
	EXPECT_EQ(Wounds(Hero()), 0);
	player.Wait(3);
	EXPECT_EQ(Wounds(Hero()), 300);
	EXPECT_EQ(Shots(true).size(), 0);
}

TEST_F(LaserShotTest, APacketFliesOnWhenItsEmitterStops) {
	BeginWith({.shot = "LaserFollow expressionType=packet hurtDuration=0.05",
			   .pattern = "DefaultEmitter=Expanding RotationFreeze=no ShootDuation=200",
			   .body = NoBody});
	Fire(Stand(3, 7), 4);
	EXPECT_GT(Wounds(Hero()), 0);
	EXPECT_EQ(Globals().ActiveBullets, 0);
}

TEST_F(LaserShotTest, ADelayedBeamIsHarmlessAtFirstInEachLife) {
	BeginWith({.shot = "LaserSelf FlyTime=1.5", .body = LongBox});
	CombatEntity &monster = Stand(1, 8);
	for (int life = 0; life < 2; ++life) {
		Fire(monster, 0.9);
		EXPECT_EQ(Wounds(Hero()), life * 100);
		player.Wait(1);
		EXPECT_EQ(Wounds(Hero()), life * 100 + 100);
	}
}

TEST_F(LaserShotTest, ARotatingBeamGrowsThenTurnsAndAgesTwiceAsFast) {
	const std::string part = "\n\t\tsprite line-soft size=0.5\n";
	BeginWith({.shot = "RotateLaser TargetLength=20 IncreaseSpeed=40 RotateSpeed=90 RotateTime=3.5",
			   .pattern = "RotationList=180",
			   .body = "collider box trigger\n\tnode Laser_Front" + part + "\tnode Laser_Mid" + part +
					   "\tnode Laser_Back" + part});
	CombatEntity &monster = Stand(3, 7);
	for (int life = 0; life < 2; ++life) {
		// Growing takes 20 / 40 = 0.5 seconds and the quarter turn from left to down one more at
		// 90 degrees a second, so the hit falls near 1.5, between the checks at 1.2 and 1.9.
		Fire(monster, 1.2);
		EXPECT_EQ(Wounds(Hero()), life * 100);
		player.Wait(0.7);
		EXPECT_EQ(Wounds(Hero()), life * 100 + 100);
		EXPECT_FLOAT_EQ(Shots().at(0)->Child("Laser_Front")->LocalPosition().x, 0.1f);
		player.Wait(0.3);
		EXPECT_EQ(Globals().ActiveBullets, 0);
	}
}

}
