// The rules of the trophy road: every rank pays once when it is reached, by the rows of SeasonManager::RoadSeason().
#pragma once

#include <vector>

#include "player/rewards/reward_tools.h"

namespace Main {

struct ArenaRankCfg;

enum class RankItemState { Normal = 0 /* reached, and not claimed */, Receive = 1, Lock = 2 };

struct RankItem {
	const ArenaRankCfg *Config;
	RankItemState State;
	int PreCup; // the trophies with which it begins
};

namespace Q3RankTools {

std::vector<RankItem> GetRankItems(); // the lowest first

// Both are empty before the first season, and for a rank without a row.
RewardMap GetRankReward(int rankId);
RewardMap GetSeasonReward(int rankId);

bool GetRankCabGetReward();
std::vector<RewardShow> Claim(int rankId); // what was granted; nothing when there is nothing to claim

}
}
