/*
 * Works out single hits with TDamageSystem::Process and compares the whole result: damage, healing
 * and kind. The fixture's skill row is wrapped in a PlainSkill for each hit, so a test can change
 * the row between two strikes. Process only reports and takes no health, which lets one monster
 * stand through many hits. Later tests cover shared damage and the places where a cast's effects
 * appear.
 */
#include "battle/buffs/buff_component.h"
#include "battle/effects/effect_manager.h"
#include "battle/skills/damage_system.h"
#include "battle/skills/skill_component.h"
#include "tests/game/battle/combat_test.h"

using namespace DOvid;
using enum AttrType;
using Hurt = EHurtType;

namespace DOvid {
// GoogleTest finds this through the namespace of its argument, so it has to stand in DOvid and not
// in the unnamed namespace below.
void PrintTo(const DamageResult &result, std::ostream *out) {
	*out << result.Damage << " damage, " << result.BloodSuck << " healed, kind " << static_cast<int>(result.HurtType);
}
}

namespace {

// The way a hit travels, not the side it lands on: Down meets the front shield and Up comes from
// behind.
constexpr Vec2 Down{0, -1}, Up{0, 1}, Left{-1, 0}, Right{1, 0};
// Rates count in ten-thousandths, so this one leaves nothing to luck.
constexpr float Always = 10000;

class DamageTest : public CombatTest {
protected:
	// A strike has no ball, so side shields don't stop it.
	DamageResult Strike(CombatEntity &attacker, CombatEntity &target) {
		PlainSkill skill(row, attacker);
		return TDamageSystem::Process({.Skill = &skill, .Attacker = attacker, .Target = target});
	}

	// With the 100 attack of a levelled fighter this row makes a hit of 300, the number that the
	// cases below start from.
	Main::SkillCfg row = [] {
		Main::SkillCfg flat;
		flat.AttrDamage = {17, 1, 300};
		return flat;
	}();
};

}

TEST_F(DamageTest, EveryRuleHasItsPlaceInTheOrder) {
	BeginOnEmptyField();
	// Bonuses and armour are summed, then a crit multiplies: 300 × (1 + 0.1 + 0.2 - 0.2) × 1.5 =
	// 495. Poison multiplies two rates, 0.2 × 0.5 = 0.1, which gives 330. A sum below zero or a
	// fraction of a point becomes 1, but armour of exactly 10000 leaves 0. Blood suck heals a
	// quarter of 300, which is 75.
	const struct {
		const char *what;
		DamageResult result;
		Attributes hero = {}, monster = {};
		// Without a value there is no ball at all; an empty list is a ball that adds nothing but
		// can be stopped by a shield.
		std::optional<Attributes> ball = {};
		Vec2 side = Down;
		float addition = 0;
		ESkillCrit crit = ESkillCrit::Unset;
		bool isBonding = false;
	} cases[] = {
		{"plain", {300, 0, Hurt::Damage}},
		{"bonuses and armour are summed",
		 {495, 0, Hurt::Crit},
		 {},
		 {{Shield, 2000}},
		 Attributes{{CritRate, Always}, {CritDmg, 5000}, {DmgInc, 1000}},
		 Down,
		 0.2f},
		{"a ball adds its own to the hero's", {450, 0, Hurt::Damage}, {{DmgInc, 2500}}, {}, Attributes{{DmgInc, 2500}}},
		{"thorns", {375, 0, Hurt::Damage}, {}, {{Shield, -2500}}},
		{"poison adds a tenth", {330, 0, Hurt::Damage}, {{EnemyPoisoningHurtAdd, 2000}}, {{Poisoning, 5000}}},
		{"no overflow", {30300, 0, Hurt::Damage}, {{EnemyPoisoningHurtAdd, 100000}}, {{Poisoning, 100000}}},
		{"armour never heals", {1, 0, Hurt::Damage}, {}, {{Shield, 30000}}},
		{"a scratch is 1", {1, 0, Hurt::Damage}, {}, {{Shield, 9990}}},
		{"whole armour", {0, 0, Hurt::Damage}, {}, {{Shield, 10000}}},
		{"unbeatable", {0, 0, Hurt::Unbeatable}, {{CritRate, Always}}, {{Unbeatable, 1}}},

		{"blind comes first", {0, 0, Hurt::Blind}, {{Blind, 1}}, {{Dodge, Always}}},
		{"then the dodge", {0, 0, Hurt::Dodge}, {}, {{Dodge, Always}, {FrontShieldHp, 1}}, Attributes{}},
		{"front shield", {0, 0, Hurt::FrontShieldHp}, {}, {{FrontShieldHp, 1}}, Attributes{}},
		{"left shield", {0, 0, Hurt::LeftShieldHp}, {}, {{LeftShieldHp, 5}}, Attributes{}, Left},
		{"right shield", {0, 0, Hurt::RightShieldHp}, {}, {{RightShieldHp, 1}}, Attributes{}, Right},
		{"no side is the back", {0, 0, Hurt::BackShieldHp}, {}, {{BackShieldHp, 1}}, Attributes{}, {0, 0}},
		{"round the shield", {300, 0, Hurt::Damage}, {}, {{FrontShieldHp, 1}}, Attributes{}, Up},
		{"shields stop only balls", {300, 0, Hurt::Damage}, {}, {{FrontShieldHp, 1}}},
		{"monsters aren't killed at once", {300, 0, Hurt::Damage}, {{OneHitKillRate, Always}}},

		{"a side's rate is added", {300, 0, Hurt::Crit}, {{CritRate, 4000}, {LeftCritRate, 6000}}, {}, {}, Left},
		{"but only on that side", {300, 0, Hurt::Damage}, {{LeftCritRate, Always}}, {}, {}, Right},
		{"from behind", {600, 0, Hurt::Crit}, {{BackCritRate, Always}, {CritDmg, 10000}}, {}, {}, Up},
		{"a certain crit", {300, 0, Hurt::Crit}, {}, {}, {}, Down, 0, ESkillCrit::Crit},
		{"a denied one", {300, 0, Hurt::Damage}, {{CritRate, Always}}, {}, {}, Down, 0, ESkillCrit::NoCrit},
		{"bonding", {300, 0, Hurt::Damage}, {{DmgInc, 5000}}, {}, {}, Down, 0, ESkillCrit::Crit, true},

		{"blood suck", {300, 75, Hurt::Damage}, {{HP, 10}, {BloodSuckRate, Always}, {BloodSuckHealRate, 2500}}},
		{"heals at least 1", {300, 1, Hurt::Damage}, {{HP, 10}, {BloodSuckRate, Always}}},
		{"and not the healthy", {300, 0, Hurt::Damage}, {{BloodSuckRate, Always}, {BloodSuckHealRate, 2500}}},
	};
	MonsterEntity &monster = Dummy();
	for (const auto &hit : cases) {
		// Set changes only the attributes it names, so both fighters are levelled again to drop
		// those of the case before.
		Level(Hero());
		Level(monster);
		Set(Hero(), hit.hero);
		Set(monster, hit.monster);
		BaseBallEntity *ball = hit.ball ? &Ball() : nullptr;
		if (ball)
			Set(*ball, *hit.ball);
		PlainSkill skill(row, Hero());
		skill.IsBondingSkill = hit.isBonding;
		EXPECT_EQ(TDamageSystem::Process({&skill, Hero(), monster, ball, hit.side, hit.addition, hit.crit}), hit.result)
			<< hit.what;
		// The health is untouched even after a hit of 30300; taking it is left to the caller.
		EXPECT_EQ(monster.GetAttValue(HP), 1000) << hit.what;
	}
}

TEST_F(DamageTest, TheBaseComesFromAnAttributeAndIsWeighted) {
	BeginOnEmptyField();
	MonsterEntity &monster = Dummy();
	Set(Hero(), {{BasicAtk, 200}, {EleDmg, 2500}}); // its base stays 100
	// The middle number picks the source: 0 takes the base attack, 100 × 1.5 = 150, and 3 the
	// current one, 200 × 1.5 = 300. Without AttrDamage there is nothing to weigh, and the damage
	// is 0.
	const struct {
		std::vector<int> attrDamage;
		std::vector<std::vector<int>> addType;
		int damage;
	} cases[] = {{{17, 0, 15000}, {}, 150},
				 {{17, 3, 15000}, {}, 300},
				 {{17, 1, 100}, {{13, 2}, {13}, {13, 4}}, 300},
				 {{}, {{13, 2}}, 0}};
	for (const auto &[attrDamage, addType, damage] : cases) {
		row.AttrDamage = attrDamage;
		row.AddType = addType;
		EXPECT_EQ(Strike(Hero(), monster).Damage, damage);
	}
	row.AddType = {{13, 2}, {13}, {13, 4}};
	// The entry without a weight adds nothing: 100 × 0.25 × (2 + 4) = 150.
	EXPECT_EQ(TDamageSystem::CalculateWeaponDamageAddition(row, Hero().AttrComponent, 100), 150);
}

TEST_F(DamageTest, AHeroIsKilledAtOnceUnlessHeResistsOrTheBattleIsOver) {
	BeginOnEmptyField();
	MonsterEntity &monster = Dummy({{OneHitKillRate, Always}});
	// The damage is the hero's whole health instead of the row's 300. A resistance of 1 is enough
	// to bring the plain hit back.
	EXPECT_EQ(Strike(monster, Hero()), (DamageResult{1000, 0, Hurt::Seckill}));
	Set(Hero(), {{SeckillResist, 1}});
	EXPECT_EQ(Strike(monster, Hero()), (DamageResult{300, 0, Hurt::Damage}));
	// The state is changed last, because after the end a hit gives an empty result.
	Battle().SetBattleState(EBattleState::End);
	EXPECT_EQ(Strike(monster, Hero()), DamageResult());
}

TEST_F(DamageTest, NobodyDodgesHimselfNorIsHeHisOwnLuckyVictim) {
	BeginOnEmptyField();
	Set(Hero(), {{Dodge, Always}, {OneHitKillRate, Always}, {CritRate, Always}, {BackCritRate, Always}});
	EXPECT_EQ(Strike(Hero(), Hero()), (DamageResult{300, 0, Hurt::Damage}));
}

TEST_F(DamageTest, RatesAreChances) {
	BeginOnEmptyField();
	MonsterEntity &monster = Dummy({{Dodge, 2000}});
	Set(Hero(), {{CritRate, 5000}});
	std::map<Hurt, int> seen;
	for (int hit = 0; hit < 2000; ++hit)
		++seen[Strike(Hero(), monster).HurtType];
	// A fifth of 2000 hits is dodged, about 400. Half of the other 1600 are crits, about 800,
	// since a dodged hit can't be one. Both margins are around four standard deviations.
	EXPECT_NEAR(seen[Hurt::Dodge], 400, 70);
	EXPECT_NEAR(seen[Hurt::Crit], 800, 90);
}

TEST_F(DamageTest, ASpecialSkillRaisesBloodSuckAndAMarkSharesDamage) {
	UseTable("Skill", "ID^SkillType^SkillActionType^Condition^AttrDamage", {"1^999^2^6^23;1;5000"});
	UseTable("SkillCondition", "ID^Type^Condition^Params", {"6^3^6^0"});
	UseTable("XBuff", "ID^BuffType^OverlayType", {"1^3^1"});
	BeginOnEmptyField();
	MonsterEntity &monster = Dummy();
	Set(Hero(), {{HP, 500}, {BloodSuckRate, Always}, {BloodSuckHealRate, 5000}});
	Hero().GetSkillComponent().AddSkill(1);
	// The plain heal would be 300 × 0.5 = 150; the special skill raises it by half, to 225.
	EXPECT_EQ(Strike(Hero(), monster).BloodSuck, 225);

	EXPECT_EQ(TDamageSystem::ShareDamage(monster, Hero(), 90), 90);
	EXPECT_EQ(Hero().GetAttValue(HP), 500); // left to the caller
	Hero().AddBuff(1, &Hero(), 0, 0);
	// The amount returned is the same as before, but now the marked hero has paid the 90 himself.
	EXPECT_EQ(TDamageSystem::ShareDamage(monster, Hero(), 90), 90);
	EXPECT_EQ(Hero().GetAttValue(HP), 410);
}

TEST_F(DamageTest, EffectsOfACastNeedAPlaceAndAnEnd) {
	constexpr int spark = 101, endless = 201;
	BeginOnEmptyField();
	MonsterEntity &monster = Dummy();
	PlainSkill skill(row, Hero());
	// Runs one of the skill's show methods and returns where its new effects stand. New ones are
	// added at the end of the list, so those past the old size belong to this call.
	const auto placesOf = [&](void (BaseSkill::*show)()) {
		const auto &shown = Battle().Effects().AllEft();
		const size_t before = shown.size();
		(skill.*show)();
		std::vector<Vec2> places;
		for (size_t i = before; i < shown.size(); ++i)
			places.push_back(shown[i]->Eobj->WorldPosition());
		return places;
	};

	// Of the three only the spark is shown: 0 is no effect, and a cast has nothing that would end
	// the endless one.
	row.SkillEffect = {spark, 0, endless};
	EXPECT_TRUE(placesOf(&BaseSkill::DoSkillEffect).empty());
	skill.Target = monster;
	EXPECT_EQ(placesOf(&BaseSkill::DoSkillEffect), std::vector{monster.HitPoint()});
	// A set position goes before the target, which is still there.
	skill.NextSkillPos = {1, 2};
	EXPECT_EQ(placesOf(&BaseSkill::DoSkillEffect), std::vector{skill.NextSkillPos});

	row.StartEffect = {std::to_string(spark)};
	EXPECT_EQ(placesOf(&BaseSkill::DoPerpareEffect), std::vector{Hero().AtkPoint()});
	// The second entry names a bone. The hero has no such bone, so the effect falls back to his
	// position and one error is logged.
	row.ReleaseEffect = {std::to_string(spark), "Tail"};
	EXPECT_EQ(placesOf(&BaseSkill::DoReleaseEffect), std::vector{Hero().Position()});
	EXPECT_EQ(ErrorsWith("没找到名为：Tail的骨骼节点"), 1);
}
