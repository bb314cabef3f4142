// Rewards that come from outside, with a letter or for a gift code. The game believes only as much of them as it knows.
#pragma once

#include "data/records/hub/mail_data.h"
#include "player/rewards/reward_tools.h"

namespace Main::SentRewards {

// Of what is made or opened piece by piece: heroes, chests, equipment, random boxes.
constexpr int MostPieces = 999;

// Counts of one id add up. Ids without a row and counts below 1 are left out.
RewardMap Known(const std::vector<Item> &items);
// Opens the random boxes, grants what it answers, and saves at once: the sender won't give it again.
std::vector<RewardShow> Grant(const std::vector<Item> &items, std::string_view reason);

}
