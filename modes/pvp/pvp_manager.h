#pragma once

#include <string>
#include <utility>
#include <vector>

#include "data/records/modes/competitive_data.h"
#include "data/system_define.h"
#include "framework/base_manager.h"

namespace Main {

struct PvPRankCfg;
struct PvPSeasonCfg;
struct RewardShow;
struct SeasonEdition;

// The player as an opponent would see them.
struct PvpOutsidersData {
	int Rank = 0; // a row of PvPRankCfg

	int Icon() const;
	int Frame() const;
	int Trophies() const;
	int Cp() const;

	// Asleep: the game calls none of these.
	const std::string &Uname() const;
};

// The ranked duels: trophies and the rank that follows from them, a box for each rank, the day's tries, and seasons
// that pay by rank. A duel uses up a try and starts no battle, so only a season's end changes the trophies.
class PvPManager : public BaseManager<PvPManager> {
public:
	PvPManager() : BaseManager(29) {}

	Main::PvpOutsidersData PvpOutsidersData;
	static PvPData &Data();

	void EnterScene(JXLite::BaseScene *) override { UpdateRank(); }
	void OnPvPViewOpen(); // settles a season that is over, and joins the one that runs or takes it up again
	bool HasNews() const; // a box or a try waits

	// Ranks
	static const PvPRankCfg &FindRankCfgByTrophies(int stars);	  // throws when the table is empty
	static std::pair<int, int> GetRankTrophyScope(int rankLevel); // its least and most trophies
	static std::string GetPvPRankLevelLanguage(int rankLevel);	  // its name, in its colour
	static std::string GetPvPRankLevelIcon(int rankLevel);
	static float GetPlayerCombatPower();

	// Seasons; the order of the table decides between two that overlap
	static const PvPSeasonCfg *FindCurrentPvPSeasonCfg();
	static const PvPSeasonCfg *FindCloseAreanaSeasonCfg(); // the one to show while none runs
	static const PvPSeasonCfg *FindShownSeasonCfg();	   // one of these two; none once the calendar has run out
	static bool ShouldSeasonSettlement();

	// Boxes
	static std::vector<const PvPRankCfg *> RanksWithBox();
	SystemDefine::TaskDefine::TaskBoxState CheckBoxState(int rankLevel) const;
	std::vector<RewardShow> ReceiveBox(const PvPRankCfg &rank); // nothing when it can't be opened now

	// Tries. Their day begins at midnight in UTC+8, and only when the window asks.
	static void CheckAndResetChallengeCount();
	static int GetRemainTimes();
	static bool CanBuyTimes();
	static int GetBuyTimesNeedDiamond();

	// Asleep: the game calls none of these.
	void OnWaveEnd(bool win);

private:
	void UpdateRank();
	static SeasonEdition Joined();
	static void PutAside(SeasonEdition season);
	static void TakeUp(const SeasonEdition &season);
	static std::vector<RewardShow> SettleSeason(); // what it paid
};

}
