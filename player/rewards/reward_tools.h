// The reward engine. Whatever the game hands out is a drop bag: rows of the drop table that say what may come out and
// how it is drawn. Rolling gives a map or a list of rewards; granting hands each to the owner of its kind.
#pragma once

#include "data/records/reward_show.h"
#include "data/tables/hub_enums.h"
#include "engine/core/ordered_map.h"

#include <span>
#include <string_view>
#include <vector>

namespace Main {

struct DropCfg;

using RewardMap = engine::OrderedMap<int, int>; // counts by reward id, in the order in which the ids came

namespace CommonTools {
// The index of one weighted pick. Without any weight it is the last one.
int WeightRandom(std::span<const int> weights);
}

namespace RewardTools {

SystemDefine::RewardType GetRewardTypeById(int id);
RewardShow GetRewardShowById(int id, int num);
std::string IconOf(int id);

void AddIntDic(RewardMap &rewards, int id, int count);
void MergeIntDic(RewardMap &into, const RewardMap &from);
RewardMap FromPairs(std::span<const std::vector<int>> pairs); // as tables write them: id, count. A repeated id adds up

// Rolling. With `checkRandom` the random boxes that come out are opened; boxes within those stay shut.

struct DropBag {
	std::vector<const DropCfg *> rows;
	DrawType type = DrawType::Dependent;
};
DropBag GetDropCfgByBagID(int bagID);

RewardMap CalDropByBagIDNew(int bagID, bool checkRandom = false);
RewardMap CalRandomItems(const RewardMap &rewards); // what comes out of a box takes the box's place
// `drops` says how often each bag is rolled.
RewardMap GetCommonItemDictByDropsNew(const engine::OrderedMap<int, int> &drops, bool checkRandom = false);
// So many rolls of one bag, merged, and granted as a list when `isAddReward`.
std::vector<RewardShow> GetRewardsByBagIDNew(int bagID, std::string_view reason, int num, bool isAddReward,
											 bool checkRandom = false);
std::vector<RewardShow> RollOnce(int bagID);			 // boxes stay shut, and nothing is granted
std::vector<RewardShow> GetAllPossibleReward(int bagID); // a preview: every row, whatever its chance

// Granting. `reason` is what analytics calls the change.

void ReceiveCommonItem(int id, std::string_view reason, int num);
void ReceiveCommonItemDict(const RewardMap &rewards, std::string_view reason);
void ReceiveCommonItemDict(const std::vector<RewardShow> &rewards, std::string_view reason); // refuses heroes

}
}
