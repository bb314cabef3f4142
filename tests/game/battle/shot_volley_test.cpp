/*
 * Checks how a volley is laid out, timed, pooled and throttled, and how telegraphs announce it. A
 * table of patterns is run through one parameterised test that compares shot angles, while the
 * other shot tests each set up one volley and count wounds or shots. The telegraph tests mostly
 * cast a charging skill, pick up the warning it shows and then move the caster or the target to
 * see whether the warning follows.
 */
#include "battle/shots/global_shot_bank.h"
#include "battle/shots/support/calc_object.h"
#include "battle/shots/warnings/early_warning.h"
#include "battle/shots/warnings/laser_wiring.h"
#include "battle/spare/base_warning.h"
#include "engine/physics/collider.h"
#include "engine/world/particles.h"
#include "engine/world/sprite.h"
#include "tests/game/battle/shot_test.h"

using namespace DOvid;

namespace {

struct Pattern {
	std::string pattern, emitter;
	std::vector<int> angles; // of all its shots

	// GoogleTest calls this to name the parameter in its output, where it would otherwise print
	// raw bytes.
	friend void PrintTo(const Pattern &given, std::ostream *out) { *out << given.pattern << ' ' << given.emitter; }
};

class PatternTest : public ShotTest, public testing::WithParamInterface<Pattern> {};

TEST_P(PatternTest, SendsItsShotsTheseWays) {
	// At speed 0 the shots stay where they were born, so they can still be counted after two
	// seconds.
	BeginWith({.emitter = GetParam().emitter + " ShotSpeed=0", .pattern = GetParam().pattern});
	Stand(3, 8);
	Fire(Hero(), 2);
	std::vector<int> angles;
	for (const engine::Node *shot : Shots())
		angles.push_back(static_cast<int>(std::lround(shot->WorldRotation())));
	// The order counts too: the angles are compared in the order in which the shots are met in the
	// node tree.
	EXPECT_EQ(angles, GetParam().angles);
}

// Four emitters 30 degrees apart round 90 give 90 - 45, - 15, + 15 and + 45. The rates fit frames
// at 60 a second: within 1000 milliseconds ShotRate=24 fires at frames 0, 24 and 48, and
// ShotRate=6 with PauseRate=12 fires at 0, 6 and 12 before a pause of 60 outlasts the rest. A hold
// of 30 frames has room for shots at 0 and 18.
const Pattern Patterns[] = {
	{"RotationFreeze=no EmitterAmount=4 SpreadDegrees=30 NextBulletInterval=100", "", {45, 75, 105, 135}},
	{"EmitterAmount=4 patternSelect=Stack SpreadDegrees=10", "", {-10, 0, 0, 10}},
	{"EmitterAmount=3 patternSelect=Stack Pitch=20", "LocalPitch=5", {25, 0, -25}},
	{"Preset=threeWay RotationList=90", "", {46, 90, 134}},
	{"ShootDuation=1000", "ShotRate=24", {0, 0, 0}},
	{"ShootDuation=1000", "BulletCount=4", {0, 0, 0, 0}},
	{"ShootDuation=1000", "ShotRate=6 PauseRate=12 PauseLength=60", {0, 0, 0}},
	{"EmitterAmount=3", "IsUseFireSuccessProbability FireSuccessProbability=0", {}},
	{"FireCommand=AutomaticAutoHold TriggerAutoFire AutoHoldDuration=30", "ShotRate=18", {0, 0}},
	{"DefaultEmitter=Expanding ShootDuation=1000", "", {0}},
};
INSTANTIATE_TEST_SUITE_P(All, PatternTest, testing::ValuesIn(Patterns));

// Three emitters share two targets: the first takes the nearer, the second the farther, and the
// third finds no further target and stays with the last, hence 100 and 200.
TEST_F(ShotTest, EmittersTakeTheTargetsInTurnAndTheRestKeepTheLast) {
	BeginWith({.shot = "NonPhysics IsTowardsTargetsAlways", .pattern = "EmitterAmount=3"});
	CombatEntity &nearer = Stand(1, 5), &farther = Stand(6, 7);
	Fire(Hero(), 3);
	EXPECT_EQ(Wounds(nearer), 100);
	EXPECT_EQ(Wounds(farther), 200);
}

TEST_F(ShotTest, AFollowingGroupIsAimedFromItsFirstShotOn) {
	// The pattern is left empty, so the usual RotationFreeze=no is absent and the aim has to come
	// from the group's setting.
	BeginWith({.pattern = "", .group = "FollowTargetDirection"});
	Fire(Stand(0, 6), 3);
	EXPECT_EQ(Wounds(Hero()), 100);
}

TEST_F(ShotTest, ACriticalVolleyIsFiredOnceMore) {
	BeginWith({.group = "CritShare CritResetCD"});
	Set(Hero(), AttrType::CritRate, 10000);
	Set(Hero(), AttrType::CritDmg, 5000);
	CombatEntity &monster = Stand(3, 5);
	for (int cast = 1; cast <= 2; ++cast) {
		Fire(Hero(), 3);
		// A rate of 10000 makes each hit critical and 5000 adds half, so a shot deals 150; two
		// shots a cast make 300, then 600.
		EXPECT_EQ(Wounds(monster), cast * 2 * 150);
	}
}

TEST_F(ShotTest, AttackSpeedShortensTheDelayAndTheBattlesEndCancelsIt) {
	BeginWith({.skill = "DelayShotTime=1000", .emitter = "ShotSpeed=0"});
	// 10000 halves the delay of 1000 milliseconds, so the shot appears between the checks at 0.45
	// and 0.6 seconds.
	Set(Hero(), AttrType::AtkSpeed, 10000);
	Stand(3, 8);
	Fire(Hero(), 0.45);
	EXPECT_EQ(Shots().size(), 0);
	player.Wait(0.15);
	EXPECT_EQ(Shots().size(), 1);
	Fire(Hero(), 0.2);
	Battle().BattleEndedEarlier();
	player.Wait(1);
	// Still the one shot of the first cast. Parked shots are counted as well, so a second one that
	// had been fired and had ended would show.
	EXPECT_EQ(Shots(true).size(), 1);
}

TEST_F(ShotTest, AFullBankLeavesShotsToTheirEmittersAndWithoutPoolsTheyGo) {
	BeginWith({.emitter = "PoolingEnabled=no", .pattern = "RotationFreeze=no EmitterAmount=4"});
	// Lowered before firing, so that the limit holds when the first shot comes back.
	Globals().Bank().PoolMaxSize = 1;
	Stand(3, 5);
	Fire(Hero(), 2);
	EXPECT_EQ(Globals().Bank().PoolCount(), 2);
	EXPECT_EQ(Shots(true).size(), 2);
	EXPECT_EQ(Globals().ActiveBullets, 0);
	Globals().Bank().ClearBank();
	player.Frame();
	EXPECT_TRUE(Shots(true).empty());
}

TEST_F(ShotTest, TheThrottleSlowsTheBattleAndNeverEndsAPause) {
	BeginWith({.emitter = "ShotSpeed=0", .pattern = "EmitterAmount=4"});
	Battle().Game().RefreshTimeSpeed(TimeSpeedState::Combat);
	// Read before the throttle is switched on, as the speed that the throttle scales.
	const float speed = player.Engine().clock.timeScale;
	Globals().EmulateCPUThrottle = true;
	Globals().ThrottlePerBullet = 0.1f;
	Globals().MaxThrottle = 0.9f;
	Fire(Stand(3, 8), 1);
	// Four resting shots at 0.1 each take off 0.4, which is under the maximum of 0.9 and leaves
	// 0.6 of the speed.
	EXPECT_FLOAT_EQ(player.Engine().clock.timeScale, speed * 0.6f);
	Battle().Game().RefreshTimeSpeed(TimeSpeedState::Pause);
	player.Wait(0.1);
	EXPECT_EQ(player.Engine().clock.timeScale, 0);
}

class BadShotTest : public ShotTest {
	// The errors are what these tests are about, so the inherited check for none is switched off.
	void TearDown() override {}
};

TEST_F(BadShotTest, AMissingShotAndAMisspeltSettingAreOneErrorEach) {
	BeginWith({.emitter = "Shot=nothing", .pattern = "ShootDuration=5"});
	CombatEntity &monster = Stand(3, 5);
	Fire(monster, 1);
	// The second cast meets the same missing shot and must not report it again.
	Fire(monster, 1);
	EXPECT_EQ(ErrorsWith("Shots/nothing"), 1);
	EXPECT_EQ(ErrorsWith("no setting called ShootDuration"), 1);
	EXPECT_EQ(player.Errors().size(), 2);
}

// Telegraphs

class WarningTest : public ShotTest {
protected:
	// Shown by a monster up and to the left of the hero.
	engine::Node &Show(const std::string &row) {
		// Charge and delay add up to two seconds, the time a warning has to cover; Show returns
		// 0.3 seconds into it.
		BeginWith({.skill = "ChargeTime=1500 DelayShotTime=500 " + row});
		caster = &Stand(1, 7);
		Fire(*caster, 0.3);
		return player.Engine().world.Root().GetBelow<EarlyWarning>()->GetNode();
	}
	static void ExpectAt(const engine::Node &node, Vec2 place) {
		EXPECT_LT(glm::distance(node.WorldPosition(), place), 0.01f) << node.name;
	}

	MonsterEntity *caster = nullptr;
};

TEST_F(WarningTest, ARectangleLiesRoundTheCasterAtOneSizeEachTimeWhileItCharges) {
	engine::Node &warning = Show("WarningEffect=401 WarningRadius=2");
	ExpectAt(warning, caster->Position());
	player.Wait(2);
	EXPECT_FALSE(warning.IsActive());
	Fire(*caster, 0.3);
	EXPECT_TRUE(warning.IsActive());
	// The same node is shown again, so a scale multiplied on top of the earlier one would make it
	// larger than 3.3.
	EXPECT_NEAR(warning.Get<engine::Sprite>()->Bounds().w, 3.3, 1e-3);
}

TEST_F(WarningTest, ALaneStaysWhereItWasLaid) {
	engine::Node &warning = Show("WarningEffect=402 WarningRadius=2");
	// Worked out before the caster is moved, since the lane must stay at the old place.
	const Vec2 place = caster->Position() + warning.Get<EarlyWarning>()->Offset;
	caster->EntityObj->SetWorldPosition({3, 3});
	player.Wait(0.1);
	ExpectAt(warning, place);
	EXPECT_NEAR(warning.Get<engine::Sprite>()->Bounds().w, 2, 1e-3);
}

TEST_F(WarningTest, ACircleIsNeitherMovedNorScaled) {
	const engine::Node &warning = Show("WarningEffect=403 WarningRadius=9");
	ExpectAt(warning, DOvidConfig::Player::HeroPos);
	// The radius of 9 in the row has no effect on a circle.
	EXPECT_EQ(warning.LocalScale(), Vec2(1));
}

TEST_F(WarningTest, AnEllipseFillsOnTheTargetUntilTheShot) {
	const engine::Node &warning = Show("WarningEffect=404 WarningRadius=4;3");
	ExpectAt(warning, Hero().HitPoint());
	EXPECT_EQ(warning.LocalScale(), Vec2(4, 3));
	// 0.5 is 1 / 2, for the two seconds from the start of the charge to the shot.
	EXPECT_FLOAT_EQ(warning.Get<engine::Particles>()->speed, 0.5f);
}

TEST_F(WarningTest, ASightFollowsItsTarget) {
	engine::Node &warning = Show("WarningEffect=405");
	Hero().EntityObj->SetWorldPosition({4, -8});
	player.Frame();
	ExpectAt(*warning.Child("warning_circle"), Hero().HitPoint());
}

TEST_F(WarningTest, ALineIsAimedOnce) {
	const engine::Node &warning = Show("WarningEffect=406");
	// Taken before the hero moves; the line must keep this old direction.
	const Vec2 way = Hero().HitPoint() - caster->AtkPoint();
	Hero().EntityObj->SetWorldPosition({4, -8});
	player.Frame();
	ExpectAt(warning, caster->AtkPoint());
	EXPECT_NEAR(warning.WorldRotation(), glm::degrees(std::atan2(way.y, way.x)), 0.1);
}

TEST_F(WarningTest, TelegraphsWithoutASkillMarkWhomTheyAreTold) {
	const std::string part = "\n\t\tsprite line-soft size=1\n";
	Write("mark", "node mark\n\tsprite line-soft size=1\n\tnode Front" + part + "\tnode Mid" + part + "\tnode Back" +
					  part + "\tnode TrackEffect\n");
	BeginWith({});
	caster = &Stand(1, 7);
	using enum EarlyWarningType;
	// Naming std::pair in the first element fixes the type for the bare braces after it.
	for (const auto &[type, place] : {std::pair{Circle, Vec2(0)},
									  {Ellipse, Hero().HitPoint()},
									  {Sprint, caster->Position() + Vec2(0, 0.5f)},
									  {StaticLaser, caster->HitPoint()},
									  {TrackLaser, caster->HitPoint()}}) {
		const BaseWarning *warning = BaseWarning::CreateWarning(
			Battle(), {type, caster, Hero(), "DOvid/Prefabs/mark", 0.5f, EarlyWarningPos::Target, Vec2(2), 3});
		player.Wait(0.3);
		ExpectAt(warning->GetNode(), place);
		if (type == TrackLaser)
			ExpectAt(*warning->GetNode().Child("TrackEffect"), Hero().HitPoint());
		EXPECT_FALSE(warning->IsHide());
		// 0.6 seconds have now passed, more than the 0.5 the warning was given. It is still read
		// through its pointer, so hiding must not destroy it.
		player.Wait(0.3);
		EXPECT_TRUE(warning->IsHide());
	}
}

TEST_F(WarningTest, AWireReachesToAboveItsTarget) {
	const std::string part = "\n\t\tsprite line-soft size=1\n\t\tcollider box\n";
	Write("wire", "node wire\n\tlaser-wiring\n\tnode Laser_Front" + part + "\tnode Laser_Mid" + part +
					  "\tnode Laser_Back" + part);
	BeginWith({});
	engine::Node &wire = player.Engine().templates.Instantiate("DOvid/Prefabs/wire"),
				 &middle = *wire.Child("Laser_Mid");
	wire.Get<LaserWiring>()->Target = Hero().EntityObj;
	player.Frame();
	EXPECT_FALSE(middle.IsActive());
	// The wire stops 2 short of the hero: one standing at y = -8 would give a length of 6. The
	// collider is sized although its node is inactive.
	EXPECT_NEAR(middle.Get<engine::BoxCollider>()->Size().x, -Hero().Position().y - 2, 1e-3);
}

}
