#include "tasks/idle/afk_tool.h"

#include <algorithm>

#include "data/game_config.h"
#include "data/global_keys.h"
#include "data/records/progress/level_data.h"
#include "data/tables/battle_rows.h"
#include "hub/campaign/main_level_tool.h"
#include "player/data_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/rewards/reward_display.h"
#include "player/rewards/show_reward.h"
#include "player/time/time_manager.h"
#include "services/analytics/change_reasons.h"

using namespace Main::GameConfig::GlobalConfig;

namespace Main::AFKTool {
namespace {

LevelData &Campaign() {
	return SimDataManager::Ins().LevelDB();
}

int IntervalsIn(int64_t seconds) {
	return Interval() > 0 ? static_cast<int>(seconds / Interval()) : 0;
}

RewardMap Roll(int times) {
	const XLevelCfg *level = MainLevelTool::GetPassedLevel();
	return level && times > 0 ? RewardTools::GetCommonItemDictByDropsNew({{level->WaveReward, times}}) : RewardMap();
}

// Each interval is rolled once, so that what was shown is what is paid.
const RewardMap &FindsSoFar() {
	LevelData &campaign = Campaign();
	const int full = IntervalsIn(std::min<int64_t>(AFKTool::Elapsed(), AFKTool::AccumulatedLimit()));
	if (const int rolled = campaign.AFKRewardTimes; full > rolled) {
		campaign.AFKRewards.Edit([=](RewardMap &finds) { RewardTools::MergeIntDic(finds, Roll(full - rolled)); });
		campaign.AFKRewardTimes = full;
	}
	return campaign.AFKRewards;
}

}

int Interval() {
	return GlobalInt(AFKRewardInterval);
}

int AccumulatedLimit() {
	return GlobalInt(AFKAccumulatedLimit);
}

int64_t Elapsed() {
	const int64_t now = TimeManager::GetCurSeconds();
	if (Campaign().AFKTimeStamp == 0 || Campaign().AFKTimeStamp > now)
		Campaign().UpdateAFKTiming(now);
	return now - Campaign().AFKTimeStamp;
}

// The city asks this when it first shows the button open: the finds begin to gather.
bool AFKReddot() {
	return Elapsed() >= GlobalInt(AFKReddotTime);
}

BaseReward GetCurBaseReward() {
	RewardMap roll = Roll(1);
	return {roll[GameConfig::Gold], roll[GameConfig::Exp]};
}

BaseReward GetRewardByHours(int hours) {
	const BaseReward base = GetCurBaseReward();
	const int rolls = IntervalsIn(int64_t{hours} * SecondsPerHour);
	return {rolls * base.gold, rolls * base.exp};
}

std::vector<RewardShow> GetAFkRewards(bool isAd) {
	std::vector<RewardShow> finds =
		RewardTools::CommonItemDict2RewardShowList(isAd ? Roll(IntervalsIn(GlobalInt(AFKADTime))) : FindsSoFar());
	std::ranges::sort(finds, {}, [](const RewardShow &find) { return std::pair(-find.Quality, find.Id); });
	return finds;
}

void CollectAFKRewards(bool isAd) {
	const RewardMap finds = RewardTools::RewardShowList2CommonItemDict(GetAFkRewards(isAd));
	LevelData &campaign = Campaign();
	if (isAd)
		campaign.AFKAdTimes = campaign.AFKAdTimes + 1;
	else
		campaign.UpdateAFKTiming(TimeManager::GetCurSeconds());
	ShowRewardStruct show;
	show.RewardDic = finds;
	show.IsAddRwd = true;
	SimTools::ShowReward(show, JXLite::TAEvents::NewResChangeReason::AFKReward, true);
}

}
