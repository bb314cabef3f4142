// The rules of duels, chess and the challenges that their journeys don't reach.
#include <set>

#include "data/records/hub/mail_data.h"
#include "data/records/local_data_manager.h"
#include "data/tables/mode_rows.h"
#include "heroes/display/hero_tool.h"
#include "modes/challenge/challenge_tag_window.h"
#include "modes/challenge/daily_challenge_manager.h"
#include "modes/challenge/daily_challenge_window.h"
#include "modes/challenge/past_wars_manager.h"
#include "modes/chess/chess_manager.h"
#include "modes/chess/chess_match_window.h"
#include "modes/chess/chess_vip_window.h"
#include "modes/pvp/pvp_manager.h"
#include "modes/season_calendar.h"
#include "player/heroes/hero_role_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/profile/player_manager.h"
#include "services/server/combat_match_service.h"
#include "shop/chests/treasure_chest_manager.h"
#include "spare/chess_loading_window.h"
#include "tests/support/own_tables.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace {

class ModesTest : public OwnTablesTest {
protected:
	// The tables are set before the base class runs its own SetUp, and the tests rely on finding
	// these rows in the game.
	void SetUp() override {
		// The second season lies within the first, and stands before it.
		for (const char *table : {"PvPSeason", "AutoChessSeason"})
			UseTable(table, "ID^NameKey^StartTime^EndTime",
					 {"2^Season_Autumn^202701050800^1", "1^Season_Autumn^202701010800^10",
					  "3^Season_Autumn^202702010800^10"});
		// StartNumb is how many trophies a rank spans: 0 to 9, then 10 to 29, and the 0 of the
		// last means no end. The SeasonRank 9 of the second rank names a rank that doesn't exist,
		// which one test needs.
		UseTable("PvPRank", "ID^NameKey^StartNumb^RankIcon^SeasonReward^SeasonRank",
				 {"1^Rank_0_Name^10^rank-0-spark^11011^1", "2^Rank_1_Name^20^rank-1-ember^11011^9",
				  "3^Rank_2_Name^0^rank-2-candle^11011^2"});
		player.Server();
		OwnTablesTest::SetUp();
		player.Wait(3);
	}

	// The date is year, month, day, hour and minute in UTC+8, and the seconds move the time to
	// just before or after it.
	static void SetNow(std::string_view date, int seconds = 0) {
		TimeManager::SetSeconds(CommonTools::FormatUtc8Time(date) + seconds);
	}
	// Gives 0 where no season was found, so the table of cases can hold plain numbers.
	static int IdOf(const auto *season) { return season ? season->ID : 0; }
};

// The challenges are open, and the first box, which needs no score, holds a chest and a hero.
class OpenChallengesTest : public OwnTablesTest {
protected:
	static constexpr int Chest = 1000001, Hero = 508001;

	void SetUp() override {
		UseTable("SystemUnlock", "ID^SystemUnlock", {"21^FightPastChallenge", "23^FightDay"});
		// The box pays from drop bag 99, which the rows below fill with a chest and a hero.
		UseTable("FightDay", "ID^Difficulty^BoxIcon^Monster^Boss^RewardWave^Reward", {"1^1^box03^2001^2101^0^99"});
		AddRows("Drop", {fmt::format("ID=990001 DropBagId=99 {} ContentId={}", Certain, Chest),
						 fmt::format("ID=990002 DropBagId=99 {} ContentId={}", Certain, Hero)});
		OwnTablesTest::SetUp();
		player.Wait(3);
	}

	static DailyChallengeData &Today() { return DailyChallengeManager::Ins().DailyChallengeData; }
	void Click(const std::string &path) { player.Find("DailyChallengeWin/" + path).onClick.Send(); }

private:
	// The test of the box expects both things from one opening, so neither row may depend on luck.
	static constexpr const char *Certain = "RandomType=1 ContentType=1 ContentNum=1 ContentWeight=10000 Rank=-1";
};

TEST_F(ModesTest, DuelsFindTheirSeasonByTableOrderAndChessByStart) {
	struct Case {
		const char *date;
		int seconds, duels, chess, nextChess, lastBegunChess;
	};
	// At the very second of its start a season isn't current yet, but counts as begun. On 5
	// January both are open: duels take season 2, which stands first in the table, and chess takes
	// season 1, which began first. Season 3 ends ten days after 1 February, and at that second it
	// is over.
	for (const Case &at : {Case{"202701010800", -1, 0, 0, 1, 0}, Case{"202701010800", 0, 0, 0, 1, 1},
						   Case{"202701010800", 1, 1, 1, 1, 1}, Case{"202701050800", 1, 2, 1, 1, 2},
						   Case{"202701200800", 0, 0, 0, 3, 2}, Case{"202702110800", 0, 0, 0, 0, 3}}) {
		SCOPED_TRACE(fmt::format("{} {:+}", at.date, at.seconds));
		SetNow(at.date, at.seconds);
		EXPECT_EQ(IdOf(PvPManager::FindCurrentPvPSeasonCfg()), at.duels);
		EXPECT_EQ(IdOf(ChessManager::FindCurrentSeasonCfg()), at.chess);
		EXPECT_EQ(IdOf(ChessManager::FindNextCloseSeasonCfg()), at.nextChess);
		EXPECT_EQ(IdOf(ChessManager::FindPrevCloseSeasonCfg()), at.lastBegunChess);
	}
}

TEST_F(ModesTest, ADuelRankSpansItsTrophiesAndTheLastHasNoEnd) {
	// The pairs lie on both sides of each border: 9 is the last trophy of rank 1, and 29 the last
	// of rank 2.
	for (const auto &[trophies, rank] : {std::pair{0, 1}, {9, 1}, {10, 2}, {29, 2}, {30, 3}, {9000, 3}})
		EXPECT_EQ(PvPManager::FindRankCfgByTrophies(trophies).ID, rank) << trophies;
	EXPECT_EQ(PvPManager::GetRankTrophyScope(2), std::pair(10, 29));
}

TEST_F(ModesTest, OnlyAWonDuelBringsATrophyAndWithItTheNextRank) {
	PvPManager &duels = PvPManager::Ins();
	PvPManager::Data().TrophyNum = 9;
	// The lost duel comes first and must leave the 9 trophies alone. The win then makes 10, where
	// rank 2 begins.
	for (const bool isWon : {false, true})
		duels.OnWaveEnd(isWon);
	const PvpOutsidersData &seen = duels.PvpOutsidersData;
	EXPECT_EQ(std::pair(seen.Trophies(), seen.Rank), std::pair(10, 2));
}

TEST_F(ModesTest, ASeasonThatResetsToNoRankLeavesTheTrophies) {
	SetNow("202701200800");
	PvPManager::Data().JoinSeasonID = 1;
	// 15 trophies are rank 2, which resets to the missing rank 9. The season is still closed, with
	// JoinSeasonID back at 0, and one error is logged.
	PvPManager::Data().TrophyNum = 15;
	PvPManager::Ins().OnPvPViewOpen();
	EXPECT_EQ(*PvPManager::Data().TrophyNum, 15);
	EXPECT_EQ(*PvPManager::Data().JoinSeasonID, 0);
	EXPECT_EQ(ErrorsWith("duel rank 9"), 1);
}

// The tests' server ranks the player second, and quarter 3 first.
TEST_F(ModesTest, AChessSeasonIsPaidOnceHoweverManyScenesAsk) {
	SetNow("202701200800");
	ChessManager &chess = ChessManager::Ins();
	const auto &letters = VadoZavu::DBMgr().Load<MailData>().Mails;
	chess.ChessData.JoinSeasonID = 1;
	chess.ChessData.CurArenaId = 3;
	chess.EnterScene(nullptr);
	// The second call comes before the first has its answer, and must not bring a second pair of
	// letters.
	chess.EnterScene(nullptr);
	player.Wait(1);
	ASSERT_EQ(letters->size(), 2u);
	// One letter is for the player's own place, the other for that of quarter 3, which is in the
	// lead.
	EXPECT_NE(letters->at(0).txt.find("number 2 "), std::string::npos) << letters->at(0).txt;
	EXPECT_NE(letters->at(1).txt.find("number 1 "), std::string::npos) << letters->at(1).txt;

	chess.ChessData.JoinSeasonID = 77; // which the table has lost
	// A season that isn't in the table can't be paid. It is only cleared, so that it isn't asked
	// for again.
	chess.EnterScene(nullptr);
	player.Wait(1);
	EXPECT_EQ(*chess.ChessData.JoinSeasonID, 0);
	EXPECT_EQ(letters->size(), 2u);
}

TEST_F(ModesTest, AnOrderForNoBoardCardGrantsNothing) {
	// Text that is no number is refused, and so are numbers that name no board card, even 101,
	// which equals the FuncId.
	for (const char *order : {"", "week", "101", "204"})
		EXPECT_FALSE(ChessVipPresenter::Delivery({.FuncId = 101, .Ext = order})) << order;
	EXPECT_EQ(*PlayerManager::Ins().PlayerData.ChessVipCount, 0);
}

TEST_F(ModesTest, AGameOfChessIsReadyWhenEveryBarIsFull) {
	// The first opponent has no icon, and the window has to cope with that.
	const std::vector<OpponentMatchData> opponents{{.uname = "Moth"}, {.icon = 7, .uname = "Ash"}};
	VadoZavu::UIMgr().ShowWindow<ChessMatchPresenter>().SetMatchSuccess();
	auto &window = VadoZavu::UIMgr().ShowWindow<ChessLoadingPresenter>(Args(opponents));
	window.SetSpawnInfo("icon-chess", "Fog");
	player.Wait(3);
	EXPECT_EQ(player.Find("ChessMatchWin/title_loading").ShownText(), "Found one");
	EXPECT_EQ(player.Find("ChessLoadingWin/spawn_desc").ShownText(), "Fog");
	// Ash is the second opponent and stands at index 2, so the opponents begin at 1.
	EXPECT_EQ(player.Find("ChessLoadingWin/list_player/2/name").ShownText(), "Ash");
	// After 3 seconds some bars are still filling. After 14 in all, each has to be full.
	EXPECT_FALSE(window.IsEverybodyReady());
	player.Wait(11);
	EXPECT_TRUE(window.IsEverybodyReady());
}

TEST_F(ModesTest, TheWeatherNeverClashesOrRepeats) {
	DailyChallengeManager &trial = DailyChallengeManager::Ins();
	const std::vector<int> first = *trial.DailyChallengeData.BuffList;
	// The trial isn't unlocked in these tables, so the reset must not draw again.
	trial.ResetData();
	EXPECT_EQ(*trial.DailyChallengeData.BuffList, first) << "a locked trial keeps its weather";

	// The draw is random, so it is repeated a hundred times. Four different entries in the set
	// show that none came twice.
	for (int day = 0; day < 100; ++day) {
		trial.RandomBuff();
		const std::set buffs(trial.DailyChallengeData.BuffList->begin(), trial.DailyChallengeData.BuffList->end());
		ASSERT_EQ(buffs.size(), 4u);
		for (const std::vector<int> &group : DailyChallengeManager::GetCurDifficultyCfg()->ClashSkill)
			EXPECT_LE(std::ranges::count_if(group, [&](int id) { return buffs.contains(id); }), 1);
	}
	std::vector taken{1, 2};
	// Of the candidates, 2 is taken already and 3 clashes with the 1 that is taken. Nothing is
	// left, and the list must stay as it is rather than get a wrong entry or draw forever.
	DailyChallengeManager::AddRandomWithoutRepeat(taken, DailyChallengeManager::GetClashBuff(taken, {2, 3}, {{1, 3}}));
	EXPECT_EQ(taken, (std::vector{1, 2})) << "nothing was left to draw";
}

TEST_F(OpenChallengesTest, ABoxGrantsChestsAndHeroesAndTakesTheDotAway) {
	using SystemDefine::BtnState;
	VadoZavu::UIMgr().ShowWindow<ChallengeTagPresenter>(Args(SystemDefine::ChallengeView::FightDay));
	player.Wait(1);
	Today().ChallengeTimes = 1;
	EXPECT_EQ(DailyChallengeManager::Ins().CheckChallengBtnState(), BtnState::ShowRedPonit);
	// The hero must be missing at first, or finding him after the click would prove nothing.
	ASSERT_EQ(HeroSystemManager::Ins().GetHeroByCid(Hero), nullptr);
	Click("btn_box1");
	EXPECT_EQ(TreasureChestManager::Ins().GetChests().size(), 1u);
	EXPECT_NE(HeroSystemManager::Ins().GetHeroByCid(Hero), nullptr);
	EXPECT_EQ(DailyChallengeManager::Ins().CheckChallengBtnState(), BtnState::HideRedPoint);
}

TEST_F(OpenChallengesTest, AConfirmedStartNeedsItsPanelOpenAndSomebodyInLine) {
	auto &window = VadoZavu::UIMgr().ShowWindow<DailyChallengePresenter>();
	// Opens the panel, lets it stand for the given time, clicks, and returns how many challenges
	// are left.
	const auto confirmAfter = [&](double seconds) {
		player.Wait(1);
		window.ShowConfirm();
		player.Wait(seconds);
		Click("comp_confirm/btn_confirm");
		return *Today().ChallengeTimes;
	};
	// The click comes before the panel has opened and is ignored, so both challenges are left. A
	// second later the same click uses one up.
	EXPECT_EQ(confirmAfter(0), 2);
	EXPECT_EQ(confirmAfter(1), 1);
	// With the fighter gone nobody stands in line, so the click must not cost the last challenge.
	HeroSystemManager::Ins().RemoveHero(HeroTool::GetFighter()->Uid);
	EXPECT_EQ(confirmAfter(1), 1);
}

TEST_F(OpenChallengesTest, TheTutorialFindsItsWayIntoBothChallenges) {
	UIManager &windows = VadoZavu::UIMgr();
	// A hook returns its element in a std::any, and the cast throws if it holds another type.
	// Hooks are looked up by their text, so odd spellings have to match exactly.
	const auto finds = [](WindowPart &window, const char *hook) {
		return std::any_cast<engine::ui::Element *>(window.Call(hook))->name;
	};
	auto &tab = windows.ShowWindow<ChallengeTagPresenter>();
	player.Wait(1);
	EXPECT_EQ(finds(tab, "GetPastWarBtnGuide"), "btn_enter");
	tab.Call("OnPastWarBtnClickGuide");
	player.Wait(1);
	EXPECT_NE(windows.GetWindowWithName("PastWars"), nullptr);
	// Going to the daily challenge also has to close the window of the past wars.
	tab.Call("OnDailyBtnClickGuide");
	player.Wait(1);
	EXPECT_EQ(windows.GetWindowWithName("PastWars"), nullptr);
	auto *trial = windows.GetWindow<DailyChallengePresenter>();
	ASSERT_NE(trial, nullptr);
	EXPECT_EQ(finds(*trial, "GetStartChallengeBtnGudie"), "btn_challeng");
	EXPECT_EQ(finds(*trial, "GetChallengeBuffGuide"), "loader_buff_bg");
}

TEST_F(ModesTest, AVictoryCountsForTheWarThatWasChosenLast) {
	PastWarsManager &wars = PastWarsManager::Ins();
	wars.StartCombat(2, 0);
	// Level 99 of war 1 must not replace the choice before it. The victory goes to level 0 of war
	// 2, opens level 1 there and leaves war 1 where it was.
	wars.StartCombat(1, 99);
	wars.PassCombat();
	EXPECT_EQ(wars.GetLevelState(2, 0), PastWarDefine::UnReceive);
	EXPECT_EQ(wars.GetLevelState(2, 1), PastWarDefine::Cur);
	EXPECT_EQ(wars.GetLevelState(1, 0), PastWarDefine::Cur);
}

}
