// The arena's rules where the journeys don't pass: the calendar's edges, odd tables, and orders that can't be served.
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/game_config.h"
#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "hub/guide/guide_manager.h"
#include "modes/arena/arena_season_pass_window.h"
#include "modes/arena/q3_rank_tools.h"
#include "modes/arena/q3_rank_trophy_anim_window.h"
#include "modes/arena/q3_rank_window.h"
#include "modes/arena/season_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/profile/rank_tool.h"
#include "player/time/time_tools.h"
#include "services/payments/order_ext_data.h"
#include "tests/support/own_tables.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace {

// The item that both seasons collect, and of which each pass level needs 10.
constexpr int Flames = 104003;

class ArenaTest : public OwnTablesTest {
protected:
	// Two seasons of ten days with ten days between them, listed the wrong way round.
	void SetUp() override {
		// With the first start as day 0, season 1 lasts from day 0 to 10 and season 2 from day 20
		// to 30.
		UseTable("ArenaSeason", "ID^StartTime^EndTime^ExpItem",
				 {"2^204001210800^10^104003", "1^204001010800^10^104003"});
		// UpRank is the first number of trophies above a rank: 0 to 99 is rank 1, 100 to 199 rank
		// 2, 200 to 299 rank 3.
		UseTable("ArenaRank", "ID^Rank^RankType^UpRank", {"1^0;1^2^100", "2^1;1^2^200", "3^2;1^2^300"});
		// Only season 1 has rewards. SeasonRank is the number of trophies left after the season,
		// and 0 leaves them as they are.
		UseTable("ArenaRankReward", "ID^ArenaSeasonID^ArenaRankID^RankReward^SeasonReward^SeasonRank",
				 {"1^1^1^100002;2|100002;3|100002;50^^0", "2^1^2^^100002;1^120", "3^1^3^^100002;30|100002;40^0"});
		UseTable("ArenaSeasonPass", "ID^SeasonId^Level^Need^Free",
				 {"a^1^1^104003;10^100001;1", "b^1^2^104003;10^100001;1", "c^1^3^104003;10^100001;1"});
		UseTable("SystemUnlock", "ID^SystemUnlock^Type1", {"34^ArenaSeasonPass^0"});
		// Comes last, so the game starts with these tables in place.
		OwnTablesTest::SetUp();
	}
	static void SetDay(int day, int second = 0) {
		// Days count from the start of season 1; the seconds step just over or just short of an
		// edge.
		TimeManager::SetSeconds(CommonTools::FormatUtc8Time("204001010800") + day * SecondsPerDay + second);
	}
	static PlayerDB &Profile() { return PlayerManager::Ins().PlayerData; }
	static int Held(int item) { return SimDataManager::Ins().GetResItemNum(item); }
};

TEST_F(ArenaTest, ASeasonRunsStrictlyBetweenItsBeginningAndItsEnd) {
	const auto id = [](const ArenaSeasonCfg *row) { return row ? row->ID : 0; };
	// Both edges are outside: at second 0 of day 0 the season has begun but doesn't run, and one
	// second later it does. At the exact end of season 1 the last column is 0, and a second later
	// it is season 2.
	const int cases[][5] = {// day, second; running, begun last, not over
							{0, -1, 0, 0, 1}, {0, 0, 0, 1, 1},	{0, 1, 1, 1, 1},  {10, -1, 1, 1, 1},
							{10, 0, 0, 1, 0}, {10, 1, 0, 1, 2}, {25, 0, 2, 2, 2}, {30, 0, 0, 2, 0}};
	for (const auto &[day, second, running, begun, next] : cases) {
		SCOPED_TRACE(fmt::format("day {}, second {}", day, second));
		SetDay(day, second);
		EXPECT_EQ(id(SeasonManager::Ins().CurrentSeasonCfg()), running);
		EXPECT_EQ(id(SeasonManager::Ins().FindPrevCloseSeasonCfg()), begun);
		EXPECT_EQ(id(SeasonManager::Ins().FindNextCloseSeasonCfg()), next);
	}
}

TEST_F(ArenaTest, TheBestRankIsPaidOnceAndTheHeldOneIsReset) {
	SeasonManager &seasons = SeasonManager::Ins();
	EXPECT_EQ(seasons.CupThreshold(), 0);
	SetDay(1);
	// Reaches rank 3 and falls back to rank 2, so the best rank and the held one differ.
	for (const int cups : {250, 150}) {
		Profile().CupNum = cups;
		seasons.NoteTrophies();
	}
	SetDay(15);
	// Called twice to show that the second call pays nothing. Rank 3, the best, brings 30 + 40 =
	// 70 diamonds; rank 2, the held one, sets the trophies to 120.
	seasons.CheckAndSettleSeason();
	seasons.CheckAndSettleSeason();
	EXPECT_EQ(Held(GameConfig::Diamond), 70);
	EXPECT_EQ(Profile().CupNum, 120);
	EXPECT_EQ(seasons.SeasonData().JoinSeasonID, 0);
}

TEST_F(ArenaTest, ASeasonThatIsLeftBeforeItsEndIsNotSettled) {
	const struct {
		int day, joined, diamonds;
	} cases[] = {{-1, 2, 0}, {1, 1, 0}, {21, 2, 70 /* the first one's end */}, {1, 1, 70}, {21, 2, 70}};
	SeasonManager &seasons = SeasonManager::Ins();
	SetDay(21);
	Profile().CupNum = 250;
	seasons.NoteTrophies();
	for (const auto &[day, joined, diamonds] : cases) {
		SCOPED_TRACE(day);
		SetDay(day);
		seasons.CheckAndSettleSeason();
		EXPECT_EQ(seasons.SeasonData().JoinSeasonID, joined);
		EXPECT_EQ(Profile().CupNum, 250);
		EXPECT_EQ(Held(GameConfig::Diamond), diamonds);
	}
}

TEST_F(ArenaTest, UntilItIsSettledTheRoadPaysTheSeasonThatHasEnded) {
	SetDay(1);
	// Joins season 1 with no trophies, which is rank 1.
	SeasonManager::Ins().NoteTrophies();
	SetDay(21); // the next one runs, and has no rewards
	EXPECT_TRUE(Q3RankTools::GetRankCabGetReward());
	// The two pairs are of one item and come as one entry of 2 + 3 = 5.
	EXPECT_EQ(Q3RankTools::Claim(1).size(), 1u);
	EXPECT_TRUE(Q3RankTools::Claim(1).empty());
	SeasonManager::Ins().CheckAndSettleSeason();
	EXPECT_FALSE(Q3RankTools::GetRankCabGetReward());
	SetDay(1); // the clock was ahead
	SeasonManager::Ins().CheckAndSettleSeason();
	// Going back into season 1 must not open a reward that was claimed in it.
	EXPECT_TRUE(Q3RankTools::Claim(1).empty());
	EXPECT_EQ(Held(GameConfig::Diamond), 5);
}

TEST_F(ArenaTest, TheRoadPaysTwoPairsAndNothingBeforeTheFirstSeason) {
	SetDay(-1);
	EXPECT_FALSE(Q3RankTools::GetRankCabGetReward());
	EXPECT_TRUE(Q3RankTools::Claim(1).empty());
	SetDay(1);
	EXPECT_EQ(Q3RankTools::Claim(1).size(), 1u);
	// The row lists three pairs; the third, of 50, is not paid.
	EXPECT_EQ(Held(GameConfig::Diamond), 5);
}

TEST_F(ArenaTest, ThePassTakesOnlyOrdersThatGiveSomething) {
	using Pass = ArenaSeasonPassManager;
	SetDay(15);
	EXPECT_FALSE(Pass::Delivery({12001, "12001"})) << "between two seasons";
	SetDay(1);
	// An empty text, one that isn't a number, and the number of a product other than the one
	// ordered.
	for (const char *ext : {"", "lantern", "12002"})
		EXPECT_FALSE(Pass::Delivery({12001, ext})) << ext;
	EXPECT_TRUE(Pass::Data().AllBuy->empty());

	// Two levels take 20 of the 25, which leads to level 3 with 5 left.
	SimDataManager::Ins().ChangeResItemNum(Flames, 25, {});
	EXPECT_EQ(Pass::Data().SeasonCurLv, 3);
	EXPECT_EQ(Pass::Data().SeasonFull, 0);
	EXPECT_FALSE(Pass::Delivery({12002, "12002"})) << "no level is left";
	// Now 10 are held, enough for the last level. It is marked as full, but its 10 are not taken
	// away.
	SimDataManager::Ins().ChangeResItemNum(Flames, 5, {});
	EXPECT_EQ(Pass::Data().SeasonFull, 1);
	EXPECT_EQ(Held(Flames), 10);
}

TEST_F(ArenaTest, TheHiddenClaimAllPaysEveryLevelReachedOnce) {
	SetDay(1);
	player.Wait(2);
	// Pays for level 1 and reaches level 2, so two free rewards of one gold each are due.
	SimDataManager::Ins().ChangeResItemNum(Flames, 10, {});
	const int gold = Held(GameConfig::Gold);
	VadoZavu::UIMgr().ShowWindow<ArenaSeasonPassPresenter>();
	player.Wait(1);
	engine::ui::Element &button = player.Find("ArenaSeasonPassWin/btn_getAll");
	EXPECT_FALSE(button.IsShown());
	for (int tap = 0; tap < 2; ++tap) {
		// The button is hidden and can't be tapped, so the click is fired at it directly. The
		// second one must leave the sum at 2.
		player.Engine().ui.FireClick(button);
		EXPECT_EQ(Held(GameConfig::Gold), gold + 2);
	}
	EXPECT_FALSE(ArenaSeasonPassManager::Ins().CheckReceiveReward());
}

TEST_F(ArenaTest, PendingTrophiesArriveWholeAndANewTierIsAnnounced) {
	engine::Living listener;
	int announced = 0;
	VadoZavu::EventMgr().AddListener(EventConfig::OnRankUp, listener,
									 [&](const Struct::OnRankUpEventMsg *rise) { announced += rise->BigRank; });
	player.Wait(2);
	// Each row starts from the trophies of the one before. A loss stops at 0, 7 + 203 = 210 leaps
	// from rank 1 to rank 3 and announces tier 2, and the fall to 195 announces nothing.
	for (const auto &[pending, cups, tiers] :
		 {std::array{0, 0, 0}, {-5, 0, 0}, {7, 7, 0}, {203, 210, 2}, {-15, 195, 2}}) {
		Profile().CupAddNum = pending;
		const auto &window = VadoZavu::UIMgr().ShowWindow<Q3RankTrophyAnimPresenter>();
		// Counted before the animation, so that pieces it adds and leaves behind would show at the
		// end.
		const size_t parts = window.Content().Children().size();
		player.Wait(2.5);
		EXPECT_FALSE(window.IsOnScreen()) << pending;
		EXPECT_EQ(window.Content().Children().size(), parts);
		EXPECT_EQ(Profile().CupNum, cups);
		EXPECT_EQ(Profile().CupAddNum, 0);
		EXPECT_EQ(announced, tiers);
	}
}

using ShippedLadder = GameTest;

// Compares neighbouring ranks: the worst outcome in a rank must not lie below the best one in the
// rank under it. If the lower rank keeps up to 99 trophies, a rank from 100 on that is reset to 80
// would fail. The rows have to be in rising order.
TEST_F(ShippedLadder, MoreTrophiesNeverEndASeasonWorse) {
	TableManager &tables = VadoZavu::TableMgr();
	for (const ArenaSeasonCfg &season : tables.GetTable<ArenaSeasonCfg>()) {
		int from = 0, mostBelow = 0;
		for (const ArenaRankCfg &rank : tables.GetTable<ArenaRankCfg>()) {
			const ArenaRankRewardCfg *row = RankTool::GetRankRewardCfg(season.ID, rank.ID);
			// A rank without a row keeps its trophies, just as one with 0 does.
			const int fixed = row ? row->SeasonRank : 0;
			EXPECT_GE(fixed ? fixed : from, mostBelow) << "season " << season.ID << ", rank " << rank.ID;
			mostBelow = fixed ? fixed : rank.UpRank - 1;
			from = rank.UpRank;
		}
	}
}

// The shipped tutorial has no lessons on the road, so these are the test's own.
class RoadLessons : public OwnTablesTest {
protected:
	void SetUp() override {
		const auto step = [](int id, int next, const char *find, const char *tap) {
			return fmt::format(
				"ID={} NextId={} Type=2 GuideWin=Q3Rank GetGuideObjFun={} GuideCallback={} ClickMaskType=0;0", id, next,
				find, tap);
		};
		// NextId joins 40001 and 40002 into one lesson of two steps; 0 ends a lesson.
		AddRows("GuideConfig", {step(30001, 0, "GetRewardObj", "OnRewardClick"),
								step(40001, 40002, "GetGuideCenter", "OnGuideCenterClick"),
								step(40002, 0, "GetGuideSeasonBox", "OnGuideSeasonBoxClick")});
		player.SetWallTime(journeys::ReadTime("2026-12-26T12:00:00Z"));
		OwnTablesTest::SetUp();
		player.Wait(2);
		// Switched on after the start, so that no lesson gets in the way of the first two seconds.
		player.Game().config.isGuide = true;
	}
	void WinAndOpenRoad(int cups) {
		// The trophies are only pending here; the trophy window adds them and closes by itself
		// before the road is opened.
		PlayerManager::Ins().PlayerData.CupAddNum = cups;
		VadoZavu::UIMgr().ShowWindow<Q3RankTrophyAnimPresenter>();
		player.Wait(2.5);
		VadoZavu::UIMgr().ShowWindow<Q3RankPresenter>();
		player.Wait(1);
	}
	void TapHoleOver(const std::string &target) {
		player.Wait(1.5);
		// Presses the screen at the middle of the hole and doesn't click the target itself, so the
		// tap also proves that the guide lets it through. The frame in between keeps press and
		// release apart.
		const engine::Vec2 hole = player.Find("GuideWin/action_btn").RootArea().Center();
		EXPECT_TRUE(player.Find("Q3RankWin/" + target).RootArea().Contains(hole)) << target;
		player.Press(hole);
		player.Frame();
		player.Release(hole);
		player.Wait(1);
	}
};

TEST_F(RoadLessons, WhoLeavesTheFirstRankIsLedToAReward) {
	EXPECT_FALSE(GuideManager::Ins().CheckRank());
	WinAndOpenRoad(1300);
	// Stops the test if no lesson has begun, since the next step looks for the guide's window.
	ASSERT_TRUE(GuideManager::Ins().CheckRank());
	TapHoleOver("list_rank/4/list/2");
	EXPECT_EQ(*PlayerManager::Ins().PlayerData.CupReceiveRankLevels, std::vector{4});
}

TEST_F(RoadLessons, WhoJoinsASeasonIsShownItsRewardsOnce) {
	EXPECT_FALSE(GuideManager::Ins().CheckSeasonRank()) << "too few trophies";
	WinAndOpenRoad(1300);
	ASSERT_TRUE(GuideManager::Ins().CheckSeasonRank());
	// One tap for each of the two steps, in their order; the second opens the preview of the
	// rewards.
	TapHoleOver("guide");
	TapHoleOver("list_rank/4/bar_com/box_btn");
	EXPECT_TRUE(player.Find("Q3RankWin/preview_com").IsShown());
	EXPECT_FALSE(GuideManager::Ins().CheckSeasonRank());
}

}
