// Handing rewards to the player so that they see it: in the reward list, or as icons that fly to their counters.
//
//	SimTools::ShowReward({.RewardDic = rewards, .IsAddRwd = true}, reason);
#pragma once

#include "engine/async/task.h"
#include "engine/core/geometry.h"
#include "player/rewards/reward_tools.h"

#include <functional>
#include <string>
#include <vector>

namespace Main {

struct ShowRewardStruct {
	SystemDefine::ShowRewardType Type = SystemDefine::ShowRewardType::PopWin;
	RewardMap RewardDic; // random boxes still shut

	std::vector<engine::Vec2> PosList; // FlyAnim: where each entry starts, in the root
	bool IsFly = false;
	bool IsUpSpring = false;

	bool IsMerge = false;			// PopWin: equal ids share one cell
	bool IsAddRwd = false;			// they are granted, too
	std::function<void()> Callback; // PopWin: when the player taps to continue
};

namespace SimTools {

// Answers what the list shows, boxes opened; that is exactly what is granted. A flight answers nothing.
std::vector<RewardShow> ShowReward(const ShowRewardStruct &show, std::string_view reason,
								   bool seniorAlawysShow = false);
// Grants at once as well, but goes on, and begins the showcases, only when the list has closed.
engine::Task<> ShowRewardAsync(ShowRewardStruct show, std::string reason, bool allShow = false);

// Opens the random boxes without granting anything. Items that stack share a cell even without `isMerge`.
std::vector<RewardShow> GetRandomizedReward(const RewardMap &rewardDic, std::string_view reason, bool isMerge);
void ShowSeniorReward(const std::vector<RewardShow> &resList, bool seniorAlawysShow);

// Asleep: the game calls none of these.
engine::Task<> ShowRewardTips(std::vector<std::string> tipList); // a toast for each, one after the other

}
}
