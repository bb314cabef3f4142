// The night's finds: what gathers while the player is away, a roll of the passed level's bag for each interval, until
// the bag is full. All times are seconds.
#pragma once

#include <cstdint>
#include <vector>

#include "data/records/reward_show.h"

namespace Main::AFKTool {

int Interval();
int AccumulatedLimit();

// Since the last collection. Begins the count when it has never run, and anew when the clock was set back.
int64_t Elapsed();
bool AFKReddot();

struct BaseReward {
	int gold = 0, exp = 0;
};
BaseReward GetCurBaseReward(); // of one roll
BaseReward GetRewardByHours(int hours);

// What has gathered. With `isAd` it is a new roll for an advert's worth of time, and the count runs on.
std::vector<RewardShow> GetAFkRewards(bool isAd = false);
void CollectAFKRewards(bool isAd = false);

}
