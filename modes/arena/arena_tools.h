// What the arena's rules and windows share: a rank's pictures, and rewards as its tables write them.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "player/rewards/reward_tools.h"

namespace Main {
struct ArenaRankCfg;
}

namespace Main::ArenaTools {

int RankIdAt(int cups); // 0 without a ladder
int TierOf(const ArenaRankCfg &rank);

std::string TierIcon(const ArenaRankCfg &rank);
std::string TierBanner(const ArenaRankCfg &rank); // behind the icon
std::string TierTitle(const ArenaRankCfg &rank);  // the ribbon for its name

RewardMap RewardsOf(std::span<const std::vector<int>> pairs); // of [id, count]; a repeated id adds up

}
