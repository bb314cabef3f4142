#pragma once

#include "data/game_config.h"
#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

// Today's daily challenge: what was rolled for it, the tries that are left, and the boxes claimed.
class DailyChallengeData : public DataBlock {
public:
	DailyChallengeData() : DataBlock(DBNameConfig::DailyChallengeDBName) {}

	Property<int> Score{*this, "Score"};
	Property<int> IsChallenged{*this, "IsChallenged"}; // 1 once the first buffs, which are fixed, have been dealt
	Property<int> MaxLayer{*this, "MaxLayer"};
	Property<int> ChallengeTimes{*this, "ChallengeTimes", GameConfig::DailyChallengeConfig::FreeDailyChallengTimes};
	Property<int> BuyTimes{*this, "BuyTimes"};						  // tries bought or earned today
	Property<int> ChallengeLevel{*this, "ChallengeLevel"};			  // the campaign's when the monsters were rolled
	Property<int> MapLevelID{*this, "MapLevelID", 1};				  // a row of MapTitleCfg
	Property<std::vector<int>> BoxRewardList{*this, "BoxRewardList"}; // one a reward wave, 0 until claimed
	Property<std::vector<int>> BuffList{*this, "BuffList"};
	Property<std::vector<int>> MonsterList{*this, "MonsterList"};
	Property<std::vector<int>> BossList{*this, "BossList"};

	void ResetData(); // for a new day; the buffs stay until the manager rolls others
};

}
