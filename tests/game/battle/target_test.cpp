/*
 * Checks whom a skill picks out of five monsters and a hero, and in what order. SetUp places the
 * monsters and gives the shared skill row a wide range; a test then changes the row's filter or
 * range, and Find wraps it in a skill and asks the battle's target finder. The answers are turned
 * into strings of letters, so one comparison covers choice, number and order. The later tests ask
 * the camp lists, the single selectors and the position markers directly.
 */
#include "battle/layers.h"
#include "battle/spare/camp_targets.h"
#include "battle/spare/target_selectors.h"
#include "engine/physics/collider.h"
#include "engine/world/sprite.h"
#include "tests/game/battle/combat_test.h"

using namespace DOvid;
using enum AttrType;

namespace {

// Seen from the place of A: A is nearest and strongest, B the weakest, C farthest. Two more can't be attacked.
class TargetTest : public CombatTest {
protected:
	void SetUp() override {
		BeginOnEmptyField();
		monsters = {&Dummy({{HP, 900}}, 0, 5), &Dummy({{HP, 100}}, 1, 6), &Dummy({{HP, 500}}, 6, 8)};
		Dummy({{Unbeatable, 1}}, 1, 5);
		Dummy({}, 0, 6).TakeHurt(nullptr, 1000);
		row.AttRange = 40;
	}

	// The letter is the place in the list of monsters. One that isn't in it gets the D after the
	// last, so a wrongly chosen target shows up in the comparison.
	std::string NamesOf(const TargetList &targets) {
		std::string names;
		for (const auto &target : targets)
			names += target == &Hero()
						 ? 'H'
						 : static_cast<char>('A' + (std::ranges::find(monsters, target.Get()) - monsters.begin()));
		return names;
	}
	// The range is measured from A's place, whoever casts. The filter stays in the row after the
	// call.
	std::string Find(CombatEntity &caster, std::vector<int> filter, const TargetList &excluded = {}) {
		row.FilterCondition = std::move(filter);
		return NamesOf(Battle().Targets().SelectTargets(ECamp::Opponent, PlainSkill(row, caster),
														monsters[0]->HitPoint(), excluded));
	}

	std::vector<CombatEntity *> monsters;
	Main::SkillCfg row;
};

}

// A filter is a kind and a number. With healths of 900, 100 and 500, kind 1 takes the weakest
// first, 4 the strongest, 2 the nearest and 5 the farthest. A number of 0 still gives the nearest
// one but no random one, and kind 7 ignores the number. Unknown kinds and filters that are too
// short find nobody.
TEST_F(TargetTest, TheHeroFindsMonstersInTheOrderAskedFor) {
	const std::pair<std::vector<int>, std::string> cases[] = {
		{{1, 9}, "BCA"}, {{4, 2}, "AC"}, {{2, 2}, "AB"}, {{5, 9}, "CBA"}, {{2, 0}, "A"}, {{3, 0}, ""},
		{{7, 1}, "ABC"}, {{6, 1}, ""},	 {{101, 1}, ""}, {{2}, ""},		  {{}, ""}};
	for (const auto &[filter, found] : cases)
		EXPECT_EQ(Find(Hero(), filter), found) << testing::PrintToString(filter);
	// A is left out, so B is the nearest; the null in the list does no harm.
	EXPECT_EQ(Find(Hero(), {2, 1}, {monsters[0], nullptr}), "B");
	// This count includes the two that can't be attacked, unlike the choices above.
	EXPECT_EQ(Battle().Targets().GetTargetCount(Hero()), 5);

	std::set<std::string> draws;
	// Six ordered pairs are possible. If they are equally likely, a hundred draws miss one about
	// seven times in a hundred million runs.
	for (int draw = 0; draw < 100; ++draw)
		draws.insert(Find(Hero(), {3, 2}));
	EXPECT_EQ(draws, (std::set<std::string>{"AB", "AC", "BA", "BC", "CA", "CB"}));
	draws.clear();
	for (int draw = 0; draw < 100; ++draw) // who takes the first of all still takes one by chance
		draws.insert(Find(Hero(), {3, 9}));
	EXPECT_EQ(draws, (std::set<std::string>{"ABC", "ACB", "BAC", "BCA", "CAB", "CBA"}));

	row.AttRange = 2; // a square, in whose corner B stands
	EXPECT_EQ(Find(Hero(), {5, 9}), "BA");
}

// Find names the opponent's camp here as well, yet a monster gets the hero: the caster decides who
// the enemy is. Asking for three still gives him once.
TEST_F(TargetTest, MonstersFindTheHeroWhileHeCanBeAttacked) {
	for (const int kind : {1, 2, 3, 4, 5, 7})
		EXPECT_EQ(Find(*monsters[0], {kind, 3}), "H") << kind;
	EXPECT_EQ(Battle().Targets().GetTargetCount(*monsters[0]), 1);
	Set(Hero(), {{Unbeatable, 1}});
	EXPECT_EQ(Find(*monsters[0], {2, 1}), "");

	// The hero can't be attacked at this point, but his own side still finds him for a skill that
	// heals, and so does the search by range. The latter finds no monsters, even at A's own place.
	const PlainSkill heal(row, Hero());
	EXPECT_EQ(Battle().Targets().SelectHeroTarget(heal, ECamp::Player), &Hero());
	EXPECT_EQ(Battle().Targets().SelectHeroTarget(heal, ECamp::Opponent), nullptr);
	EXPECT_EQ(NamesOf(Battle().Targets().SelectRangTargets(Hero().HitPoint(), 1)), "H");
	EXPECT_EQ(NamesOf(Battle().Targets().SelectRangTargets(monsters[0]->HitPoint(), 1)), "");
}

TEST_F(TargetTest, ACampIsListedWithoutThoseWhoCannotBeAttacked) {
	EXPECT_EQ(NamesOf(GetTargetListByCamp(Battle(), ECamp::Opponent, ESortType::MinHP)), "BCA");
	// Distance is taken from the point given, here C's own, so C comes first and B, nearer to it
	// than A, second.
	EXPECT_EQ(NamesOf(GetTargetsByCamp(Battle(), ECamp::Opponent, 2, ESortType::MinDis, monsters[2]->HitPoint())),
			  "CB");
	EXPECT_EQ(GetTargetCountByCamp(Battle(), ECamp::Player), 1);
	Set(Hero(), {{Unbeatable, 1}});
	EXPECT_FALSE(HasTargetsInCamp(Battle(), ECamp::Player));
}

TEST_F(TargetTest, AnObstacleHidesTheHeroFromASelector) {
	// No selector depends on this number: they are called directly and not chosen through the
	// filter.
	row.FilterCondition = {99};
	const PlainSkill skill(row, *monsters[0]);
	for (const auto select : {MinDistanceSelector, MinHpSelector, RandomSelector})
		EXPECT_EQ(NamesOf(select(skill)), "H");
	engine::Node &wall = player.Engine().world.Add("wall");
	wall.SetLayer(LayerUtility::ObstacleLayer);
	// Halfway between the two, so that the line from the monster to the hero must cross the box.
	wall.SetWorldPosition((Hero().Position() + monsters[0]->Position()) / 2.f);
	wall.Add<engine::BoxCollider>().SetSize({2, 2});
	EXPECT_EQ(NamesOf(MinDistanceSelector(skill)), "");
}

// A marker is found by its number as a name. With children it gives their places in order; without
// them it draws places inside its sprite.
TEST_F(TargetTest, MarkersGiveTheirPointsOrDrawsInTheirArea) {
	engine::Node &markers = player.Engine().world.FindOrAdd("SkillPosition");
	engine::Node &points = markers.AddChild("901"), &area = markers.AddChild("902");
	points.AddChild("first").SetWorldPosition({1, 2});
	points.AddChild("second").SetWorldPosition({3, 4});
	area.SetWorldPosition({5, 5});
	auto &sprite = area.Add<engine::Sprite>();
	sprite.size = {4, 2};

	TargetFactory &finder = Battle().Targets();
	EXPECT_EQ(finder.GetPositions(901, 1, ECamp::Player), (std::vector<Vec2>{{1, 2}, {3, 4}}));
	row.SkillPosition = 902;
	// The number of draws is cut, not rounded: 30.9 gives 30.
	row.TypeParams = {{30.9f}};
	const std::vector<Vec2> drawn = finder.GetSkillPos(Hero(), nullptr, PlainSkill(row, Hero()));
	ASSERT_EQ(drawn.size(), 30u);
	EXPECT_NE(drawn[0], drawn[1]);
	for (const Vec2 place : drawn)
		EXPECT_TRUE(sprite.Bounds().Contains(place));

	EXPECT_TRUE(finder.GetPositions(99, 1, ECamp::Player).empty());
	EXPECT_TRUE(finder.GetPositions(901, 1, ECamp::None).empty());
	// Both calls came back empty, but just one of them was worth an error.
	EXPECT_EQ(ErrorsWith("未找到技能位置父节点"), 1);
}
