// The records of the ranked modes and their seasons. The modes' managers have the rules.
#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

struct PassEdition;

// The ranked duels.
class PvPData : public DataBlock {
public:
	PvPData() : DataBlock(DBNameConfig::PvPSystemDBName) {}

	Property<std::vector<int>> SeasonReceiveBoxs{*this, "SeasonReceiveBoxs"}; // the ranks whose box was taken
	Property<int> PvPDayChallengeCount{*this, "PvPDayChallengeCount"};
	Property<int> PvPDayDiamondBuyCount{*this, "PvPDayDiamondBuyCount"};
	// The day of those two counts: "yyyy-MM-dd" in UTC+8
	Property<std::optional<std::string>> PvPDayChallengeDate{*this, "PvPDayChallengeDate"};
	Property<int> TrophyNum{*this, "TrophyNum"};
	Property<int> JoinSeasonID{*this, "JoinSeasonID"}; // a row of PvPSeasonCfg, or 0
	Property<int> InitalTrophy{*this, "InitalTrophy"}; // as the current challenge began

	void DailyReset();
	void ReceiveBoxReset() { SeasonReceiveBoxs = {}; }
};

// The arena season that the player has joined and not yet settled.
class SeasonData : public DataBlock {
public:
	SeasonData() : DataBlock(DBNameConfig::SeasonDBName) {}

	Property<int> JoinSeasonID{*this, "JoinSeasonID"};		 // a row of ArenaSeasonCfg, or 0
	Property<int> SeasonMaxCupNum{*this, "SeasonMaxCupNum"}; // 0 until it is first noted
};

// The pass of one arena season.
class ArenaSeasonPassData : public DataBlock {
public:
	static constexpr int NoSeason = -1;

	ArenaSeasonPassData() : DataBlock(DBNameConfig::ArenaSeasonPassDBName) {}

	Property<int> ActiveCenterId{*this, "ActiveCenterId"}; // a row of ArenaSeasonCfg, or NoSeason
	Property<int> MoneyBuyTimes{*this, "MoneyBuyTimes"};   // purchases of ten levels
	Property<int> TodayExpNum{*this, "TodayExpNum"};
	Property<int> SeasonCurLv{*this, "SeasonCurLv", 1};
	Property<int> SeasonFull{*this, "SeasonFull"};		// 1 at the last level, with the experience for one more
	Property<std::vector<int>> AllBuy{*this, "AllBuy"}; // tiers
	Property<OrderedMap<int, std::vector<int>>> AllReceiveRewards{*this, "AllReceiveRewards"}; // tiers, by level
	Property<std::vector<std::string>> PaidOrders{*this, "PaidOrders"};						   // see Order::HasReceipt

	// Puts the pass aside for another season's, or for NoSeason.
	void CheckSeasonUpdate(int curSeasonId);

private:
	PassEdition Edition();
	void TakeUp(const PassEdition &edition);
};

}
