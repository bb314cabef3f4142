// What templates may ask of shots and emitters, though none of the campaign's does.
#include "battle/effects/asset_cache_manager.h"
#include "battle/effects/decorations.h"
#include "battle/layers.h"
#include "battle/shots/behaviours/static_laser.h"
#include "battle/shots/behaviours/triggers.h"
#include "battle/shots/patterns/fire_bullet.h"
#include "battle/shots/patterns/spread_pattern.h"
#include "battle/shots/support/shot_ornaments.h"
#include "battle/shots/warnings/laser_wiring.h"
#include "battle/spare/frame_routines.h"
#include "engine/world/label.h"
#include "engine/world/sprite.h"
#include "tests/game/battle/shot_test.h"

using namespace DOvid;

namespace {

const std::string Trigger = "collider circle radius=0.3 trigger";

// Counts how often one of the timed actions runs, and how often it hears that its emitter is gone.
class TimedShot final : public ShotBase {
public:
	static constexpr std::array Ways{&TimedShot::OnEventTimerDo, &TimedShot::OnEventTimerDoOnce,
									 &TimedShot::OnEventTimerDoRepeat};
	size_t way = 0;
	int timed = 0, orphaned = 0, orphanedOnce = 0;
	using ShotBase::ReboundFromScreen;

private:
	void Update(float) override {
		(this->*Ways[way])([this] { ++timed; }, 25);
		OnEmitterDestroyedDo([this] { ++orphaned; });
		OnEmitterDestroyedDoOnce([this] { ++orphanedOnce; });
	}
};

TEST_F(ShotTest, AShotRollsItsMultiplierAndShowsItsPicture) {
	BeginWith({.shot = "NonPhysics\n\t\tmultiplier ChangeMultiplierProbability=0 ChangeMultiplierNum=9"
					   "\n\t\tmultiplier ChangeMultiplierProbability=10000 ChangeMultiplierNum=0.5 Sr=ball-frost",
			   .body = Trigger + "\n\tsprite ball-fire"});
	CombatEntity &monster = Stand(3, 5);
	Fire(Hero(), 0.2);
	engine::Node &shot = *Shots().at(0);
	EXPECT_EQ(shot.Get<engine::Sprite>()->GetPicture(), shot.Get<ShotBase>()->ChangeMultiplier.at(1).Sr);
	player.Wait(2);
	EXPECT_EQ(Wounds(monster), 150);
}

TEST_F(ShotTest, AFluxColliderRestsUntilItIsNearTheWatchedNode) {
	BeginWith({.shot = "NonPhysics ColliderFlux", .skill = "HurtType=0"});
	CombatEntity &passed = Stand(3, 5), &watched = Stand(3, 9);
	Globals().StaticCollTransform = watched.EntityObj;
	Globals().StaticCollRadius = 2;
	for (int life = 1; life <= 2; ++life) {
		Fire(Hero(), 4);
		EXPECT_EQ(Wounds(passed), 0);
		EXPECT_EQ(Wounds(watched), life * 100);
	}
}

TEST_F(ShotTest, OrnamentsSpinKickAndGrowInEachLife) {
	BeginWith({.shot = "NonPhysics FlyTime=1",
			   .emitter = "ShotSpeed=0",
			   .body = "node Wheel\n\t\tspins RotationSpeed=90\n\tnode Glow\n\t\tgrows-in Duration=0.5 InitScale=0.2"
					   "\n\tnode Flash\n\t\tsprite effect-ring"
					   "\n\t\tblast Trigger Frames=effect-ring,effect-star BlastOffset=2 BlastNeutral=1"});
	for (int life = 1; life <= 2; ++life) {
		Fire(Hero(), 0.1);
		engine::Node &shot = *Shots().at(0);
		engine::Node &flash = *shot.Child("Flash");
		const float turn = shot.Child("Wheel")->LocalRotation();
		EXPECT_LT(shot.Child("Glow")->LocalScale().x, 0.6f);
		EXPECT_EQ(flash.LocalPosition(), Vec2(life == 1 ? 2 : 1, 0));
		flash.Get<BlastAnimBase>()->Trigger = false;
		player.Wait(0.6);
		EXPECT_NEAR(shot.Child("Wheel")->LocalRotation() - turn, 54, 2);
		EXPECT_EQ(shot.Child("Glow")->LocalScale(), Vec2(1));
		EXPECT_EQ(flash.LocalPosition(), Vec2(1, 0));
		player.Wait(1);
	}
}

TEST_F(ShotTest, AnExhaustLiesBehindItsShotAndKicksWhileThatHomesIn) {
	BeginWith({.shot = "NonPhysics IsCatapult",
			   .skill = "HurtType=4",
			   .body = "collider circle radius=0.3 trigger\n\tsprite effect-star order=3,20\n\tnode Flame"
					   "\n\t\tsprite effect-ring\n\t\texhaust Frames=effect-ring BlastOffset=2"});
	const MonsterEntity &near = Stand(3, 5);
	Stand(5, 7);
	Fire(Hero(), 0.1);
	engine::Node &shot = *Shots().at(0), &flame = *shot.Child("Flame");
	EXPECT_EQ(flame.Get<engine::Sprite>()->drawOrder.order, shot.Get<engine::Sprite>()->drawOrder.order - 1);
	EXPECT_EQ(flame.LocalPosition().x, 0);
	for (int frame = 0; frame < 200 && Wounds(near) == 0; ++frame)
		player.Frame();
	player.Wait(0.1);
	EXPECT_EQ(flame.LocalPosition().x, 2);
}

TEST_F(ShotTest, TheOverlayCountsTheShots) {
	Write("numbers", "node Numbers\n\tlabel \"0\"\n\tshot-numbers\n");
	BeginWith({.emitter = "ShotSpeed=0", .pattern = "EmitterAmount=3"});
	player.Engine().templates.Instantiate("DOvid/Prefabs/numbers", Globals().GetNode());
	Globals().SpeedScale = 0.5f;
	Globals().LockRateToSpeed = true;
	Fire(Hero(), 0.2);
	EXPECT_TRUE(Globals().GetNode().GetBelow<engine::Label>()->GetText().starts_with(
		"Shot SpeedScale: 0.5\nShot RateScale: 0.5\nActive Bullets: 3\n"));
}

TEST_F(ShotTest, AKeyFiresForAsLongAsItIsHeldOrOnceForEveryPress) {
	BeginWith({.emitter = "fireType=Input ShotSpeed=0 ShotRate=18", .pattern = "AutoHoldDuration=5"});
	const auto hold = [this](double seconds) {
		player.Engine().input.SetKeyDown(' ', true);
		player.Wait(seconds);
		player.Engine().input.SetKeyDown(' ', false);
		player.Wait(0.2);
	};
	Fire(Hero(), 0.5);
	EXPECT_EQ(Shots().size(), 0);
	hold(0.8);
	EXPECT_EQ(Shots().size(), 3);

	Hero().EntityObj->GetBelow<BasePattern>()->FireCommand = CommandType::ManualAutoHold;
	for (int press = 1; press <= 6; ++press) { // one of them falls into a frame without a fixed step
		hold(0.6);
		player.Frame();
		EXPECT_EQ(Shots().size(), 3 + press);
	}
}

TEST_F(ShotTest, TimedActionsRunFromThenOnOrOnceOrAgainAndAgain) {
	BeginWith({.shot = "Timed", .pattern = "EmitterAmount=3", .body = "group"});
	player.Engine().templates.AddKind<TimedShot>("shot Timed");
	Fire(Hero(), 0.1);
	std::vector<TimedShot *> shots;
	for (engine::Node *node : Shots()) {
		shots.push_back(node->Get<TimedShot>());
		shots.back()->way = shots.size() - 1;
	}
	player.Wait(1);
	EXPECT_NEAR(shots.at(0)->timed, 37, 4);
	EXPECT_EQ(shots.at(1)->timed, 1);
	EXPECT_EQ(shots.at(2)->timed, 2);
	EXPECT_EQ(shots[0]->orphaned, 0);

	Hero().EntityObj->GetBelow<SpreadPattern>()->ResetEmitters();
	player.Wait(0.1);
	EXPECT_GT(shots[0]->orphaned, 1);
	EXPECT_EQ(shots[0]->orphanedOnce, 1);
}

TEST_F(ShotTest, AFrameRoutineCountsTheGamesTime) {
	BeginWith({});
	bool isDone = false;
	int lateCalls = 0;
	player.Engine().clock.timeScale = 2;
	Battle().Start(CoroutineExt::WaitForFramesDo(player.Engine().clock, 60, [&] { isDone = true; }));
	Battle().Start(CoroutineExt::RunForFrames(player.Engine().clock, Timer(40), 60, [&](float) { ++lateCalls; }));
	for (int frame = 0; frame < 27; ++frame)
		player.Frame();
	EXPECT_FALSE(isDone);
	for (int frame = 0; frame < 6; ++frame)
		player.Frame();
	EXPECT_TRUE(isDone);
	EXPECT_NEAR(lateCalls, 10, 1);
}

TEST_F(ShotTest, APatternIsEditedBetweenItsVolleys) {
	BeginWith({.emitter = "ShotSpeed=0", .pattern = "EmitterAmount=3"});
	Fire(Hero(), 0.2);
	SpreadPattern &pattern = *Hero().EntityObj->GetBelow<SpreadPattern>();
	pattern.Wanted.EmitterAmount = 2;
	player.Frame();
	pattern.ClearEmitterCache();
	EXPECT_EQ(pattern.FireScripts().size(), 2);

	pattern.FireScripts()[0]->LocalPitch = 20;
	pattern.CloneFirstEmitter();
	Fire(Hero(), 0.2);
	ASSERT_EQ(Shots().size(), 5);
	EXPECT_NEAR(Shots()[3]->WorldRotation(), 20, 0.1);
	EXPECT_NEAR(Shots()[4]->WorldRotation(), -20, 0.1);

	pattern.ParentRotation = 30;
	pattern.SetParentRotation();
	EXPECT_NEAR(pattern.GetNode().WorldRotation(), 30, 0.1);
}

TEST_F(ShotTest, AMasterFiresThePatternsBelowItByItself) {
	BeginWith({.emitter = "ShotSpeed=0 ShotRate=18"});
	Fire(Hero(), 0.5);
	const size_t before = Shots().size();
	BasePattern &below = *Hero().EntityObj->GetBelow<BasePattern>();
	engine::Node &gun = *below.GetNode().Parent();
	auto &master = gun.Add<SpreadPattern>();
	master.FreezeEdits = master.Master = master.TriggerAutoFire = true;
	master.FireCommand = CommandType::Automatic;
	player.Wait(0.8);
	master.TriggerAutoFire = false;
	player.Wait(1);
	EXPECT_EQ(Shots().size(), before + 3);
}

TEST_F(ShotTest, APatternSitsOnTheTipOfItsGunAndSpreadsAsWide) {
	Write("gun", "node Gun\n\tsprite effect-star w=4\n\tnode Muzzle\n\t\tnode Pattern\n"
				 "\t\t\tpattern origin=Tip AutoRadiusToSprite\n");
	BeginWith({});
	engine::Node &gun = *Battle().Assets().Instantiate("DOvid/Prefabs/gun", Battle().Entities().Root());
	player.Frame();
	EXPECT_EQ(gun.Child("Muzzle")->LocalPosition(), Vec2(2, 0));
	EXPECT_NEAR(gun.GetBelow<SpreadPattern>()->Wanted.SpreadRadius, 2, 0.2);
}

TEST_F(ShotTest, AHeldShotIsLetGoWhenItsEmitterStopsAndThePoolIsFilledBeforehand) {
	BeginWith({.emitter = "ShotSpeed=0 ShotRate=60 ParentToEmitter=whileShotHeld AutoPool PauseRate=100",
			   .pattern = "ShootDuation=500"});
	Fire(Hero(), 0.2);
	const engine::Node &shot = *Shots().at(0);
	EXPECT_EQ(Shots(true).size(), 5);
	EXPECT_TRUE(shot.Parent()->Get<FireBase>());
	player.Wait(0.5);
	EXPECT_FALSE(shot.Parent()->Get<FireBase>());
}

TEST_F(ShotTest, AShotThatNeedsATargetEndsWithoutOne) {
	BeginWith({.shot = "Parabola"});
	Fire(Hero(), 0.2);
	EXPECT_EQ(Shots(true).size(), 1);
	EXPECT_EQ(Globals().ActiveBullets, 0);
}

TEST_F(ShotTest, AWireHurtsAlongItsLengthOnlyWhileItIsShown) {
	Write(
		"wire",
		"node Wire\n\tnode Laser_Front\n\t\tsprite effect-star w=0.1\n\tnode Laser_Back\n\t\tsprite effect-star w=0.1\n"
		"\tnode Laser_Mid\n\t\tsprite effect-star w=1\n\t\tcollider box size=1,0.3 trigger\n\t\twiring-bullet\n"
		"\tlaser-wiring\n");
	BeginWith({});
	const MonsterEntity &between = Stand(3, 5), &end = Stand(3, 9);
	engine::Node &node = *Battle().Assets().Instantiate("DOvid/Prefabs/wire", *Hero().EntityObj);
	node.Child("Laser_Mid")->SetLayer(LayerUtility::PlayerBulletLayer);
	auto &wire = *node.Get<LaserWiring>();
	wire.Target = end.EntityObj;
	player.Wait(0.1);
	EXPECT_EQ(Wounds(between), 0);
	wire.Show(Fire(Hero(), 0).shared_from_this());
	player.Wait(0.1);
	EXPECT_EQ(Wounds(between), 100);
	EXPECT_EQ(Wounds(end), 100);
}

TEST_F(ShotTest, TheSmallPartsAreSetByTheirLines) {
	Write("parts",
		  "node Parts\n\trepel-box EnableTrigger DelayTime=1 SizeX=2 SizeY=3\n\trepel-circle Range=4\n"
		  "\telement-trigger AttrType=26\n\thides-sprite UnShowInPVPModel\n"
		  "\tlaser-flip-book MainImg=effect-star,effect-leaf frameTime=0.5\n\tgrows-with-particles interval=3\n");
	BeginWith({});
	engine::Node &node = *Battle().Assets().Instantiate("DOvid/Prefabs/parts", Battle().Entities().Root());
	const auto &box = *node.Get<BoxRepelTrigger>();
	EXPECT_TRUE(box.EnableTrigger && box.DelayTime == 1 && box.SizeX == 2 && box.SizeY == 3);
	EXPECT_EQ(node.Get<CircleRepelTrigger>()->Range, 4);
	EXPECT_EQ(node.Get<BattleElementTrigger>()->AttrType, 26);
	EXPECT_EQ(node.Get<StaticLaser>()->MainImg.size(), 2);
	EXPECT_EQ(node.Get<ParticalColliderTool>()->Interval, 3);
}

TEST_F(ShotTest, TheScreensEdgeTurnsAShotOnlyAsOftenAsIsCounted) {
	BeginWith({.shot = "Timed CatapultOnTheScreenCount=1", .pattern = "RotationList=20", .body = "group"});
	player.Engine().templates.AddKind<TimedShot>("shot Timed");
	Stand(0, 9);
	Fire(Hero(), 0.1);
	engine::Node &shot = *Shots().at(0);
	for (const auto &[isCounted, degrees] : {std::pair{true, 160}, {true, 160}, {false, 20}}) {
		shot.Get<TimedShot>()->ReboundFromScreen({1, 0}, isCounted);
		EXPECT_NEAR(shot.WorldRotation(), degrees, 0.1);
	}
}

}
