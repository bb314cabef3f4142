/*
 * Checks the helpers that the game's windows and rules share: tables and their replacements,
 * number formats, weighted draws, effects, sprites, node searches and calls by name. Most tests
 * run on a started game with its packaged tables and look at return values as well as at the
 * errors logged on the way. Draws are random, so they are compared without regard to order or
 * within a tolerance.
 */
#include <map>

#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/graph.h"
#include "engine/world/particles.h"
#include "engine/world/sprite.h"
#include "player/language/language_manager.h"
#include "player/tools/chapter_tools.h"
#include "player/tools/effect_tools.h"
#include "player/tools/number_tools.h"
#include "player/tools/random_tools.h"
#include "player/tools/window_tools.h"
#include "player/tools/world_tools.h"
#include "tests/support/own_tables.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;
using namespace Main::CommonTools;
using engine::Vec2;
using Ints = std::vector<int>;

namespace {

using ToolsTest = GameTest;

class SumView : public BaseView {
public:
	void SetUIConfig() override {
		Use("CommonRulesWin", UILayer::PopWin, CacheTime::Once);
		// Makes a function callable by name from outside: CallClassFunc passes the arguments in
		// and gets the result back as a std::any.
		Offer("Double", [](const Args &args) { return 2 * args.Get<int>(0); });
	}
};
class SumPresenter : public Window<SumView> {};

class HotFixTest : public OwnTablesTest {
protected:
	auto Complaints() const {
		return std::ranges::count_if(player.Log(), [](auto &line) { return line.find("hot-fix") != line.npos; });
	}
};

}

TEST_F(HotFixTest, ACopyTakesThePlaceOfItsTableAloneAndADamagedOneOfNone) {
	// Read before the table is replaced, as the text to fall back on.
	const std::string packaged = Tr("Common_Cancel");
	UseTable("Language", "ID^Key^English", {"1^Common_Cancel^Rather not"});
	player.Start({});
	EXPECT_EQ(Tr("Common_Cancel"), "Rather not");
	EXPECT_NE(VadoZavu::TableMgr().GetTableData<HeroCfg>(501001), nullptr);
	EXPECT_EQ(Complaints(), 0);

	const std::filesystem::path copy = folder.Path() / "hotfix" / "Language.bytes";
	// Cuts off the last five bytes. The damaged copy must be refused as a whole, leaving the
	// packaged table and one line in the log.
	std::filesystem::resize_file(copy, std::filesystem::file_size(copy) - 5); // a download that broke off
	player.Start({});
	EXPECT_EQ(Tr("Common_Cancel"), packaged);
	EXPECT_EQ(Complaints(), 1);
}

TEST_F(ToolsTest, TablesHaveTheSameKeyInTheReleaseEnvironment) {
	player.Start({{"APIEnvironment", 1}});
	EXPECT_NE(VadoZavu::TableMgr().GetTableData<HeroCfg>(501001), nullptr);
}

TEST(Numbers, AreCutShortAndNeverRoundedUp) {
	// Digits past the first decimal are dropped, so 19999 is 19.9K and not 20K, and a decimal of
	// zero isn't shown: 10099 gives 10K. Negative numbers stay as they are.
	const std::pair<int64_t, const char *> cases[] = {
		{9999, "9999"},		{-50000, "-50000"}, {10000, "10K"},			 {10099, "10K"},		 {19999, "19.9K"},
		{999999, "999.9K"}, {1'000'000, "1M"},	{1'500'000'000, "1.5B"}, {1234567890123, "1.2T"}};
	for (const auto &[number, text] : cases) {
		EXPECT_EQ(FormatNum(number).text, text);
		EXPECT_EQ(FormatNum(number).isAbbreviated, number >= 10000);
	}
	EXPECT_EQ(GetThreeFormat("1234567", 3, ","), "1,234,567");
	EXPECT_EQ(GetThreeFormat("123456", 3, ","), "123,456");
	EXPECT_EQ(GetVersion("2.10.7"), "2.10");
	EXPECT_EQ(GetVersion("3.1"), "3.1");
	EXPECT_THROW(String2Int({{"1", "2x"}}), std::invalid_argument);
	// Converting a float outside the range of int is undefined in C++, as is overflow in a signed
	// sum, so these helpers stop at the limits.
	EXPECT_EQ(SaturateToInt(1e20f), INT_MAX);
	EXPECT_EQ(SaturateToInt(NAN), 0);
	EXPECT_EQ(SaturatingAdd(INT_MAX - 1, 5), INT_MAX);
}

TEST_F(ToolsTest, LevelsKnowTheirChapter) {
	const auto [chapter, level] = SimTools::GetBoxChapterLevel(11);
	EXPECT_EQ(std::pair(chapter, level), std::pair(2, 3));
	// For an unknown level this one falls back to chapter 1, while GetCurChapter gives 5.
	EXPECT_EQ(SimTools::GetBoxChapterLevel(999).chapter, 1);
	EXPECT_EQ(GetCurChapter(999), 5);
	EXPECT_EQ(GetCurChapter(), 1);
}

TEST_F(ToolsTest, DrawsFollowTheirWeightsAndEndWhenNothingIsLeft) {
	const Ints drawn = GenerateWeightedRandom({1, 0, 3}, 4000, true);
	EXPECT_EQ(std::ranges::count(drawn, 1), 0);
	// Index 2 has three quarters of the weight: 3000 of 4000 draws. The spread is about 27, so 120
	// leaves ample room for chance.
	EXPECT_NEAR(static_cast<double>(std::ranges::count(drawn, 2)), 3000, 120);
	// Three are wanted, but just two have any weight; the draw ends early with those.
	EXPECT_TRUE(std::ranges::is_permutation(SelectByWeight({{7, 1}, {8, 0}, {9, 1000}}, 3), Ints{7, 9}));
	// The upper bound is excluded, so 2 to 5 holds three numbers, however many are asked for.
	EXPECT_TRUE(std::ranges::is_permutation(GenerateRandomNumbers(2, 5, 10), Ints{2, 3, 4}));

	// Two draws without repetition from one possible entry give an empty list and an error, not a
	// shorter list as above.
	EXPECT_TRUE(GenerateWeightedRandom({0, 5, 0}, 2, false).empty());
	EXPECT_EQ(player.Errors().back(), "检查随机次数");
	EXPECT_TRUE(GenerateWeightedRandom({0, 0}, 1, true).empty());
	EXPECT_EQ(player.Errors().back(), "检查权重列表");

	std::map<Ints, int> orders;
	for (int i = 0; i < 600; ++i)
		++orders[UpSetList(Ints{1, 2, 3})];
	EXPECT_EQ(orders.size(), 6u);
}

TEST_F(ToolsTest, ARandomAttributeGrowsByAnAmountOrByAShareOfItself) {
	// Flag 0 adds the 2500 itself. Flag 1 takes it as a share of ten thousand: 50 * 2500 / 10000 =
	// 12.5, cut to 12. Flag 2 yields nothing.
	for (const auto &[flag, expected] : std::map<int, Ints>{{0, {17, 1, 2500}}, {1, {17, 1, 12}}, {2, {17, 0, 0}}}) {
		const AttributeCfg attack{.ID = 17, .Flag = flag};
		const AttributeCandidate only[] = {{&attack, 50}};
		EXPECT_EQ(OnRandomAttr(only, {999, 2, 2500}), expected);
	}
}

TEST_F(ToolsTest, AGraphKeepsItsEffectUntilAnotherIsAskedFor) {
	engine::ui::Root &ui = player.Engine().ui;
	auto &graph = ui.Top().Add(std::make_unique<engine::ui::Graph>(ui));
	const size_t errors = player.Errors().size();
	const engine::Ref<engine::Node> light = CreatEffect(graph, "Main/Effects/City/Trail_biankuang", 0, true);
	// With the game's time stopped, particles can only appear if the effect runs on unscaled time.
	player.Engine().clock.timeScale = 0;
	player.Wait(1);
	EXPECT_GT(light->Get<engine::Particles>()->Count(), 0);
	EXPECT_EQ(light->Get<engine::Particles>()->time, engine::TimeKind::Unscaled);
	EXPECT_EQ(&CreatEffect(graph, "Main/Effects/City/Trail_biankuang"), light.Get());
	EXPECT_EQ(CreatEffect(graph, "dust", 2).LocalScale(), Vec2(2, 2));
	// The reference turns false once its node is gone: asking for another effect removed the
	// first.
	EXPECT_FALSE(light);
	EXPECT_EQ(player.Errors().size(), errors);
}

TEST_F(ToolsTest, ASpriteFitsEachNewPictureWithoutDistortion) {
	auto &sprite = player.Engine().world.Add("Drop").Add<engine::Sprite>();
	SetSpriteByUI(sprite, "ui://Common/icon-gold", 50);
	EXPECT_EQ(sprite.size, sprite.GetPicture()->size / 50.0f);
	SetSpriteByUI(sprite, "city-skyline", {2, 2});
	const Vec2 own = sprite.GetPicture()->size;
	// The picture must be wider than high, so that the width fills the box and the height follows
	// from the proportions.
	ASSERT_GT(own.x, own.y);
	EXPECT_FLOAT_EQ(sprite.size.x, 2);
	EXPECT_FLOAT_EQ(sprite.size.y, 2 * own.y / own.x);
}

TEST_F(ToolsTest, TheNearerChildIsFoundFirstAndPathsAtAnyDepth) {
	engine::Node &hero = player.Engine().world.Add("Hero");
	engine::Node &deep = hero.AddChild("Body").AddChild("Arm").AddChild("Hand");
	engine::Node &near = hero.AddChild("Hand");
	// The direct child wins although the deeper one was added first: the search goes level by
	// level.
	EXPECT_EQ(FindChild(hero, "Hand"), &near);
	EXPECT_EQ(FindChild(hero, "Arm/Hand"), &deep);
	EXPECT_EQ(FindChild<engine::Sprite>(hero, "Foot"), nullptr);
}

TEST_F(ToolsTest, WindowsAnswerByNameWhileTheyAreOpen) {
	const size_t errors = player.Errors().size();
	// A closed window gives no result and no error; an open one without that function gives no
	// result and one error.
	EXPECT_FALSE(CallClassFunc("Sum", "Double").has_value());
	VadoZavu::UIMgr().ShowWindow<SumPresenter>();
	EXPECT_EQ(std::any_cast<int>(CallClassFunc("Sum", "Double", Args(21))), 42);
	EXPECT_EQ(player.Errors().size(), errors);
	EXPECT_FALSE(CallClassFunc("Sum", "Halve").has_value());
	EXPECT_EQ(player.Errors().size(), errors + 1);
}

TEST_F(ToolsTest, PointsLieOnTheirCircleAndInTheBoxAroundThem) {
	EXPECT_NEAR(glm::distance(RandomPointInCircle({1, 1}, 3), {1, 1}), 3, 1e-4);
	std::vector<const engine::Node *> nodes;
	for (const Vec2 point : GenerateRandomPositions({1, 1}, 2, 4)) {
		engine::Node &node = player.Engine().world.Add("point");
		node.SetWorldPosition(point);
		nodes.push_back(&node);
	}
	const engine::Rect box = GetTransList_CenterForPosition(nodes);
	// Four points a quarter turn apart around (1, 1) with radius 2 touch -1 and 3 on both axes, so
	// the box starts at -1 and is 4 wide.
	for (const auto &[side, expected] : {std::pair{box.x, -1}, {box.y, -1}, {box.w, 4}, {box.h, 4}})
		EXPECT_NEAR(side, expected, 1e-4);
}
