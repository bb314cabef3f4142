// The arena's rules where the journeys don't pass: the calendar's edges, odd tables, and orders that can't be served.
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/game_config.h"
#include "data/tables/mode_rows.h"
#include "modes/arena/arena_season_pass_manager.h"
#include "modes/arena/q3_rank_tools.h"
#include "modes/arena/q3_rank_trophy_anim_window.h"
#include "modes/arena/season_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "shop/purchases/order_ext_data.h"
#include "tests/support/own_tables.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace {

constexpr int Flames = 104003;

class ArenaTest : public OwnTablesTest {
protected:
	// Two seasons of ten days with ten days between them, listed the wrong way round.
	void SetUp() override {
		UseTable("ArenaSeason", "ID^StartTime^EndTime^ExpItem",
				 {"2^204001210800^10^104003", "1^204001010800^10^104003"});
		UseTable("ArenaRank", "ID^Rank^RankType^UpRank", {"1^0;1^2^100", "2^1;1^2^200", "3^2;1^2^300"});
		UseTable("ArenaRankReward", "ID^ArenaSeasonID^ArenaRankID^RankReward^SeasonReward^SeasonRank",
				 {"1^1^1^100002;2|100002;3|100002;50^^0", "2^1^2^^100002;1^120", "3^1^3^^100002;30|100002;40^0"});
		UseTable("ArenaSeasonPass", "ID^SeasonId^Level^Need^Free",
				 {"a^1^1^104003;10^100001;1", "b^1^2^104003;10^100001;1", "c^1^3^104003;10^100001;1"});
		UseTable("SystemUnlock", "ID^SystemUnlock^Type1", {"34^ArenaSeasonPass^0"});
		OwnTablesTest::SetUp();
	}
	static void SetDay(int day, int second = 0) {
		TimeManager::SetSeconds(CommonTools::FormatUtc8Time("204001010800") + day * SecondsPerDay + second);
	}
	static PlayerDB &Profile() { return PlayerManager::Ins().PlayerData; }
	static int Held(int item) { return SimDataManager::Ins().GetResItemNum(item); }
};

TEST_F(ArenaTest, ASeasonRunsStrictlyBetweenItsBeginningAndItsEnd) {
	const auto id = [](const ArenaSeasonCfg *row) { return row ? row->ID : 0; };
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
	for (const int cups : {250, 150}) {
		Profile().CupNum = cups;
		seasons.NoteTrophies();
	}
	SetDay(15);
	seasons.CheckAndSettleSeason();
	seasons.CheckAndSettleSeason();
	EXPECT_EQ(Held(GameConfig::Diamond), 70);
	EXPECT_EQ(Profile().CupNum, 120);
	EXPECT_EQ(seasons.SeasonData().JoinSeasonID, 0);
}

TEST_F(ArenaTest, TheRoadPaysTwoPairsAndNothingBeforeTheFirstSeason) {
	SetDay(-1);
	EXPECT_FALSE(Q3RankTools::GetRankCabGetReward());
	EXPECT_TRUE(Q3RankTools::Claim(1).empty());
	SetDay(1);
	EXPECT_EQ(Q3RankTools::Claim(1).size(), 1u);
	EXPECT_EQ(Held(GameConfig::Diamond), 5);
}

TEST_F(ArenaTest, ThePassTakesOnlyOrdersThatGiveSomething) {
	using Pass = ArenaSeasonPassManager;
	SetDay(15);
	EXPECT_FALSE(Pass::Delivery({12001, "12001"})) << "between two seasons";
	SetDay(1);
	for (const char *ext : {"", "lantern", "12002"})
		EXPECT_FALSE(Pass::Delivery({12001, ext})) << ext;
	EXPECT_TRUE(Pass::Data().AllBuy->empty());

	SimDataManager::Ins().ChangeResItemNum(Flames, 25, {});
	EXPECT_EQ(Pass::Data().SeasonCurLv, 3);
	EXPECT_EQ(Pass::Data().SeasonFull, 0);
	EXPECT_FALSE(Pass::Delivery({12002, "12002"})) << "no level is left";
	SimDataManager::Ins().ChangeResItemNum(Flames, 5, {});
	EXPECT_EQ(Pass::Data().SeasonFull, 1);
	EXPECT_EQ(Held(Flames), 10);
}

TEST_F(ArenaTest, PendingTrophiesArriveWholeAndANewTierIsAnnounced) {
	engine::Living listener;
	int announced = 0;
	VadoZavu::EventMgr().AddListener(EventConfig::OnRankUp, listener,
									 [&](const Struct::OnRankUpEventMsg *rise) { announced += rise->BigRank; });
	player.Wait(2);
	for (const auto &[pending, cups, tiers] :
		 {std::array{0, 0, 0}, {-5, 0, 0}, {7, 7, 0}, {203, 210, 2}, {-15, 195, 2}}) {
		Profile().CupAddNum = pending;
		const auto &window = VadoZavu::UIMgr().ShowWindow<Q3RankTrophyAnimPresenter>();
		const size_t parts = window.Content().Children().size();
		player.Wait(2.5);
		EXPECT_FALSE(window.IsOnScreen()) << pending;
		EXPECT_EQ(window.Content().Children().size(), parts);
		EXPECT_EQ(Profile().CupNum, cups);
		EXPECT_EQ(Profile().CupAddNum, 0);
		EXPECT_EQ(announced, tiers);
	}
}

}
