// The small parts of templates that hit, push and fly.
#include "tests/game/battle/skill_test.h"

#include "battle/effects/decorations.h"
#include "battle/effects/effect_helper.h"
#include "battle/layers.h"
#include "battle/shots/behaviours/parabola_line.h"
#include "battle/shots/behaviours/static_laser.h"
#include "battle/shots/behaviours/thrown_bullet.h"
#include "battle/shots/behaviours/triggers.h"
#include "engine/physics/collider.h"
#include "engine/world/particles.h"
#include "engine/world/sprite.h"

using namespace DOvid;

namespace {

// Stands one monster in the battle, with a skill that wounds for 10 and two buffs at hand. Buff 1
// rides on the skill and is worth 7, while buff 3001720 is worth 5 and stacks, so the value in
// DmgInc tells which of them came and how often.
class Behaviours : public SkillTest {
protected:
	void SetUp() override {
		AddRows("XBuff", {"ID=3001720 Rate=-1 BuffType=1 LifeTime=-1 EffectParam=1;1;5 OverlayType=2 OverlayNum=9",
						  "ID=1 Rate=-1 BuffType=1 LifeTime=-1 RemoveTime=1 EffectParam=1;1;7 OverlayType=1"});
		BeginWith({"ID=1 SkillType=5 SkillActionType=1 AttrDamage=17;1;10 BuffId=1 BuffCondition=1"});
		monster = &Spawn(Dummy, 3, 7);
	}
	// The trigger collider lies on the fighter's hit point before the behaviour is added, so the
	// two overlap from the start. The node keeps the component; more parts can be put beside it
	// through GetNode.
	template <class Kind> Kind &PlaceOn(const CombatEntity &fighter) {
		engine::Node &node = Battle().Entities().Root().AddChild("thing");
		node.SetLayer(LayerUtility::PlayerBulletLayer);
		node.SetWorldPosition(fighter.HitPoint());
		node.Add<engine::CircleCollider>().SetTrigger(true);
		return node.Add<Kind>();
	}
	// Three units out and three back end where they began. The wait after each move lets physics
	// see an exit and then a new entry; both moves in one step would show neither.
	void LeaveAndReturn(engine::Component &thing) {
		for (const float step : {3, -3}) {
			thing.GetNode().SetWorldPosition(thing.GetNode().WorldPosition() + Vec2{step, 0});
			player.Wait(0.05);
		}
	}
	std::shared_ptr<BaseSkill> SkillOf(CombatEntity &owner) { return Give(owner, 1).shared_from_this(); }

	MonsterEntity *monster = nullptr;
};

}

// A bullet remembers whom it has hit and also stops hitting a short while after Init. So the
// monster's second entry adds nothing to his 10, and one who appears later isn't wounded at all.
TEST_F(Behaviours, AThrownBulletHitsEachEnemyOnceAndOnlyAtFirst) {
	auto &bullet = PlaceOn<ThrownBullet>(*monster);
	bullet.Init(SkillOf(Hero()));
	player.Wait(0.05);
	LeaveAndReturn(bullet);
	EXPECT_EQ(Wounds(*monster), 10);
	player.Wait(0.1);
	MonsterEntity &late = Spawn(Dummy, 5, 7);
	LeaveAndReturn(bullet);
	EXPECT_EQ(Wounds(late), 0);
	// Init starts both the memory and the time anew, so the same bullet wounds the same monster
	// again: 10 + 10.
	bullet.Init(SkillOf(Hero()));
	LeaveAndReturn(bullet);
	EXPECT_EQ(Wounds(*monster), 20);

	// Sides count too: the monster's bullet wounds the hero but not the monster, who stays at 20.
	PlaceOn<ThrownBullet>(Hero()).Init(SkillOf(*monster));
	PlaceOn<ThrownBullet>(*monster).Init(SkillOf(*monster));
	player.Wait(0.1);
	EXPECT_EQ(Wounds(Hero()), 10);
	EXPECT_EQ(Wounds(*monster), 20);
}

TEST_F(Behaviours, ADelayedZoneHitsOnceAPeriod) {
	auto &zone = PlaceOn<DelayPeriodBullet>(*monster);
	zone.DelayTime = 0.5f;
	zone.Interval = 1;
	zone.Times = 3;
	zone.Init(SkillOf(Hero()));
	player.Wait(0.4);
	// The looks fall after 0.4, 1.6, 2.8, 4.0 and 5.2 seconds. Hits at 1.5, 2.5 and 3.5, the first
	// a whole interval after the delay, give this row; the last look shows that no fourth hit
	// follows.
	for (const int wounds : {0, 10, 20, 30, 30}) {
		EXPECT_EQ(Wounds(*monster), wounds);
		player.Wait(1.2);
	}
}

TEST_F(Behaviours, AWeaponHitsWhileArmedAndAWireAlways) {
	auto &weapon = PlaceOn<MeleeWeapon>(*monster);
	weapon.Init(SkillOf(Hero()));
	player.Wait(0.1);
	EXPECT_EQ(Wounds(*monster), 0);
	weapon.IsTriggered = true;
	// The weapon was armed while it already overlapped the monster, so it goes out and in to make
	// an entry that happens while armed.
	LeaveAndReturn(weapon);
	EXPECT_EQ(Wounds(*monster), 10);
	EXPECT_EQ(monster->GetAttValue(AttrType::DmgInc), 7);
	// Buff 1 has no lifetime that could run out, so it's the leaving that ends it.
	weapon.GetNode().SetWorldPosition({5, 0});
	player.Wait(0.1);
	EXPECT_EQ(monster->GetAttValue(AttrType::DmgInc), 0) << "the buff that lasts while he is inside";

	auto &wire = PlaceOn<LaserWiringBullet>(*monster);
	wire.Init(SkillOf(Hero()));
	player.Wait(0.1);
	// The wire wounds at its first touch and again at the return: 10 from the weapon + 2 * 10.
	LeaveAndReturn(wire);
	EXPECT_EQ(Wounds(*monster), 30);
}

TEST_F(Behaviours, ParticlesHitAsTheyEnter) {
	auto &fumes = PlaceOn<WuRanBullet>(*monster);
	fumes.Init(SkillOf(Hero()));
	fumes.Trigger = monster->Collider2D();
	player.Wait(0.1);
	EXPECT_EQ(Wounds(*monster), 0);
	// Until now the overlap of the node's own collider has wounded nothing. It takes particles
	// that enter Trigger, and half a second of them still makes a single hit.
	auto &particles = fumes.GetNode().Add<engine::Particles>();
	particles.SetEffect("wall-spark");
	particles.Play();
	player.Wait(0.5);
	EXPECT_EQ(Wounds(*monster), 10);
}

TEST_F(Behaviours, RepelTriggersGrowAWhileAfterEachComing) {
	auto &circle = PlaceOn<CircleRepelTrigger>(*monster);
	engine::Node &node = circle.GetNode();
	auto &box = node.Add<BoxRepelTrigger>();
	const auto &round = *node.Get<engine::CircleCollider>();
	const auto &square = node.Add<engine::BoxCollider>();
	circle.EnableTrigger = box.EnableTrigger = true;
	box.SizeX = box.SizeY = 2;
	// Switching the node off and on starts the wait anew. Two turns of 4.9 seconds would make 9.8
	// if the time ran on, yet both shapes are still 0; only the turn of 5.1 passes the five
	// seconds and finds them grown.
	for (const double seconds : {0.1, 4.9, 4.9, 5.1}) {
		node.SetActive(false);
		node.SetActive(true);
		player.Wait(seconds);
		if (seconds > 1) {
			EXPECT_EQ(round.Radius(), seconds > 5 ? 3 : 0);
			EXPECT_EQ(square.Size(), Vec2(seconds > 5 ? 2 : 0));
		}
	}
}

TEST_F(Behaviours, AnElementBuffsAtEveryEntryIfItsAttributeExists) {
	auto &element = PlaceOn<BattleElementTrigger>(*monster);
	player.Wait(0.1);
	// The overlap before this line gives no buff, as no attribute was set. Each of the two returns
	// that follow then adds another 5.
	element.AttrType = 26;
	LeaveAndReturn(element);
	LeaveAndReturn(element);
	EXPECT_EQ(monster->GetAttValue(AttrType::DmgInc), 2 * 5);
}

TEST_F(Behaviours, PicturesTurnHideAndFly) {
	auto &laser = PlaceOn<StaticLaser>(*monster);
	engine::Node &node = laser.GetNode();
	auto &main = node.AddChild("Main").Add<engine::Sprite>();
	for (const char *name : {"effect-star", "effect-leaf"}) {
		main.SetPicture(name);
		laser.MainImg.push_back(main.GetPicture());
	}
	// This short wait moves the looks away from the moments when the page turns. The setup left
	// the second picture showing, so finding the first one proves that the laser has turned it.
	player.Wait(0.03);
	for (const int page : {0, 1, 0}) {
		player.Wait(0.06);
		EXPECT_EQ(main.GetPicture(), laser.MainImg[page]);
	}

	main.GetNode().Add<CheckBattleActionOnBullet>().UnShowInPVPModel = true;
	int ends = 0;
	auto &lob = node.Add<ParabolaLine>();
	lob.StartThrow({0, 0}, {5, 0}, [&] { ++ends; });
	player.Wait(0.5);
	EXPECT_FALSE(main.IsEnabled());
	EXPECT_NEAR(node.WorldPosition().y, 3.75, 0.05);
	player.Wait(1);
	EXPECT_EQ(node.WorldPosition(), Vec2(5, 0));
	// The same component can throw again once it has landed, and a total of 2 means one call for
	// each flight.
	lob.StartThrow({0, 0}, {50, 0}, [&] { ++ends; });
	player.Wait(3.1);
	EXPECT_EQ(ends, 2);
}

TEST_F(Behaviours, SignsAreMadeOnceAndGoWithTheirWearer) {
	EffectHelper &signs = monster->GetEffectHelper();
	// Counts only what is visible in the whole tree, by the beginning of the name, wherever the
	// helper has hung it.
	const auto shown = [this] {
		std::vector<const engine::Node *> nodes;
		player.Engine().world.Root().Each([&](engine::Node &node) {
			for (const char *name : {"miaozhun2", "hudun_01", "EventFlag"})
				if (node.name.starts_with(name) && node.IsActiveInTree())
					nodes.push_back(&node);
		});
		return nodes;
	};
	// Showing twice in a row must still give four nodes, not eight, and showing after hiding must
	// bring back the same number.
	for (const bool isShow : {true, true, false, true}) {
		signs.ShowAimEffect(isShow);
		signs.ShowEventFlag(isShow);
		signs.ShowShieldEffect(isShow, 1);
		signs.ShowShieldNumEffect(isShow, 2);
		player.Wait(0.4);
		EXPECT_EQ(shown().size(), isShow ? 4 : 0);
	}
	monster->EntityObj->SetWorldPosition({2, 3});
	player.Frame();
	for (const engine::Node *sign : shown())
		EXPECT_LT(glm::distance(sign->WorldPosition(), monster->HitPoint()), 2) << sign->name;
	monster->TakeHurt(&Hero(), 9999);
	player.Wait(2);
	EXPECT_TRUE(shown().empty());
	EXPECT_EQ(player.Errors(), std::vector<std::string>{});
}

TEST_F(Behaviours, AStripThatHasSunkOutOfSightGoesToTheTop) {
	engine::Node &strips = Battle().Entities().Root().AddChild("strips");
	for (const float y : {-60, 0, 30}) {
		engine::Node &strip = strips.AddChild("strip");
		strip.SetWorldPosition({0, y});
		auto &sprite = strip.Add<engine::Sprite>();
		sprite.SetPicture("effect-star");
		sprite.size = {30, 30};
	}
	strips.Add<BackgroundScroller>();
	player.Wait(10.2);
	// The lowest strip lands one strip's height above the highest, 30 + 30. The middle one hasn't
	// moved, so strips jump and don't glide.
	EXPECT_NEAR(strips.Children()[0]->WorldPosition().y, 60, 1e-3);
	EXPECT_EQ(strips.Children()[1]->WorldPosition().y, 0);
}
