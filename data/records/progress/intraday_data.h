#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

// The profile's lifetime tallies as they stood when the day began. What a daily task has achieved is the difference.
class IntradayData : public DataBlock {
public:
	IntradayData() : DataBlock(DBNameConfig::IntradayData) {}

	Property<OrderedMap<int, int>> GetItemsNum{*this, "GetItemsNum"};
	Property<int> TalentCount{*this, "TalentCount"}; // technologies unlocked
	Property<int> CompleteTimes{*this, "CompleteTimes"};
	Property<int> BuyShopGoodsTimes{*this, "BuyShopGoodsTimes"};
	Property<OrderedMap<int, int>> OpenTreasureBoxTimes{*this, "OpenTreasureBoxTimes"};
	Property<int> KillMonsterNum{*this, "KillMonsterNum"};
	Property<int> LoginDays{*this, "LoginDays"};
	Property<int> WatchAdvertisementTimes{*this, "WatchAdvertisementTimes"};
	Property<OrderedMap<int, int>> HeroUpgradeTimes{*this, "HeroUpgradeTimes"};
	Property<bool> NoHeroCouldRise{*this, "NoHeroCouldRise"};		   // not on what a day brings
	Property<int> GetMainLevelBoxTimes{*this, "GetMainLevelBoxTimes"}; // dormant
	Property<int> DailyChallengeTimes{*this, "DailyChallengeTimes"};
	Property<int> PatrolTimes{*this, "PatrolTimes"};
	Property<int> HeroCombineTimes{*this, "HeroCombineTimes"};
	Property<OrderedMap<int, int>> CostItemsNum{*this, "CostItemsNum"};
	Property<int> Recharge{*this, "Recharge"};
	Property<OrderedMap<int, int>> FruitComposeTimes{*this, "FruitComposeTimes"};
	Property<OrderedMap<int, int>> HeroComposeTimes{*this, "HeroComposeTimes"};

	void ResetData(); // the last step of a new day, when the profile has counted its log-in
};

}
