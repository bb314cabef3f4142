/*
 * Casts the skill kinds one after another and checks what each does to wounds, attributes, buffs,
 * balls and summoned monsters. Each test starts a battle from a few skill rows, gives the skills
 * to the hero or to monsters, casts them and looks at the outcome after a timed wait. The last
 * test runs nearly the whole range of kinds from bare rows and asks just that each cast comes to
 * an end.
 */
#include "tests/game/battle/skill_test.h"

#include "battle/balls/ball_peripherals_item.h"
#include "battle/balls/base_ball_entity.h"
#include "battle/buffs/buff_component.h"
#include "battle/effects/effect_manager.h"
#include "battle/entities/hero/hero_death_component.h"
#include "battle/entities/monster/monster_move_component.h"

using namespace DOvid;
using enum AttrType;

namespace {

// The leading space keeps this apart from the setting it is appended to, as in AtNearest.
const std::string Passive = " SkillActionType=2";
const std::string AtNearest = " TargetType=1 FilterCondition=2;1 AttRange=40";

}

TEST_F(SkillTest, ShootingKindsFireTheirBulletGroup) {
	const std::string cinder = Passive + AtNearest + " BulletConfig=N_cinder AttrDamage=17;1;10";
	BeginWith({"ID=1 SkillType=1" + cinder, "ID=4 SkillType=4" + cinder, "ID=5 SkillType=5" + cinder,
			   "ID=14 SkillType=14" + cinder});
	for (const int id : {1, 4, 5, 14}) {
		MonsterEntity &monster = Spawn(Dummy, 3, 5);
		BaseSkill &skill = Give(monster, id);
		if (id != 14) // which looks for its target itself
			skill.UpdateTarget();
		// Wounds add up over the loop, so each kind is judged by the difference it makes.
		const int before = Wounds(Hero());
		// No target is passed, so the shot depends on the one the skill has looked up.
		skill.StartCast({}, nullptr);
		player.Wait(4);
		EXPECT_EQ(Wounds(Hero()) - before, 10) << id;
	}
}

TEST_F(SkillTest, TargetSkillGivesUpWithNobodyAlive) {
	BeginWith({"ID=1 SkillType=14 ChargeTime=1000" + Passive + AtNearest});
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	monster.TakeHurt(nullptr, 1000);
	// Done at once despite a charge of a second: with the one monster dead, the skill gives up
	// before it waits.
	EXPECT_TRUE(Give(Hero(), 1).Cast({}, monster).IsDone());
}

TEST_F(SkillTest, AssignedHitCarriesTheBallsSide) {
	BeginWith({"ID=1 SkillType=12 AttrDamage=17;1;10" + Passive});
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	Set(monster, LeftShieldHp, 1);
	BaseBallEntity *ball = Battle().Entities().CreateBallEntity(1001, Hero());
	// Two hits of 10 come from opposite sides. The left shield, though worth a single point,
	// swallows one of them, so 10 is left.
	for (const Vec2 side : {Vec2{-1, 0}, Vec2{1, 0}})
		Give(Hero(), 1).StartCast({.Ball = ball, .HitDirection = side}, &monster);
	player.Wait(0.1);
	EXPECT_EQ(Wounds(monster), 10);
}

TEST_F(SkillTest, SelectSkillHitsAllItsTargetsOrRaisesItsBall) {
	BeginWith(
		{"ID=1 SkillType=16 TargetType=1 FilterCondition=2;2 AttRange=40 AttrDamage=17;1;10 ChargeTime=300" + Passive,
		 "ID=2 SkillType=16 TargetType=3 AttrDamage=1;1;700" + Passive});
	MonsterEntity &near = Spawn(Dummy, 3, 5), &further = Spawn(Dummy, 3, 7), &farthest = Spawn(Dummy, 3, 9);
	Cast(Hero(), 1);
	EXPECT_EQ(Wounds(near), 0);
	player.Wait(0.3);
	// FilterCondition=2;2 takes the two nearest, so the third monster stays unhurt.
	EXPECT_EQ((std::vector{Wounds(near), Wounds(further), Wounds(farthest)}), (std::vector{10, 10, 0}));

	BaseBallEntity &ball = *Battle().Entities().CreateBallEntity(1001, Hero());
	BaseSkill &skill = Give(Hero(), 2);
	// The cast names no ball; the skill finds its own through the instance ID listed here.
	ball.SkillInsIDS.push_back(skill.InsID);
	skill.StartCast({}, nullptr);
	player.Wait(0.1);
	// Subtracting the hero's value leaves what the skill itself has added.
	EXPECT_EQ(ball.GetAttValue(DmgInc) - Hero().GetAttValue(DmgInc), 700);
}

TEST_F(SkillTest, MeleeIsForAMonsterThatHasComeToStay) {
	// The long SkillCD allows each monster one attack within the test.
	BeginWith({"ID=1 SkillType=2 SkillActionType=1 InitCD=1 SkillCD=99000 AttrDamage=17;1;10"});
	MonsterEntity &far = Spawn(Stayer, 0, 8), &near = Spawn(Stayer, 3, 3), &doomed = Spawn(Stayer, 5, 3);
	for (MonsterEntity *monster : {&far, &near, &doomed})
		Give(*monster, 1);
	player.Wait(0.25);
	ASSERT_TRUE(doomed.GetSkillComponent().IsAttacking());
	doomed.TakeHurt(nullptr, 1000);
	player.Wait(1.5);
	// Of three monsters one lands its hit: the far one has not come to stay, and the doomed one
	// dies in the middle of its attack.
	EXPECT_EQ(Wounds(Hero()), 10);
	EXPECT_FALSE(near.GetSkillComponent().IsAttacking());

	Cast(Spawn(Dummy, 6, 8), 1);
	// The message says that the attack mode set for monster 9001 does not match the skill.
	EXPECT_EQ(ErrorsWith("怪物9001配置的攻击方式与技能$1不匹配"), 1);
}

TEST_F(SkillTest, ChargeLastsWhileTheHeroMoves) {
	BeginWith({"ID=1 SkillType=3" + Passive});
	const engine::Task<> charge = Give(Hero(), 1).Cast({}, nullptr);
	player.Wait(0.1);
	EXPECT_TRUE(charge.IsDone()) << "the charge-up leaves him idle";
	Cast(Spawn(Dummy, 3, 7), 1);
	// The message says that the charging unit is not a monster. The count covers both casts, so
	// just one of them is reported.
	EXPECT_EQ(ErrorsWith("冲锋单位不是怪物!"), 1);
}

TEST_F(SkillTest, ThingLeftBehindHitsEachWhoTouchesItOnce) {
	BeginWith({"ID=1 SkillType=9 BulletConfig=briar-aura AddTarget=2 AttrDamage=17;1;10" + Passive});
	MonsterEntity &carrier = Spawn(Dummy, 3, 7), &neighbour = Spawn(Dummy, 4, 7), &far = Spawn(Dummy, 0, 7);
	// Without a target nothing is left behind; the wounds below come from the second cast alone.
	Cast(Hero(), 1, nullptr);
	Cast(Hero(), 1, &carrier, 0.5);
	// Half a second of contact still costs each of them a single hit.
	EXPECT_EQ((std::vector{Wounds(carrier), Wounds(neighbour), Wounds(far)}), (std::vector{10, 10, 0}));

	ASSERT_TRUE(carrier.EntityObj->GetBelow<DerivativeItem>(true));
	Battle().Entities().ReleaseAllMonsterEntity();
	EXPECT_FALSE(carrier.EntityObj->GetBelow<DerivativeItem>(true)) << "it would come back with the next life";
}

TEST_F(SkillTest, PulsesOutlastTheirCast) {
	BeginWith({"ID=1 SkillType=19 SkillEffect=101 TypeParams=3;600 SkillPosition=1" + Passive + AtNearest});
	Spawn(Dummy, 3, 7);
	player.Wait(1);
	Cast(Hero(), 1, nullptr, 0);
	// Removed while pulses are still due, which must not cut them short.
	Hero().GetSkillComponent().RemoveSkill(1);
	std::vector<int> pulses; // in tenths of a second
	// 3;600 means three pulses 600 milliseconds apart, which is 36 frames at 60 a second, so
	// frames 0, 36 and 72 give 0, 6 and 12. The 240 frames leave room for a fourth to show itself.
	for (int frame = 0; frame < 240; ++frame) {
		const size_t shown = Battle().Effects().AllEft().size();
		player.Frame();
		if (Battle().Effects().AllEft().size() > shown)
			pulses.push_back(frame / 6);
	}
	EXPECT_EQ(pulses, (std::vector{0, 6, 12}));
}

TEST_F(SkillTest, KindsThatChangeTheirOwnSide) {
	BeginWith({"ID=1 SkillType=105" + Passive, "ID=2 SkillType=103 TypeParams=17;0;5000" + Passive,
			   "ID=3 SkillType=106 TargetType=2 FilterCondition=2;1 TypeParams=2;50" + Passive,
			   "ID=4 SkillType=21 SkillActionType=1 AutoRelease=1 TargetType=2",
			   "ID=5 SkillType=16 Condition=101 TargetType=4 AttrDamage=17;1;10" + Passive});
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	Give(monster, 4);
	Cast(monster, 2);
	Cast(monster, 2);
	// Two casts of 5000 add half of the same base each: 100 becomes 200, where compounding would
	// make 225.
	EXPECT_EQ(monster.GetAttValue(AttrType{17}), 200);
	EXPECT_FALSE(monster.GetSkillComponent().LastSkill);

	Cast(monster, 3);
	Cast(Hero(), 3);
	EXPECT_EQ(static_cast<HeroDeathComponent *>(Hero().GetDeathComponent())->Resurrections, (std::vector{50, 50}));

	// The fraction shows that the whole of its health is taken; losing just 12 points would leave
	// it alive with 0.3.
	Set(monster, HP, 12.3f);
	Give(monster, 5);
	Cast(monster, 1);
	EXPECT_TRUE(monster.IsDead());
	EXPECT_EQ(Wounds(Hero()), 10) << "its death is heard once";
}

TEST_F(SkillTest, AreaBuffReachesHeroesInRange) {
	AddRows("XBuff", {"ID=9001 Rate=-1 OverlayType=1 BuffType=2 RemoveTime=2 LifeTime=9000 EffectParam=16;1;5"});
	BeginWith({"ID=1 SkillType=22 AttRange=10 TypeParams=9001" + Passive});
	Cast(Spawn(Dummy, 3, 9), 1);
	// The first caster stands in row 9, beyond the range of 10; the second in row 4 is within it.
	EXPECT_TRUE(Hero().GetBuffComponent().GetBuffByID(9001).empty());
	Cast(Spawn(Dummy, 3, 4), 1);
	EXPECT_EQ(Hero().GetBuffComponent().GetBuffByID(9001).size(), 1u);
}

TEST_F(SkillTest, SummonedMonstersTakeTheCellsThatAreFree) {
	// Halves go to the even side; a cell that is taken, one outside, a short row and an unknown monster are passed
	// over.
	BeginWith(
		{"ID=1 SkillType=6 TypeParams=9002;2.5;-0.5|9001;1.5;0|9001;9;0|9001;1|404;1;0|9001;-1;2|9003;-1;2" + Passive});
	MonsterEntity &caller = Spawn(Dummy, 3, 6);
	Cast(caller, 1);
	std::vector<std::array<int, 3>> called;
	for (const MonsterEntity *monster : Battle().Entities().Monsters())
		if (monster != &caller && !monster->IsDead())
			called.push_back(
				{monster->ID, monster->CellPos().x - caller.CellPos().x, monster->CellPos().y - caller.CellPos().y});
	EXPECT_EQ(called, (std::vector<std::array<int, 3>>{{Stayer, 2, 0}, {Big, -1, 2}}));
}

TEST_F(SkillTest, SummonedBallsStartWhereTheBallHasStruck) {
	BeginWith({"ID=1 SkillType=7 TypeParams=1001;2.9;0;1" + Passive, "ID=2 SkillType=7 TypeParams=1001;2" + Passive});
	const HitInfo hit{
		.Ball = Battle().Entities().CreateBallEntity(1001, Hero()), .HitPoint = {1, 2}, .OutDirection = {1, 0}};
	// Counted after the striking ball was made, so the difference is just the summoned ones.
	const auto before = std::ssize(Battle().Entities().BallEntities());
	Give(Hero(), 1).StartCast(hit, nullptr);
	const auto &balls = Battle().Entities().BallEntities();
	// The count of 2.9 is cut to 2, not rounded to 3.
	ASSERT_EQ(std::ssize(balls) - before, 2);
	EXPECT_EQ(balls.back()->Position(), Vec2(1, 2));
	EXPECT_EQ(balls.back()->Direction(), Vec2(1, 0));

	// This row stops after the count and is refused as a wrong parameter; the plain cast after it
	// carries no striking ball and is reported too.
	Give(Hero(), 2).StartCast(hit, nullptr);
	Cast(Hero(), 1);
	EXPECT_EQ(ErrorsWith("SummonBallSkill: 参数错误, skillID: 2"), 1);
	EXPECT_EQ(ErrorsWith("找到对应的弹珠"), 1);
}

// Rows with nothing but their type, in the wrong hands and without a target: each may complain, and all must end.
TEST_F(SkillTest, EveryKindGetsThroughACastOfABareRow) {
	std::vector<int> types{103, 106, 998, 999};
	for (int type = 1; type <= 23; ++type)
		if (type != 15)
			types.push_back(type);
	std::vector<std::string> rows;
	for (const int type : types)
		rows.push_back(fmt::format("ID={0} SkillType={0} SkillActionType=2 TargetType=1 SkillPosition=1", type));
	BeginWith(rows);
	CombatEntity *hero = &Hero(), *monster = &Spawn(Dummy, 3, 7), *nobody = nullptr;
	// The task keeps references to the skill and the counter, so the counter is declared outside
	// the loop and outlives a cast that runs late. The lambda captures nothing that could go away
	// before the task ends.
	const auto cast = [](BaseSkill &skill, CombatEntity *target, int &ended) -> engine::Task<> {
		co_await skill.Cast({}, target);
		++ended;
	};
	int ended = 0;
	for (const int type : types) {
		ended = 0;
		// Both sides cast with an opponent and with nobody, which makes the four endings expected
		// below.
		for (const auto &[owner, target] :
			 {std::pair{hero, monster}, {hero, nobody}, {monster, hero}, {monster, nobody}})
			Battle().Start(cast(Give(*owner, type), target, ended));
		player.Wait(2.5);
		EXPECT_EQ(ended, 4) << "type " << type;
	}
}
