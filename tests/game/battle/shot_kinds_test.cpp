#include "battle/balls/base_ball_entity.h"
#include "tests/game/battle/shot_test.h"

using namespace DOvid;

namespace {

const std::string Trigger = "collider circle radius=0.3 trigger", Solid = "collider circle radius=0.3";
const std::string Fading = " DissipateDelay=120 DissipateSpeed=40";

// A kind is fired twice, so that the second time is a reused shot's.
struct Kind {
	std::string shot;
	int wounds; // of its target, each time
	std::string skill = "HurtType=1";
	bool isHostile = false;
	std::string body = Trigger;

	friend void PrintTo(const Kind &kind, std::ostream *out) { *out << kind.shot; }
};

class ShotKindTest : public ShotTest, public testing::WithParamInterface<Kind> {};
class ShotSeenTest : public ShotTest, public testing::WithParamInterface<std::string> {};

TEST_P(ShotKindTest, HitsAndEndsInEachOfItsLives) {
	const Kind &kind = GetParam();
	BeginWith({.shot = kind.shot, .skill = kind.skill, .body = kind.body});
	CombatEntity &monster = Stand(3, 5), &hero = Hero();
	for (int life = 1; life <= 2; ++life) {
		Fire(kind.isHostile ? monster : hero, 4.5);
		EXPECT_EQ(Wounds(kind.isHostile ? hero : monster), life * kind.wounds) << "life " << life;
		EXPECT_EQ(Wounds(kind.isHostile ? monster : hero), 0);
		EXPECT_EQ(Globals().ActiveBullets, 0);
	}
	EXPECT_EQ(Shots(true).size(), 1);
}

const Kind Kinds[] = {
	{"LinearNonPhysics", 100, "HurtType=1", true},
	{"NonPhysics", 0, "HurtType=3"},
	{"NonPhysics Range=3", 0},
	{"NonPhysics FlyTime=0.3", 0},
	{"Spindrift rotationSpeed=4 EnableScaling ColorShift=rose,amber colorShiftSpeed=30 Frames=ball-fire,ball-frost",
	 100, "HurtType=0", false, Trigger + "\n\tsprite ball-fire"},
	{"Snake Amplitude=0.1", 100},
	{"Bezier", 100, "HurtType=0"},
	{"Parabola", 100, "HurtType=0", true},
	{"Boomerang returnLimit=75", 200, "HurtType=0"}, // there and back
	{"BoomerangDerive returnLimit=75 IsStayAtTheTargetPoint", 100, "HurtType=0"},
	{"Retention Deceleration=5.8 TriggerInterval=1 FlyTime=3.7", 300, "HurtType=1", false, Solid},
	{"Explode FlyTime=1", 100, "HurtType=3 SkillPosition=1", true},
	{"Explode FlyTime=1", 0, "HurtType=0 SkillPosition=1"}, // only heroes
	{"LinearPhysics", 100},
	{"BouncyPhysics" + Fading, 0, "HurtType=1", false, Solid},
	{"Gravitational ParabolicSpeed=40", 100, "HurtType=0"},
	{"Gravitational IsUseCustomParabola=no CenterMassPivot" + Fading, 0},				// tossed aside
	{"GravitationalBullet IsBulletDirectionAligned", 100, "HurtType=1", true, "group"}, // with no collider at all
};
INSTANTIATE_TEST_SUITE_P(All, ShotKindTest, testing::ValuesIn(Kinds));

TEST_F(ShotTest, APiercingShotHitsHarderEachTimeUntilItsCountIsUsedUp) {
	BeginWith({.skill = "HurtType=2", .pattern = "RotationFreeze=no PenetrasionCount=2"});
	Set(Hero(), AttrType::PenetrasionDmgInc, 5000);
	const std::array column{&Stand(3, 5), &Stand(3, 7), &Stand(3, 9)};
	Fire(Hero(), 3);
	EXPECT_EQ((std::array{Wounds(*column[0]), Wounds(*column[1]), Wounds(*column[2])}), (std::array{100, 150, 0}));
}

TEST_F(ShotTest, ABouncingShotGoesFromTargetToTargetInEachLife) {
	BeginWith({.shot = "NonPhysics IsCatapult CatapultCount=2", .skill = "HurtType=4"});
	Set(Hero(), AttrType::CatapultDmgInc, 5000);
	CombatEntity &first = Stand(3, 5), &second = Stand(5, 7);
	for (int life = 1; life <= 2; ++life) {
		Fire(Hero(), 4);
		EXPECT_EQ(Wounds(first), life * (100 + 200)); // and back, for want of a third
		EXPECT_EQ(Wounds(second), life * 150);
		EXPECT_EQ(Globals().ActiveBullets, 0);
	}
}

TEST_F(ShotTest, ABounceGoesByWayOfTheHeroWhenOneEnemyIsLeft) {
	BeginWith({.shot = "NonPhysics IsCatapult IsCatapultPlayer CatapultCount=3", .skill = "HurtType=4"});
	CombatEntity &monster = Stand(3, 5);
	Fire(Hero(), 8);
	EXPECT_EQ(Wounds(monster), 200);
	EXPECT_EQ(Wounds(Hero()), 0);
}

TEST_F(ShotTest, ASolidShotReboundsFromTheWallAsOftenAsItMay) {
	BeginWith({.shot = "NonPhysics IsCatapultOnTheWall", .pattern = "RotationList=20", .body = Solid});
	Stand(0, 9);
	Fire(Hero(), 1);
	ASSERT_EQ(Shots().size(), 1);
	EXPECT_NEAR(Shots()[0]->WorldRotation(), 160, 0.1);
	player.Wait(3);
	EXPECT_EQ(Globals().ActiveBullets, 0); // through the other wall and off the screen
}

TEST_F(ShotTest, ListedBallsGlanceOffAHostileShot) {
	BeginWith({.shot = "NonPhysics RicochetOffBallTypes=0", .emitter = "ShotSpeed=5"});
	Fire(Stand(3, 8), 0.3);
	Hero().GetBallComponent().Enabled = true;
	player.Wait(4);
	EXPECT_EQ(Wounds(Hero()), 100);
}

TEST_F(ShotTest, AShotOutlivesItsShooterAndThenLetsItBackIntoItsPool) {
	BeginWith({});
	MonsterEntity &monster = Stand(3, 9);
	Fire(monster, 0.1);
	monster.TakeHurt(&Hero(), 9999);
	player.Wait(3);
	EXPECT_EQ(Wounds(Hero()), 100);
	EXPECT_EQ(&Stand(3, 9), &monster);
}

TEST_F(ShotTest, AShotThatHangsOnItsShooterEndsWithIt) {
	BeginWith({.emitter = "ShotSpeed=0 ParentToEmitter=always"});
	MonsterEntity &monster = Stand(3, 9);
	Fire(monster, 0.1);
	ASSERT_EQ(Globals().ActiveBullets, 1);
	monster.TakeHurt(&Hero(), 9999);
	player.Wait(3);
	EXPECT_EQ(Globals().ActiveBullets, 0);
	EXPECT_EQ(&Stand(3, 9), &monster);
}

TEST_F(ShotTest, NothingMovesWhileTimeStandsStill) {
	BeginWith({.shot = "Snake"});
	Fire(Stand(3, 9), 0.2);
	Battle().Game().RefreshTimeSpeed(TimeSpeedState::Pause);
	const Vec2 before = Shots().at(0)->WorldPosition();
	player.Wait(0.5);
	EXPECT_EQ(Shots().at(0)->WorldPosition(), before);
}

// Its picture stands beside it, and the second shot is the first one's node again.
TEST_P(ShotSeenTest, MovesEvenlyOnAnyDisplay) {
	constexpr Vec2 beside{0.2f, 0.1f};
	BeginWith({.shot = GetParam() + Fading, .body = Trigger + "\n\tnode Picture at=0.2,0.1 turn=30"});
	Stand(3, 11);
	for (const double picturesPerSecond : {75, 144}) {
		player.frameSeconds = 1 / picturesPerSecond;
		Fire(Hero(), 0.15);
		ASSERT_EQ(Shots().size(), 1);
		engine::Node &shot = *Shots()[0], &picture = *shot.Child("Picture");
		Vec2 before = picture.WorldPosition(), lastWay{0, 0};
		for (int frame = 0; frame < 20; ++frame) {
			player.Frame();
			const Vec2 way = picture.WorldPosition() - before;
			if (frame > 0)
				EXPECT_LT(glm::distance(way, lastWay), 0.15f * glm::length(way))
					<< picturesPerSecond << " Hz, " << frame;
			before += way;
			lastWay = way;
			EXPECT_LT(glm::distance(before, shot.WorldTransform() * beside), 3 * glm::length(way)); // a step
		}
		while (Globals().ActiveBullets > 0)
			player.Frame();
	}
	EXPECT_EQ(Shots(true).size(), 1);
}
INSTANTIATE_TEST_SUITE_P(All, ShotSeenTest,
						 testing::Values("LinearPhysics", "BouncyPhysics", "Gravitational ParabolicSpeed=20"));

TEST_F(ShotTest, AnExplosionPlaysOnceAndIsUsedAgain) {
	Write("Shots/bang", "node bang\n\tsprite effect-ring\n\texplosion Frames=effect-ring,effect-star FrameSkip=10\n");
	BeginWith({.shot = "NonPhysics Explosion=bang CollisionList=Enemy", .body = Solid});
	Globals().ExplosionPrefabs = {"bang"};
	CombatEntity &monster = Stand(3, 5);
	engine::Node *last = nullptr;
	for (int life = 1; life <= 2; ++life) {
		for (Fire(Hero(), 0.1); Globals().ActiveBullets > 0;)
			player.Frame();
		engine::Node *bang = player.Engine().world.Find("bang(Clone)");
		ASSERT_TRUE(bang);
		EXPECT_TRUE(!last || last == bang);
		last = bang;
		EXPECT_NEAR(bang->WorldPosition().y, monster.Position().y - 1, 0.3);
		player.Wait(0.6);
		EXPECT_FALSE(bang->IsActive());
	}
}

}
