// Every ball and prop, at its first level, does what its text says.
#include "tests/game/battle/ball_test.h"

#include "battle/skills/skill_condition_logic.h"

using namespace DOvid;
using enum AttrType;

namespace {

struct Cell {
	int column, row;
};
using Values = std::vector<std::pair<AttrType, int>>;

enum class Deed { Throw, ThrowAtTheSide, ThrowAtTheBack, GainALevel, GetHurt };

// The hero has 100 attack and 1000 health, and throws straight up column 3.
struct Promise {
	int id;
	std::vector<Cell> monsters = {{3, 5}};
	std::vector<int> wounds = {};
	Values firstHas = {}, heroHas = {}; // afterwards
	Values firstHad = {}, heroHad = {};
	Deed deed = Deed::Throw;
	double seconds = 0.2; // after the first wound
	int with = 0;		  // a ball that the prop needs
};

void PrintTo(const Promise &promise, std::ostream *out) {
	*out << promise.id;
}

const std::vector<Cell> Crowd = {{3, 5}, {4, 6}, {2, 5}, {5, 5}, {3, 7}}; // two beside the first, two a cell further

// clang-format off
const Promise Promises[] = {
	{.id = 1001, .wounds = {100}},
	{.id = 1011, .wounds = {125 + 8 * 15}, .firstHas = {{Burning, 0}}, .seconds = 4.5},
	{.id = 1012, .wounds = {125}, .firstHas = {{Frozen, 1}}, .seconds = 1.8},
	{.id = 1013, .monsters = {{0, 9}, {6, 9}, {2, 5}, {3, 5}}, .wounds = {50, 50, 0, 125}},
	{.id = 1014, .wounds = {150}, .firstHas = {{Shield, -2000}}},
	{.id = 1015, .monsters = Crowd, .wounds = {100 + 150, 150, 150, 0, 0}},
	{.id = 1016, .monsters = {{3, 5}, {3, 6}, {3, 8}}, .wounds = {125, 125, 125}, .seconds = 0.5},
	{.id = 1021, .monsters = {{3, 5}, {0, 9}}, .wounds = {250 + 25, 0}, .firstHas = {{Burning, 1}}, .seconds = 0.7},
	{.id = 1021, .monsters = {{3, 5}, {2, 5}, {3, 6}, {1, 6}, {6, 9}}, .wounds = {250 + 100, 115, 130, 145, 0},
	 .firstHad = {{Burning, 1}}, .seconds = 0.45},
	{.id = 1022, .monsters = {{3, 5}, {3, 6}, {0, 6}}, .wounds = {250, 3 * 100, 0}, .seconds = 0.3},
	{.id = 1023, .monsters = {{3, 5}, {4, 5}}, .wounds = {250 + 50 + 35, 0}, .firstHas = {{Burning, 1}}, .seconds = 0.7},
	{.id = 1024, .monsters = {{4, 5}, {5, 5}}, .wounds = {150, 0}},
	{.id = 1031, .monsters = {{3, 5}, {0, 5}, {6, 5}, {2, 4}, {2, 6}}, .wounds = {300 + 200, 200, 200, 0, 0}},
	{.id = 1032, .wounds = {800}, .firstHas = {{Dizziness, 1}, {SlowDown, 10000}}, .seconds = 1.3},
	{.id = 1032, .wounds = {800}, .firstHas = {{Dizziness, 0}, {SlowDown, 0}}, .firstHad = {{DizzinessResist, 1}}},
	{.id = 1033, .monsters = {{3, 5}, {3, 7}}, .wounds = {1100, 2 * 1100}, .seconds = 1.4},

	{.id = 1101, .monsters = {{0, 9}}, .wounds = {0}, .firstHas = {{Dizziness, 1}, {SlowDown, 10000}},
	 .heroHas = {{Dizziness, 0}}, .deed = Deed::GetHurt, .seconds = 1.8},
	{.id = 1102, .wounds = {125}, .firstHas = {{Frozen, 1}}, .seconds = 2.5, .with = 1012},
	{.id = 1103, .wounds = {150}, .heroHad = {{CritRate, 6000}}, .deed = Deed::ThrowAtTheSide},
	{.id = 1103, .wounds = {100}, .heroHas = {{LeftCritRate, 4000}, {RightCritRate, 4000}}},
	{.id = 1104, .wounds = {150}, .heroHas = {{BackCritRate, 4000}}, .heroHad = {{CritRate, 6000}},
	 .deed = Deed::ThrowAtTheBack},
	{.id = 1105, .wounds = {100}, .heroHas = {{MiniBallNumb, 5}}},
	{.id = 1106, .wounds = {100}, .heroHas = {{ShootSpeed, 8500}}},
	{.id = 1107, .wounds = {0}, .heroHas = {{HP, 580}}, .heroHad = {{HP, 500}}, .deed = Deed::GainALevel},
	{.id = 1108, .wounds = {10000}, .heroHas = {{ShootSpeed, 7000}},
	 .heroHad = {{BasicAtk, 10000}}},
	{.id = 1109, .wounds = {125 + 250}, .with = 1012},
	{.id = 1110, .monsters = Crowd, .wounds = {100 + 100, 100, 100, 0, 0}, .firstHad = {{Burning, 1}}},
	{.id = 1111, .wounds = {150 + 187}, .heroHad = {{CritRate, 10000}}, .seconds = 0.5},
	{.id = 1112, .wounds = {0}, .heroHas = {{ShieldHP, 50}}, .deed = Deed::GainALevel},
};
// clang-format on

class BattleItems : public BallTest {
protected:
	void BeginWithRoundNumbers() {
		BeginEmpty();
		Give(Hero(), {{BasicAtk, 100}, {MaxHP, 1000}, {HP, 1000}, {CritDmg, 5000}, {MiniBallNumb, 4}, {BallSpeed, 18}});
		Hero().AttrComponent.UpdateAllCur2BaseAttr();
	}
	static void Give(CombatEntity &fighter, const Values &values) {
		for (const auto &[id, value] : values)
			fighter.AttrComponent.SetValue(id, {.Override = static_cast<float>(value)});
	}
	static void Expect(const CombatEntity &fighter, const Values &values) {
		for (const auto &[id, value] : values)
			EXPECT_EQ(fighter.GetAttValue(id), value) << "attribute " << static_cast<int>(id);
	}
};

class BattleItem : public BattleItems, public testing::WithParamInterface<Promise> {
protected:
	const EquipedItem *thrown = nullptr;

	void Do(Deed deed, const CombatEntity &first) {
		if (deed == Deed::GainALevel)
			return Battle().Conditions().OnPlayerLvUp();
		if (deed == Deed::GetHurt)
			return void(Hero().TakeHurt(nullptr, 1));
		const Vec2 way = deed == Deed::ThrowAtTheSide ? Vec2{1, 0.1f} : Vec2{0, deed == Deed::Throw ? 1 : -1};
		thrown = deed == Deed::Throw ? Throw(way).EquipItem() : Throw(way, first.Position() - way * 3.0f).EquipItem();
		ASSERT_TRUE(PlayUntil([&] { return Wounds(first) > 0; }));
	}
};

}

TEST_P(BattleItem, KeepsItsPromise) {
	const Promise &promise = GetParam();
	BeginWithRoundNumbers();
	for (const int id : {promise.with, promise.id})
		if (id > Spark)
			Pick(id);
	std::vector<engine::Ref<CombatEntity>> monsters;
	for (const auto [column, row] : promise.monsters)
		monsters.emplace_back(Spawn(column, row));
	Give(*monsters[0], promise.firstHad);
	Give(Hero(), promise.heroHad);

	Do(promise.deed, *monsters[0]);
	player.Wait(promise.seconds);

	std::vector<int> wounds;
	for (const auto &monster : monsters)
		wounds.push_back(Wounds(*monster));
	EXPECT_EQ(wounds, promise.wounds);
	EXPECT_EQ(thrown ? thrown->Damage : 0, std::accumulate(wounds.begin(), wounds.end(), 0)) << "who did the work";
	Expect(*monsters[0], promise.firstHas);
	Expect(Hero(), promise.heroHas);
}
INSTANTIATE_TEST_SUITE_P(All, BattleItem, testing::ValuesIn(Promises));

TEST_F(BattleItems, NoneIsWithoutAPromise) {
	BeginEmpty();
	for (const Main::BattleItemsCfg &row : JXLite::VadoZavu::TableMgr().GetTable<Main::BattleItemsCfg>())
		EXPECT_TRUE(row.Type == 0 || std::ranges::count(Promises, row.ID, &Promise::id) > 0) << row.ID;
}

TEST_F(BattleItems, ABrambleBurnsWhoWalksThroughUntilItIsGone) {
	BeginWithRoundNumbers();
	Pick(1023);
	CombatEntity &struck = Spawn(3, 6), &walker = Spawn(3, 7);
	Throw({0, 1});
	ASSERT_TRUE(PlayUntil([&] { return struck.GetAttValue(Burning) > 0; }));
	Queue().Enabled = false;
	EXPECT_EQ(Wounds(walker), 0);
	struck.TakeHurt(nullptr, 10000);
	Give(walker, {{Speed, 60}});
	EXPECT_TRUE(PlayUntil([&] { return walker.GetAttValue(Burning) > 0; }));

	player.Wait(14);
	CombatEntity &late = Spawn(3, 6);
	player.Wait(1);
	EXPECT_EQ(Wounds(late), 0);
}
