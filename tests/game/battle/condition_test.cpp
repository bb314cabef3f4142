/*
 * Puts made-up passive skills on the hero or a monster, sends battle events through the condition
 * logic, and reads the marks left on the fighters to see which skills answered. BeginWith writes
 * the tables and starts the battle, so it comes first in each test. It numbers the passives from 1
 * in the order given, and the tests add skills by those numbers.
 */
#include "battle/buffs/base_buff.h"
#include "battle/buffs/buff_component.h"
#include "battle/skills/damage_args.h"
#include "battle/skills/skill_component.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/skills/skill_condition_manager.h"
#include "tests/game/battle/combat_test.h"

using namespace DOvid;
using enum AttrType;

namespace {

// Every passive skill here gives the buff 1, a mark that adds 1 to Accrual. A row for an event has the event's number.
class ConditionTest : public CombatTest {
protected:
	// The condition fields hold row numbers joined by semicolons. The default "100" is a chance of
	// 10000 in 10000, so the buff follows whenever the skill answers.
	struct Passive {
		std::string conditions;
		int targetType = 2;
		std::string buffConditions = "100";
	};

	void BeginWith(const std::vector<Passive> &passives) {
		// In these rows type 1 is a chance out of 10000, type 2 asks for an attribute of at least
		// the parameter, and type 3 waits for an event. So 103 wants 200 attack, and 104 wants a
		// ball's hit on side 3, the left.
		std::vector<std::string> skills,
			conditions = {"100^1^0^0^10000", "101^1^0^0^0", "102^2^26^0^1", "103^2^17^2^200",
						  "104^3^21^0^3",	 "34^3^34^0^3", "39^3^39^0^2",	"105^1^0^0^9999"};
		// The parameter 0 accepts whatever argument the event brings. Events 34 and 39 are left
		// out because they need a real count, which their rows above give.
		for (const int event : {1, 3, 4, 6, 8, 11, 21, 22, 23, 24, 25, 26, 36, 37, 38})
			conditions.push_back(fmt::format("{0}^3^{0}^0^0", event));
		for (const Passive &passive : passives)
			skills.push_back(fmt::format("{}^21^2^{}^{}^1^{}^", skills.size() + 1, passive.conditions,
										 passive.targetType, passive.buffConditions));
		// From a levelled fighter this hit takes 300, so a monster with 300 health dies of it and
		// one with 301 lives.
		skills.push_back("90^12^2^^1^^^17;1;300"); // a hit
		UseTable("Skill", "ID^SkillType^SkillActionType^Condition^TargetType^BuffId^BuffCondition^AttrDamage", skills);
		UseTable("SkillCondition", "ID^Type^Condition^Target^Params", conditions);
		UseTable("XBuff", "ID^Rate^BuffType^LifeTime^EffectParam^OverlayType^OverlayNum", {"1^-1^1^-1^16;1;1^2^99"});
		BeginOnEmptyField();
	}

	SkillConditionLogic &Events() { return Battle().Conditions(); }
	// Each touch asks for a ball of its own, so when three touches leave one mark, it isn't
	// because the ball was the same.
	void Touch(CombatEntity &monster, Vec2 side = {0, -1}) {
		Events().OnWhenHitEnemy({.Ball = Ball(), .HitDirection = side}, monster);
	}
	void Hit(CombatEntity &attacker, CombatEntity &target) {
		attacker.GetSkillComponent().AddSkill(90)->OnCollisionEnter({.Attacker = attacker, .Target = target});
	}
	static int Marks(const auto &entity) { return entity.AttrComponent.GetValue(Accrual); }
};

}

TEST_F(ConditionTest, RowsHoldAsTheirKindSays) {
	BeginWith({});
	using enum ConditionType;
	// Chances of 0 and 10000 keep luck out of it. An attribute equal to the parameter is enough:
	// the hero's 100 attack passes 100 and fails 101. Steps must be a multiple of the parameter,
	// so 6 passes 3 and 7 doesn't, while a parameter of 0 never holds.
	const struct {
		Main::SkillConditionCfg row;
		ConditionType event;
		ConditionArg arg;
		bool holds;
	} cases[] = {
		{{0, 1, 0, 0, {10000}}, None, {}, true},
		{{0, 1, 0, 0, {0}}, None, {}, false},
		{{0, 1, 0, 0, {}}, None, {}, false},
		{{0, 2, 17, 0, {100}}, None, {}, true},
		{{0, 2, 17, 0, {101}}, None, {}, false},
		{{0, 4, 0, 0, {10000}}, None, {}, false},
		{{0, 3, 4, 0, {}}, Crit, {}, true},
		{{0, 3, 4, 0, {}}, KillEnemy, {}, false},
		{{0, 3, 21, 0, {0}}, WhenHitEnemy, 2, true},
		{{0, 3, 21, 0, {3}}, WhenHitEnemy, 3, true},
		{{0, 3, 21, 0, {3}}, WhenHitEnemy, 4, false},
		{{0, 3, 21, 0, {0}}, WhenHitEnemy, {}, false},
		{{0, 3, 34, 0, {5}}, AttackCount, 5, true},
		{{0, 3, 34, 0, {5}}, AttackCount, 4, false},
		{{0, 3, 34, 0, {}}, AttackCount, 9, false},
		{{0, 3, 36, 0, {}}, DeathBlow, 1, true},
		{{0, 3, 36, 0, {}}, DeathBlow, {}, false},
		{{0, 3, 39, 0, {3}}, MonsterMoveStepCount, 6, true},
		{{0, 3, 39, 0, {3}}, MonsterMoveStepCount, 7, false},
		{{0, 3, 39, 0, {0}}, MonsterMoveStepCount, 6, false},
	};
	for (const auto &each : cases)
		EXPECT_EQ(
			SkillConditionManager::CheckCondition(player.Engine().random, &Hero(), &each.row, each.event, each.arg),
			each.holds)
			<< "case " << &each - cases;
}

TEST_F(ConditionTest, EventsReachTheSkillsThatWaitForThem) {
	using Scene = std::function<void(MonsterEntity &)>;
	const Scene touch = [&](MonsterEntity &monster) { Touch(monster); };
	const Scene touchLeft = [&](MonsterEntity &monster) { Touch(monster, {-1, 0}); };
	const Scene hit = [&](MonsterEntity &monster) { Hit(Hero(), monster); };
	// The count and the scene are copied into the new scene, because both parameters are gone by
	// the time it runs.
	const auto times = [](int count, Scene scene) -> Scene {
		return [=](MonsterEntity &monster) {
			for (int i = 0; i < count; ++i)
				scene(monster);
		};
	};
	const Scene walk = [&](MonsterEntity &monster) { Events().OnMoveNRow(monster); };
	// The check comes before the count. With a parameter of 3, the first three attacks are checked
	// at 0, 1 and 2, and only the fourth finds 3. The count outlives a case, so the three attack
	// cases depend on their order.
	const Scene attack = [&](MonsterEntity &) {
		Events().OnCheckAttacksCount(91, Hero());
		Events().OnAttacksCount(91, Hero());
	};
	enum Who { Nobody, TheHero, TheMonster };
	// Target type 2 marks the skill's owner in these cases. In a condition list a 0 is passed
	// over, but the unknown 999 keeps the whole skill silent, and so does an empty list. The buff
	// condition 21 fails even during event 21, since it needs a side and gets none.
	const struct {
		const char *what;
		Who owner;
		Passive passive;
		Scene scene;
		Who marked;
		Attributes monster = {}, hero = {};
	} cases[] = {
		{"a ball's hit", TheHero, {"21", 1}, touch, TheMonster},
		{"once in a cool-down", TheHero, {"21", 1}, times(3, touch), TheMonster},
		{"on the left", TheHero, {"104"}, touchLeft, TheHero},
		{"and not in front", TheHero, {"104"}, touch, Nobody},
		{"on the burning", TheHero, {"25"}, touch, TheHero, {{Burning, 1}}},
		{"and no other", TheHero, {"25"}, touch, Nobody},
		{"a state of the target", TheHero, {"21;0;102"}, touch, TheHero, {{Burning, 1}}},
		{"a state of the attacker", TheHero, {"21;103"}, touch, Nobody, {{BasicAtk, 200}}},
		{"a row that isn't there", TheHero, {"21;999"}, touch, Nobody},
		{"no conditions", TheHero, {""}, touch, Nobody},
		{"a buff's own chance", TheHero, {"21", 2, "101"}, touch, Nobody},
		{"a buff hears no side", TheHero, {"21", 2, "21"}, touch, Nobody},
		{"before a hit", TheHero, {"11", 1}, hit, TheMonster},
		{"a dodge", TheHero, {"3"}, hit, TheHero, {{Dodge, 10000}}},
		{"a crit", TheHero, {"4"}, hit, TheHero, {}, {{CritRate, 10000}}},
		{"no crit on a dodge", TheHero, {"4"}, hit, Nobody, {{Dodge, 10000}}, {{CritRate, 10000}}},
		{"blood suck", TheHero, {"6"}, hit, TheHero, {}, {{HP, 5}, {BloodSuckRate, 10000}}},
		{"a kill", TheHero, {"26"}, hit, TheHero, {{HP, 300}}},
		{"not quite", TheHero, {"26"}, hit, Nobody, {{HP, 301}}},
		{"a death", TheMonster, {"1", 4}, hit, TheHero, {{HP, 300}}},
		{"a death blow", TheMonster, {"36"}, hit, TheMonster, {{HP, 300}}},
		{"being hit", TheHero, {"24"}, [&](MonsterEntity &monster) { Hit(monster, Hero()); }, TheHero},
		{"frost", TheHero, {"37", 1}, [](MonsterEntity &monster) { Set(monster, {{Frozen, 1}}); }, TheMonster},
		{"the bottom",
		 TheMonster,
		 {"38", 1},
		 [&](auto &monster) { Events().OnMonsterReachedBottom(monster); },
		 TheHero},
		{"one row", TheMonster, {"39"}, walk, Nobody},
		{"two rows", TheMonster, {"39"}, times(2, walk), TheMonster},
		{"the third attack", TheHero, {"34"}, times(3, attack), Nobody},
		{"the next", TheHero, {"34"}, attack, TheHero},
		{"counts anew", TheHero, {"34"}, attack, Nobody},
		{"a level", TheHero, {"8", 5}, [&](auto &) { Events().OnPlayerLvUp(); }, TheHero},
		{"items", TheHero, {"22"}, [&](auto &) { Events().BattleItemAdded(); }, TheHero},
		{"a choice's end", TheHero, {"23", 1}, [&](auto &) { Events().SelectSkillEnd(); }, TheHero},
	};
	std::vector<Passive> passives;
	for (const auto &each : cases)
		passives.push_back(each.passive);
	BeginWith(passives);

	int skillID = 0;
	for (const auto &each : cases) {
		journeys::StopWaves(player);
		// Buffs go before the levelling, so that taking off an old mark can't change the fresh
		// numbers.
		Hero().GetBuffComponent().ClearBuffs();
		Level(Hero());
		Set(Hero(), each.hero);
		MonsterEntity &monster = Dummy(each.monster);
		SkillComponent &skills = each.owner == TheHero ? Hero().GetSkillComponent() : monster.GetSkillComponent();
		// Only this case's skill is worn during the scene; others that wait for the same event
		// would leave marks too.
		skills.AddSkill(++skillID);
		each.scene(monster);
		// The bool is compared as a number, so a second mark fails as surely as a missing one.
		EXPECT_EQ(Marks(Hero()), each.marked == TheHero) << each.what;
		EXPECT_EQ(Marks(monster), each.marked == TheMonster) << each.what;
		skills.RemoveSkill(skillID);
	}
}

TEST_F(ConditionTest, BallsGetTheBuffsForTheirKind) {
	BeginWith({{"21", 3}, {"21", 6}, {"21", 7}});
	MonsterEntity &monster = Dummy();
	// Target type 3 reaches both balls, 6 only ball 1001 and 7 only ball 1011.
	const struct {
		int skill, ball, marks;
	} cases[] = {{1, 1001, 1}, {1, 1011, 1}, {2, 1001, 1}, {2, 1011, 0}, {3, 1001, 0}, {3, 1011, 1}};
	for (const auto &[skill, id, marks] : cases) {
		BaseBallEntity &ball = Ball(id);
		ball.SetActive(true);
		Hero().GetSkillComponent().AddSkill(skill);
		Events().OnWhenHitEnemy({.Ball = ball}, monster);
		EXPECT_EQ(Marks(ball), marks) << skill << " " << id;
		Hero().GetSkillComponent().RemoveSkill(skill);
	}
}

TEST_F(ConditionTest, OnlyWhatIsCertainIsGivenWithTheSkill) {
	BeginWith({{"8", 1, "100"}, {"8", 1, "22"}, {"8", 1, "105"}, {"8", 1, "21"}, {"8", 1, "103"}});
	int skill = 0;
	// These are running totals, since no skill is taken off. The sure chance and the item event
	// each give a mark at once. The chance of 9999 gives none, so it isn't simply rolled here.
	for (const int marks : {1, 2, 2, 2, 2}) {
		Hero().GetSkillComponent().AddSkill(++skill, true);
		EXPECT_EQ(Marks(Hero()), marks) << skill;
	}
}

TEST_F(ConditionTest, AStungMonsterBleedsAtEveryTouch) {
	BeginWith({});
	// A bleeding of 1500 costs 15 health and a bleeding of 1 still costs 1. Set leaves unnamed
	// attributes alone, so the monster is still bleeding when it becomes unbeatable and loses
	// nothing.
	MonsterEntity &monster = Dummy({{Bleeding, 1500}});
	Touch(monster);
	EXPECT_EQ(monster.GetAttValue(HP), 985);
	Set(monster, {{Bleeding, 1}});
	Touch(monster);
	EXPECT_EQ(monster.GetAttValue(HP), 984);
	Set(monster, {{Unbeatable, 1}});
	Touch(monster);
	EXPECT_EQ(monster.GetAttValue(HP), 984);
}
