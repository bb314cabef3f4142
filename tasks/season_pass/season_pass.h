// The rules of the month's pass: its flames raise its level by themselves, and every level pays on three tracks, of
// which two are sold, each on its own.
#pragma once

#include <string_view>
#include <vector>

#include "data/system_define.h"
#include "player/rewards/pass_ledger.h"

namespace Main {

struct OrderExtData;
struct SeasonPassCfg;

using SeasonPassState = PassState;

namespace SeasonPass {

using Track = SystemDefine::SeasonPassLevel;
constexpr Track Tracks[] = {Track::SeasonPassFree, Track::SeasonPassBase, Track::SeasonPassPremium};

// What one level pays on one track.
struct Cell {
	const SeasonPassCfg *row;
	Track track;

	const std::vector<std::vector<int>> &Reward() const; // items with their counts
	SeasonPassState State() const;
	std::string_view WhyLocked() const; // a text's key
};

std::vector<const SeasonPassCfg *> GetCurSeasonCfgs(); // a season without rows is logged
const SeasonPassCfg *RowOfLevel(int level);
int Level();
void RefreshSeasonExp();

std::vector<Cell> Claimable();
bool CheckReceiveReward();
void ReceiveReward(const std::vector<Cell> &cells, std::string_view reason); // all in one reward list

bool CheckSeasonBuy(Track track); // the free one is everybody's
bool IsOnSale(Track track);		  // not bought yet, and the month hasn't ended
int GoodsOf(Track track);
bool Delivery(const OrderExtData &good);

}
}
