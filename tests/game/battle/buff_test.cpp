/*
 * Gives buffs from a small table to monsters, the hero and balls, and compares their attributes
 * with worked numbers. Time passes by stepping the carrier's buff component directly, 20 ms a
 * step, so a test can look just before and just after a buff ends. The names in Buff are the row
 * numbers of that table and have to change together with it. Most tests share the same path: set
 * the starting attributes, give the buffs, let time pass, read the results.
 */
#include "battle/buffs/base_buff.h"
#include "battle/buffs/buff_component.h"
#include "battle/effects/battle_effect_component.h"
#include "tests/game/battle/combat_test.h"

using namespace DOvid;
using enum AttrType;

namespace {

enum Buff {
	Might = 1,
	Pulse,
	Burn,
	Wound,
	Heal,
	Frost,
	Stun,
	Stacking,
	Renewing,
	Lasting,
	UntilHurt,
	Lucky,
	Growth,
	SelfEnding,
	Mortal,
	Drawn,
	Unstackable
};

class BuffTest : public CombatTest {
protected:
	void SetUp() override {
		// An effect reads attribute;kind;amount, with | between several. Kind 0 is a share in
		// ten-thousandths, so 17;0;5000 lifts an attack of 100 to 150, and kind 1 is a plain
		// amount. Kind 2 points into HelpParam: a burn takes 1500 / 10000 of the caster's attack,
		// 15 of 100, at each tick.
		UseTable(
			"XBuff",
			"ID^Rate^BuffType^Interval^ApplyTimes^LifeTime^RemoveTime^EffectParam^HelpParam^OverlayType^OverlayNum^"
			"RemoveTimeParam^DeathRemove",
			{"1^-1^1^^^5000^2^17;0;5000^^1^^^", "2^-1^1^1000^3^10000^2^2;1;-50^^1^^^",
			 "3^-1^2^500^^4000^2^2;2;1|26;1;1^17;3;-1500^1^^^", "4^-1^2^^^20^2^2;1;-50^^3^^^",
			 "5^-1^1^^^20^2^2;2;0^3;3;5000^3^^^", "6^-1^2^^^2000^2^28;1;1^^1^^^", "7^-1^1^^^1000^2^35;1;1^^1^^^",
			 "8^-1^1^^^1000^2^17;1;10^^2^3^^", "9^-1^1^^^1000^2^17;1;10^^3^^^", "10^-1^1^^^1000^15^17;1;10^^2^9^^",
			 "11^-1^1^^^-1^10^17;1;10^^1^^2;1;3000^", "12^5000^1^20^400^-1^2^17;1;1^^1^^^",
			 "13^-1^1^^^1000^2^3;1;200|32;1;30^^1^^^", "14^-1^1^^^-1^10^2;1;-900|17;1;10^^1^^2;1;3000^",
			 "15^-1^1^^^-1^2^17;1;10^^1^^^1", "16^-1^1^^^1000^2^999;1;5000^^1^^^", "17^-1^1^^^1000^2^17;1;10^^^^^"});
		BeginOnEmptyField();
	}

	// The hero is the caster for any carrier, so his bonuses are the ones that count. The skill
	// number matters only where buffs are ended by skill.
	void Give(CombatEntity &carrier, int id, int skillInsID = 0) { carrier.AddBuff(id, &Hero(), skillInsID, 0); }
	static size_t Count(const CombatEntity &carrier) { return carrier.GetBuffComponent().Buffs().size(); }
	// Moves this carrier's buffs alone; the rest of the battle stands. A remainder below 20 ms is
	// dropped, and 0 makes no step at all, which leaves just what AddBuff does at once.
	static void Pass(CombatEntity &carrier, int milliseconds) {
		for (int step = 0; step < milliseconds / 20; ++step)
			carrier.GetBuffComponent().OnFixedUpdate();
	}
};

}

TEST_F(BuffTest, EachDoesItsWorkInItsTime) {
	const struct {
		const char *what;
		std::vector<int> buffs;
		int milliseconds;
		// These are values of the monster that carries the buffs; the hero's aren't compared.
		Attributes expected;
		// Bonuses and armour are summed before they're applied: 50 * (1 + 0.5 + 0.25 - 0.25) = 75,
		// which leaves 925. A duration bonus of 5000 makes a burn's 4000 ms into 6000, twelve
		// ticks of 15 in place of eight.
		Attributes monster = {}, hero = {};
	} cases[] = {
		{"a bonus comes at once", {Might}, 4980, {{BasicAtk, 150}}},
		{"and goes on time", {Might}, 5000, {{BasicAtk, 100}}},
		{"the first tick waits an interval", {Pulse}, 980, {{HP, 1000}}},
		{"three ticks, not taken back", {Pulse}, 12000, {{HP, 850}}},
		{"a burn is the caster's attack", {Burn}, 1000, {{HP, 940}, {Burning, 2}}, {}, {{BasicAtk, 200}}},
		{"and goes out after eight ticks", {Burn}, 9000, {{HP, 880}, {Burning, 0}}},
		{"a hostile buff is lengthened", {Burn}, 9000, {{HP, 820}}, {}, {{BuffDurationAdd, 5000}}},
		{"a plain one isn't", {Might}, 5000, {{BasicAtk, 100}}, {}, {{BuffDurationAdd, 5000}}},
		{"bonuses less armour", {Wound}, 0, {{HP, 925}}, {{Shield, 2500}}, {{DmgInc, 5000}, {BuffHurtAdd, 2500}}},
		{"count only for hostile ones", {Pulse}, 1000, {{HP, 950}}, {}, {{DmgInc, 5000}}},
		{"armour doesn't turn damage into healing", {Wound}, 0, {{HP, 500}}, {{HP, 500}, {Shield, 30000}}},
		{"shield points go first", {Wound}, 0, {{HP, 980}, {ShieldHP, 0}}, {{ShieldHP, 30}}},
		{"and may take it all", {Wound}, 0, {{HP, 1000}, {ShieldHP, 30}}, {{ShieldHP, 80}}},
		{"unbeatable", {Wound}, 0, {{HP, 1000}, {ShieldHP, 30}}, {{Unbeatable, 1}, {ShieldHP, 30}}},
		{"a share of the carrier's health", {Heal}, 0, {{HP, 600}}, {{HP, 100}}},
		{"heals only what is missing", {Heal}, 0, {{HP, 1000}}, {{HP, 880}}},
		{"maximum and shield points stay", {Growth}, 2000, {{MaxHP, 1200}, {ShieldHP, 30}}},
		{"frost", {Frost}, 1980, {{Frozen, 1}}},
		{"thaws", {Frost}, 2000, {{Frozen, 0}}},
		{"or is resisted", {Frost}, 0, {{Frozen, 0}}, {{FrozenResist, 1}}},
		{"what was resisted isn't taken back", {Stun}, 1000, {{Dizziness, 1}}, {{Dizziness, 1}, {DizzinessResist, 1}}},
		{"only one", {Might, Might}, 0, {{BasicAtk, 150}}},
		{"up to three", {Stacking, Stacking, Stacking, Stacking}, 0, {{BasicAtk, 130}}},
		{"which end in the same step", {Stacking, Stacking, Stacking}, 1000, {{BasicAtk, 100}}},
		{"another moment outlives its time", {Lasting}, 3000, {{BasicAtk, 110}}},
		{"one that ends itself stops there", {SelfEnding}, 0, {{HP, 100}, {BasicAtk, 100}}},
		{"a deadly tick is the last", {Burn}, 2000, {{HP, 0}, {Burning, 0}}, {{HP, 10}}},
	};
	for (const auto &each : cases) {
		journeys::StopWaves(player);
		// The hero serves all cases. One gives him an attack of 200 and the next counts on 100, so
		// he must be put back before his new values are set.
		Level(Hero());
		Set(Hero(), each.hero);
		// The attributes have to be there before the buffs, since a wound or a resisted frost is
		// settled while the buff is being given.
		MonsterEntity &monster = Dummy(each.monster);
		for (const int id : each.buffs)
			Give(monster, id);
		Pass(monster, each.milliseconds);
		for (const auto &[id, value] : each.expected)
			EXPECT_EQ(monster.GetAttValueF(id), value) << each.what << ": " << NameOf(id);
		EXPECT_EQ(monster.IsTriggerDead, monster.GetAttValue(HP) == 0) << each.what;
	}
}

// The second gift comes at 600 ms and the buff is still there at 1580, past its first 1000, but
// with a single bonus of 10. It ends exactly 1000 ms after it was renewed.
TEST_F(BuffTest, ARenewedBuffStartsItsTimeAnew) {
	MonsterEntity &monster = Dummy();
	Give(monster, Renewing);
	Pass(monster, 600);
	Give(monster, Renewing);
	Pass(monster, 980);
	EXPECT_EQ(monster.GetAttValue(BasicAtk), 110);
	Pass(monster, 20);
	EXPECT_EQ(Count(monster), 0u);
}

TEST_F(BuffTest, MomentsEndOnlyTheBuffsThatAreMeant) {
	MonsterEntity &monster = Dummy();
	BuffComponent &buffs = monster.GetBuffComponent();
	for (const int skill : {1, 2, 3, 4})
		Give(monster, Lasting, skill);
	Give(monster, UntilHurt, 1);
	Give(monster, Mortal, 1);

	// Takes only the Lasting of skill 1, as nothing belongs to 7. UntilHurt and Mortal come from
	// skill 1 too, but this moment isn't theirs.
	buffs.CheckRemove(EBuffRemoveType::RecycleByHero, std::array{1, 7});
	buffs.RemoveBuffBySkillId(Lasting, 3);
	ASSERT_EQ(buffs.GetBuffByID(Lasting).size(), 2u);
	EXPECT_EQ(buffs.GetBuffByID(Lasting)[0]->SkillInsId, 2);
	// Without a list of skills the moment ends the two that are left, those of skills 2 and 4.
	buffs.CheckRemove(EBuffRemoveType::RecycleByHero);
	buffs.ClearDeathBuffs();
	// UntilHurt ends below 3000 / 10000 of the health. At 300 of 1000 it still holds, and one more
	// point of damage ends it.
	monster.TakeHurt(nullptr, 700);
	EXPECT_EQ(Count(monster), 1u);
	monster.TakeHurt(nullptr, 1);
	EXPECT_EQ(Count(monster), 0u);
	EXPECT_EQ(monster.GetAttValue(BasicAtk), 100);
}

TEST_F(BuffTest, ADeniedTickCountsTooAndADrawnAttributeIsTakenBack) {
	MonsterEntity &monster = Dummy();
	Give(monster, Lucky);
	Pass(monster, 20000);
	// The buff has 400 tries at even odds, which makes about 200 points on top of 100. If denied
	// tries weren't counted, the 1000 steps would bring about 400. The margin is four standard
	// deviations of 10.
	EXPECT_NEAR(monster.GetAttValue(BasicAtk), 300, 40);

	const auto sum = [&] {
		float all = 0;
		// Health is left out because a raised maximum isn't taken back, as the case of Growth
		// shows.
		for (const auto &[id, value] : Hero().AttrComponent.AttrSet())
			all += id == HP || id == MaxHP ? 0 : value.CurValue();
		return all;
	};
	const float plain = sum();
	int raised = 0;
	for (int draw = 0; draw < 20; ++draw) {
		Give(Hero(), Drawn);
		// The attribute is drawn by chance and may be one that the sum leaves out, so not every
		// draw has to show. What does show must be gone after the buff's 1000 ms.
		raised += sum() > plain;
		Pass(Hero(), 1000);
		EXPECT_EQ(sum(), plain);
	}
	EXPECT_GT(raised, 0);
}

TEST_F(BuffTest, WhatCannotBeGivenLeavesNothing) {
	MonsterEntity &monster = Dummy();
	Give(monster, Unstackable);
	Give(monster, 999);
	EXPECT_EQ(Count(monster), 0u);
	EXPECT_EQ(ErrorsWith("Invalid buffInfo.OverlayType:0 buffID:17"), 1);

	BaseBallEntity &ball = Ball();
	ball.SetActive(true);
	ball.AddBuff(Frost, &Hero(), 0, 0);
	ball.AddBuff(Stacking, &Hero(), 0, 0);
	// A ball takes the plain buff and refuses the frost.
	EXPECT_EQ(ball.GetAttValue(Frozen), 0);
	EXPECT_EQ(ball.GetAttValue(BasicAtk), 110);

	Battle().Entities().ReleaseMonster(monster);
	Give(monster, Renewing); // as a late hit would
	// The field hands out the released monster again. Without this check the count could come from
	// another object and prove nothing about the late buff.
	ASSERT_EQ(&Dummy(), &monster);
	EXPECT_EQ(Count(monster), 0u);
}

TEST_F(BuffTest, AWoundReddensTheScreenAndAHealDoesNot) {
	const auto &screen = *player.Engine().world.Root().GetBelow<BattleEffectComponent>();
	// At full health there would be nothing to heal, and a quiet screen would tell nothing.
	Set(Hero(), {{HP, 100}});
	Give(Hero(), Heal);
	EXPECT_EQ(screen.BloodAmount(), 0);
	Give(Hero(), Wound);
	EXPECT_GT(screen.BloodAmount(), 0);
}

TEST_F(BuffTest, ABallKeepsItsOwnFromThrowToThrow) {
	BaseBallEntity &ball = Ball();
	ball.OnActive();
	ball.AddBuff(Mortal, &Hero(), 0, 0);
	ball.OnRelease();
	ball.OnActive();
	// 110 means that the bonus was neither lost at the release nor given a second time at the next
	// throw.
	EXPECT_EQ(ball.GetAttValue(BasicAtk), 110);
}
