#include "player/rewards/show_reward.h"

#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"
#include "player/rewards/reward_display.h"
#include "player/tools/number_tools.h"
#include "shop/showcase/show_senior_reward_tool.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/common/tip_hud_window.h"

#include <numeric>

using namespace JXLite;
using Main::SystemDefine::RewardType;
using Main::SystemDefine::ShowRewardType;

namespace Main::SimTools {
namespace {

constexpr int MillisecondsBetweenTips = 600;

const ItemsCfg *FindItem(int id) {
	return VadoZavu::TableMgr().GetTable<ItemsCfg>().Find(id);
}

bool IsRandomBox(const ItemsCfg *item) {
	return item && static_cast<GameConfig::ResourceType>(item->Type) == GameConfig::ResourceType::RandomDrop &&
		   !item->TypePar.empty();
}

// The counts in which each id came, in the order of the ids' first coming.
engine::OrderedMap<int, std::vector<int>> Draw(const RewardMap &rewards, std::string_view reason) {
	engine::OrderedMap<int, std::vector<int>> drawn;
	for (const auto &[id, count] : rewards) {
		const ItemsCfg *item = FindItem(id);
		if (!IsRandomBox(item)) {
			drawn[id].push_back(count);
			continue;
		}
		for (int box = 0; box < count; ++box)
			for (const RewardShow &content : RewardTools::GetRewardsByBagIDNew(item->TypePar[0], reason, 1, false))
				drawn[content.Id].push_back(content.Number);
	}
	return drawn;
}

// As a map, since a list would refuse heroes.
void GrantAsShown(const std::vector<RewardShow> &shown, std::string_view reason) {
	RewardTools::ReceiveCommonItemDict(RewardTools::RewardShowList2CommonItemDict(shown), reason);
}

// Nobody would see in a flight what a random box held, so that is shown as a list.
void GrantFlying(const ShowRewardStruct &show, std::string_view reason) {
	RewardMap boxes;
	size_t place = 0;
	for (const auto &[id, count] : show.RewardDic) {
		// Without a start there is no flight, but the reward is the player's all the same.
		const bool hasStart = place < show.PosList.size();
		const ItemShow flight{.isFly = show.IsFly && hasStart,
							  .uiPos = hasStart ? show.PosList[place] : engine::Vec2{0, 0},
							  .isUpSpring = show.IsUpSpring};
		if (IsRandomBox(FindItem(id))) {
			boxes[id] = count;
		} else if (RewardTools::GetRewardTypeById(id) == RewardType::Item) {
			SimDataManager::Ins().ChangeResItemNum(id, count, reason, flight);
		} else {
			RewardTools::ReceiveCommonItem(id, reason, count);
			ShowSeniorRewardTool::ShowSeniorRewardWarp(id, false); // which an item's change of count does by itself
		}
		++place;
	}
	if (!boxes.empty())
		ShowReward({.RewardDic = boxes, .IsAddRwd = true}, reason);
}

}

std::vector<RewardShow> ShowReward(const ShowRewardStruct &show, std::string_view reason, bool seniorAlawysShow) {
	if (show.Type == ShowRewardType::FlyAnim && show.IsAddRwd)
		GrantFlying(show, reason);
	if (show.Type != ShowRewardType::PopWin)
		return {};

	std::vector<RewardShow> shown = GetRandomizedReward(show.RewardDic, reason, show.IsMerge);
	RewardPopPresenter::Show(shown, show.Callback);
	ShowSeniorReward(shown, seniorAlawysShow);
	if (show.IsAddRwd)
		GrantAsShown(shown, reason);
	return shown;
}

// The player may leave the game with the list still open, so the grant doesn't wait for it.
engine::Task<> ShowRewardAsync(ShowRewardStruct show, std::string reason, bool allShow) {
	if (show.Type != ShowRewardType::PopWin) {
		ShowReward(show, reason, allShow);
		co_return;
	}
	const std::vector<RewardShow> shown = GetRandomizedReward(show.RewardDic, reason, show.IsMerge);
	const engine::Task<> closed = RewardPopPresenter::Show(shown, show.Callback);
	if (show.IsAddRwd)
		GrantAsShown(shown, reason);
	co_await closed;
	ShowSeniorReward(shown, allShow);
}

std::vector<RewardShow> GetRandomizedReward(const RewardMap &rewardDic, std::string_view reason, bool isMerge) {
	std::vector<RewardShow> shows;
	for (const auto &[id, counts] : Draw(rewardDic, reason)) {
		const ItemsCfg *item = FindItem(id);
		if (isMerge || (item && item->Overlay == 1)) {
			const int total = std::accumulate(counts.begin(), counts.end(), 0, SaturatingAdd);
			shows.push_back(RewardTools::GetRewardShowById(id, total));
			continue;
		}
		for (const int count : counts)
			shows.push_back(RewardTools::GetRewardShowById(id, count));
	}
	return shows;
}

void ShowSeniorReward(const std::vector<RewardShow> &resList, bool seniorAlawysShow) {
	for (const RewardShow &reward : resList) { // the flag brings back things, not heroes, that are otherwise seen once
		const bool isOnce = CommonTools::GetFirstShowTypeById(reward.Id) == SeniorRewardShowType::Once;
		ShowSeniorRewardTool::ShowSeniorRewardWarp(reward.Id,
												   seniorAlawysShow && isOnce && reward.Type != RewardType::Hero);
	}
}

engine::Task<> ShowRewardTips(std::vector<std::string> tipList) {
	for (const std::string &text : tipList) {
		ShowStringTipHud(Tip{.Content = text, .IsReward = true});
		co_await engine::Milliseconds(MillisecondsBetweenTips);
	}
}

}
