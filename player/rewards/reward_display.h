// How rewards look: the records that cells show, their order, their frames, and the filling of a cell.
#pragma once

#include "data/tables/hub_enums.h"
#include "player/rewards/reward_tools.h"
#include "ui/pane.h"

#include <string>
#include <vector>

namespace Main {

constexpr int ShiningRarity = 100; // of the few things that shine, whatever their quality

// A reward for cells that have only a picture, a frame and a count.
struct CommonItemsShow {
	int ID = 0;
	std::string IconPath;
	std::string BoardPath; // the frame of its quality
	int Num = 0;
	SystemDefine::RewardType Type = SystemDefine::RewardType::Item;
};

namespace RewardTools {

// In the map's order; ids of no known kind are left out.
std::vector<RewardShow> CommonItemDict2RewardShowList(const RewardMap &idDic, bool isCheckRandomItems = false);
RewardMap RewardShowList2CommonItemDict(const std::vector<RewardShow> &rwdList); // a repeated id adds up
CommonItemsShow RewardShow2CommonItemsShow(const RewardShow &rwdShow);

void RewardShowSortBySortId(std::vector<RewardShow> &shows);
// Its count goes to every record of the same id, or it stands last.
std::vector<RewardShow> RewardShowsMerge(std::vector<RewardShow> shows, const RewardShow &rewardShow);

// Fills a "RewardCell", or as much of one as `lab` has. With `clickPop` a tap explains the reward.
void SetRewardLabel(JXLite::Pane lab, const RewardShow &show, bool clickPop = true);
// A list of such cells, one for each reward.
void SetRewardList(JXLite::Pane pane, std::string_view list, std::vector<RewardShow> shows, bool clickPop = true);

// Asleep: the game calls none of these.
std::vector<CommonItemsShow> RewardShowList2CommonItemsShowList(const std::vector<RewardShow> &rwdShowList);

}

// Pictures are answered by name; a quality without a row has none.
namespace SimTools {
std::string GetFloorQualityBgIcon(int quality);
std::string GetCircleQualityBgIcon(int quality);
std::string GetQualityKey(int quality);			   // of its name in the language tables
std::string_view GetQualityTextColor(int quality); // "8cff65"
}

namespace CommonTools {
std::string_view GetRarityIcon(int rarity);
SeniorRewardShowType GetFirstShowTypeById(int id);
}

}
