/*
 * Builds skills out of short rows of table text, lets them act in a running battle and judges them
 * mostly by the health the hero or a monster has lost. A test hands its rows to BeginWith first,
 * because that call also starts the battle and clears the field; then it spawns monsters, gives or
 * casts skills by their row numbers and lets time pass. Skills may cast by themselves, answer an
 * event or be started by Cast, and their effects may come some frames later, hence the waits
 * before the counts.
 */
#include "tests/game/battle/skill_test.h"

#include "battle/balls/base_ball_entity.h"
#include "battle/buffs/buff_component.h"
#include "battle/skills/damage_args.h"
#include "battle/skills/skill_ai_component.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/skills/skill_list_tool.h"
#include "battle/systems/selected_system.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"

using namespace DOvid;
using enum AttrType;

namespace {

// The amount of 1 makes the hero's wounds a count of casts. A row that uses this text still has to
// bring its own cooldown and charge times.
const std::string Smite =
	" SkillType=16 SkillActionType=1 AutoRelease=1 TargetType=4 AttrDamage=17;1;1"; // the hero, by 1
// A passive skill for a given target. It has no damage of its own, so a row adds AttrDamage where
// wounds are to be counted: 17;1;70 takes a flat 70, while a middle number of 0 makes the last one
// a share in ten-thousandths.
const std::string Hit = " SkillType=12 SkillActionType=2 TargetType=1";

}

// The charge and the delay are taken off SkillCD before the speed divides it: 1000 - 200 - 300
// leaves 500, and an AtkSpeed of 5000 adds half again, so 500 / 1.5 gives 333. A bonding skill
// ignores the speed and stays at 500.
TEST_F(SkillTest, CooldownIsWhatChargeAndDelayLeaveAtTheOwnersSpeed) {
	BeginWith({"ID=1 SkillCD=1000 DelayShotTime=200 ChargeTime=300" + Smite,
			   "ID=2 SkillCD=300 DelayShotTime=200 ChargeTime=200" + Smite});
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	BaseSkill &skill = Give(monster, 1), &bonding = Give(monster, 1);
	bonding.IsBondingSkill = true;
	// 300 - 200 - 200 would be -100; a cooldown doesn't sink below 50.
	EXPECT_EQ(Give(monster, 2).CurrCDTime(), 50);
	Set(monster, AtkSpeed, 5000);
	EXPECT_EQ(skill.CurrCDTime(), 333);
	EXPECT_EQ(bonding.CurrCDTime(), 500);
	// At -10000 the speed would come to nothing and the division with it, so the test asks just
	// for a cooldown that is no shorter than the plain 500.
	Set(monster, AtkSpeed, -10000);
	EXPECT_GE(skill.CurrCDTime(), 500);
}

TEST_F(SkillTest, ActiveSkillKeepsItsBeatAfterTheFirstCooldownAndRestsWhileFrozen) {
	BeginWith({"ID=1 InitCD=3000 SkillCD=1500 ChargeTime=500" + Smite});
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	Give(monster, 1);
	// Wait counts unscaled seconds, so game seconds are divided by the time scale. The result is
	// the running total of wounds, not those of the last span.
	const auto woundsAfter = [&](double gameSeconds) {
		player.Wait(gameSeconds / player.Engine().clock.timeScale);
		return Wounds(Hero());
	};
	EXPECT_EQ(woundsAfter(2.9), 0);
	EXPECT_EQ(woundsAfter(0.3), 1);
	// Ten more casts in ten seconds: after the first cooldown the beat is 1500 less the 500 of the
	// charge, one cast a second.
	EXPECT_EQ(woundsAfter(10), 11);
	Set(monster, Frozen, 1);
	EXPECT_EQ(woundsAfter(3), 11);
}

TEST_F(SkillTest, AnAISwitchedOffStaysOffThroughAChoice) {
	BeginWith({"ID=1 InitCD=100 SkillCD=9000" + Smite});
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	Give(monster, 1);
	monster.GetSkillComponent().SetAIActive(false);
	// The start of a choice reaches the AI while it is already off. With a first cooldown of 100
	// ms, two seconds would show a cast if this call had woken it.
	monster.GetSkillComponent().AIComponent->OnSelectSkillBegin();
	player.Wait(2);
	EXPECT_EQ(Wounds(Hero()), 0);
	monster.GetSkillComponent().SetAIActive(true);
	player.Wait(2);
	EXPECT_GT(Wounds(Hero()), 0);
}

// Both skills are ready after a millisecond, and the charge of 1000 keeps the second waiting. Row
// 2 goes first for its lower SkillOrder, although it was given last. The long SkillCD holds each
// to one cast, so two wounds mean one from each.
TEST_F(SkillTest, OneCastAtATimeInTheOrderOfTheRows) {
	BeginWith({"ID=1 SkillOrder=2 InitCD=1 SkillCD=99000 ChargeTime=1000" + Smite,
			   "ID=2 SkillOrder=1 InitCD=1 SkillCD=99000 ChargeTime=1000" + Smite});
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	Give(monster, 1);
	Give(monster, 2);
	player.Wait(1.3);
	EXPECT_EQ(Wounds(Hero()), 1);
	EXPECT_EQ(monster.GetSkillComponent().LastSkill->ID, 2);
	player.Wait(1);
	EXPECT_EQ(Wounds(Hero()), 2);
}

TEST_F(SkillTest, MonsterKilledWhileChargingCastsAgainInItsNextLife) {
	BeginWith({"ID=1 InitCD=1 SkillCD=99000 ChargeTime=5000" + Smite});
	MonsterEntity &first = Spawn(Dummy, 3, 7);
	Give(first, 1);
	player.Wait(0.3);
	ASSERT_TRUE(first.GetSkillComponent().IsAttacking());
	// The blow takes all its health in the middle of the charge. The six seconds that follow
	// outlast the 5000 ms charge, so a cast that survived its owner would show as a wound.
	first.TakeHurt(nullptr, 1000);
	player.Wait(6);
	EXPECT_EQ(Wounds(Hero()), 0);

	MonsterEntity &second = Spawn(Dummy, 3, 7);
	// The second life must be in the same object, or the test would say nothing about what the
	// first left behind in it.
	ASSERT_EQ(&second, &first) << "something still refers to it";
	Give(second, 1);
	player.Wait(6);
	EXPECT_EQ(Wounds(Hero()), 1);
}

TEST_F(SkillTest, HitLandsThoughItsSkillWasTakenAwayMeanwhile) {
	BeginWith({"ID=1 AttrDamage=17;1;70" + Hit});
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	// With no time to wait, Cast returns before the hit has landed, and the skill is removed in
	// between. The wound must therefore not depend on the skill still being in its owner's list.
	Cast(Hero(), 1, &monster, 0);
	Hero().GetSkillComponent().RemoveSkill(1);
	EXPECT_EQ(Wounds(monster), 0);
	player.Wait(0.1);
	EXPECT_EQ(Wounds(monster), 70);
}

TEST_F(SkillTest, PassiveSkillDoesNotTriggerItself) {
	BeginWith(
		{"ID=1 SkillType=103 SkillActionType=2 Condition=124 TypeParams=2;1;-10"}); // loses health on losing health
	Give(Hero(), 1);
	Hero().TakeHurt(nullptr, 1);
	// 1 from the blow and 10 from the skill's answer to it. If that loss triggered the skill
	// again, the count would go on past 11.
	EXPECT_EQ(Wounds(Hero()), 11);
}

// 5000 against a health of 1000 would kill at once; the monster's skill 2 leaves it 1. It doesn't
// help a second time, so the next hit kills.
TEST_F(SkillTest, DeathBlowSavesOnceFromEachSkill) {
	BeginWith({"ID=1 AttrDamage=17;1;5000" + Hit, "ID=2 SkillType=21 SkillActionType=2 Condition=136 TargetType=2"});
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	Give(monster, 2);
	Cast(Hero(), 1, &monster, 0.3);
	EXPECT_EQ(Health(monster), 1);
	Cast(Hero(), 1, &monster);
	EXPECT_TRUE(monster.IsDead());
}

// A follow-up is a pair of condition and skill: 9028;1 casts skill 1 when row 9028 holds. Freezing
// the monster triggers skill 2, whose follow-up adds 100 to the first 10. The next cast of skill 3
// finds the monster frozen and adds 10 + 100, which makes 220.
TEST_F(SkillTest, FollowUpsComeOfTriggersHitsShotsAndCombos) {
	AddRows("SkillCondition", {"ID=9028 Type=2 Condition=28 Params=1"});
	BeginWith({"ID=1 AttrDamage=17;1;100" + Hit,
			   "ID=2 Condition=137 NextId=1;1 SkillType=21 SkillActionType=2 TargetType=1",
			   "ID=3 AttrDamage=17;1;10 NextId=9028;1" + Hit, "ID=4 SkillType=103 TypeParams=16;1;1",
			   "ID=5 NextId=1;4" + Hit, "ID=6 InitCD=1 SkillCD=99000 ComboSklls=1;4|9028;4" + Smite});
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	Cast(Hero(), 3, &monster);
	EXPECT_EQ(Wounds(monster), 10) << "it isn't frozen";
	Give(Hero(), 2);
	Set(monster, Frozen, 1);
	player.Wait(0.1);
	EXPECT_EQ(Wounds(monster), 110);
	Cast(Hero(), 3, &monster);
	EXPECT_EQ(Wounds(monster), 220);

	// Skill 4 raises this attribute by a flat 1, so its value counts how often skill 4 came as a
	// follow-up.
	const AttrType counter{16};
	const Vec2 places[] = {{0, 0}, {1, 1}};
	Give(Hero(), 5).OnShootFinished({});
	Give(Hero(), 5).OnShootFinished(places);
	EXPECT_EQ(Hero().GetAttValue(counter), 2);
	Give(Hero(), 6);
	player.Wait(0.5);
	EXPECT_EQ(Hero().GetAttValue(counter), 3) << "of two combos the condition of one holds";
}

TEST_F(SkillTest, ActiveSkillLeavesItsBuffsOnWhomItHitsUntilTheyLeaveItsArea) {
	AddRows("XBuff", {"ID=9001 Rate=-1 OverlayType=1 BuffType=2 RemoveTime=1 LifeTime=-1 EffectParam=16;1;5"});
	BeginWith({"ID=1 SkillType=5 SkillActionType=1 BuffId=9001;9001 BuffCondition=1|404"});
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	BaseSkill &skill = Give(Hero(), 1);
	skill.OnCollisionEnter({.Attacker = Hero(), .Target = monster});
	EXPECT_EQ(monster.GetBuffComponent().Buffs().size(), 1u);
	// A second skill from the same row is still another skill: leaving its area doesn't take away
	// the buff that the first one laid.
	Give(Hero(), 1).OnCollisionLeave(&monster);
	EXPECT_EQ(monster.GetBuffComponent().Buffs().size(), 1u) << "another skill's area";
	skill.OnCollisionLeave(&monster);
	EXPECT_TRUE(monster.GetBuffComponent().Buffs().empty());
}

// Item 9002 is chosen twice and so stands at its second level, where skill 4 has taken the place
// of skill 3. With skills 1 and 2 of item 9001 that makes three new passive skills. A hit by its
// ball then adds 1 + 100; skill 3 would have added 10.
TEST_F(SkillTest, ChoicesLeaveEachItemItsSkillsOnceAndABallAnswersOnlyWithItsOwn) {
	AddRows("BattleItems",
			{"ID=9001 Type=4 SkillEffect=1;2", "ID=9002 Type=1 Prefab=ball-fire;trail-fire SkillEffect=3|4"});
	BeginWith({"ID=1 Condition=121 AttrDamage=17;1;1" + Hit, "ID=2" + Hit,
			   "ID=3 Condition=121 AttrDamage=17;1;10" + Hit, "ID=4 Condition=121 AttrDamage=17;1;100" + Hit});
	SelectedSystem &held = Battle().GetSystem<SelectedSystem>();
	const size_t before = Hero().GetSkillComponent().PassiveSkills().size();
	for (const int id : {9001, 9002, 9002}) {
		Battle().SelectSkillBegin();
		held.AddBattleItemCfg(*JXLite::VadoZavu::TableMgr().GetTableData<Main::BattleItemsCfg>(id));
		Battle().SelectSkillEnd();
	}
	Hero().GetBallComponent().Enabled = false;
	EXPECT_EQ(Hero().GetSkillComponent().PassiveSkills().size() - before, 3u);

	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	BaseBallEntity *ball = Hero().GetBallComponent().GetBallByEquipInsID(held.SelectedBalls.back()->SelectInsId);
	Battle().Conditions().OnWhenHitEnemy({.Ball = ball}, monster);
	player.Wait(0.1);
	EXPECT_EQ(Wounds(monster), 101) << "the prop's and the ball's second level, and no spark's";
}

TEST_F(SkillTest, RowsThatMakeNoSkillAreToldOf) {
	BeginWith({"ID=1 SkillType=15 SkillActionType=1", "ID=2 SkillType=12 SkillActionType=7"});
	// AddSkill is called directly because Give throws when no skill comes back. Numbers 0 and 404
	// have no row here, and rows 1 and 2 have a type or an action type that can't be made.
	for (const int id : {0, 1, 2, 404})
		EXPECT_EQ(Hero().GetSkillComponent().AddSkill(id), nullptr) << id;
	EXPECT_EQ(ErrorsWith("创建技能1失败，未实现技能类型:15"), 1);
}

TEST_F(SkillTest, ASetOfSkillsReplacesTheOldAndTellsItsReach) {
	const std::string active = " SkillActionType=1 TargetType=1 SkillCD=60000 InitCD=60000";
	BeginWith({"ID=1 SkillType=16 AttRange=3 AttrDamage=17;1;10" + active,
			   "ID=2 SkillType=16 AttRange=8 AttrDamage=17;0;5000" + active, "ID=3 SkillType=16" + active});
	SkillComponent &skills = Hero().GetSkillComponent();
	skills.SetSkills(std::array{1, 2, 3});
	EXPECT_TRUE(skills.PassiveSkills().empty());
	// The hero may stop at the shortest range, 3, while the longest is 8. Row 3 names no range and
	// must not pull the shortest down to 0.
	EXPECT_EQ(skills.GetArriveDistance(), 3);
	EXPECT_EQ(skills.GetMaxAttackRange(), 8);
	EXPECT_FALSE(skills.GetSkillByID(1, ESkillActionType::Passive));
	EXPECT_EQ(skills.GetSkillByID(1, ESkillActionType::Initiative)->GetAttrDamage(), 10);
	// A middle number of 0 in AttrDamage makes the amount a share: 5000 / 10000 is 0.5.
	EXPECT_EQ(skills.GetSkillByID(2)->GetAttrDamage(), 0.5f);
}

TEST_F(SkillTest, SkillsAlsoComeWithEquipmentAndCanBeCastFromOutside) {
	UseTable("XEquip", "ID^Skill", {"1^0;1"});
	// The cooldowns of 60000 keep the skill from casting by itself during the test, so the second
	// monster can come only from the call below.
	BeginWith({"ID=1 SkillType=6 SkillActionType=1 SkillCD=60000 InitCD=60000 TypeParams=9002;2;0",
			   "ID=2 SkillType=16 SkillActionType=2"});
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	monster.UpdateProps(1, false);
	Hero().UpdateProps(1, false);
	EXPECT_TRUE(Hero().GetSkillComponent().HasSkill(1));
	monster.Start(monster.GetSkillComponent().DoSummonSkillAsync());
	player.Wait(2);
	EXPECT_EQ(Battle().Entities().Monsters().size(), 2u);
	EXPECT_FALSE(monster.GetSkillComponent().IsAttacking());

	// The list is added twice over and marked as bonding, hence two skills from the one number.
	SkillListTool::TargetAddSkill(std::array<CombatEntity *, 1>{&monster}, std::array{2}, 2, true);
	EXPECT_EQ(std::ranges::count(monster.GetSkillComponent().PassiveSkills(), true, &BaseSkill::IsBondingSkill), 2);
}
