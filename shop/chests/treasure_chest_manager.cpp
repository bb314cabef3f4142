/*
 * Keeps the chests won today in a saved record, numbered by slot from 1. The record's
 * LastLoginTime says which day they belong to, and CheckDailyChange drops them all once that day
 * is no longer today. Reading does not check the day, so callers run CheckDailyChange first when
 * the date may have moved.
 */
#include "shop/chests/treasure_chest_manager.h"

#include "data/game_config.h"
#include "data/global_keys.h"
#include "data/records/local_data_manager.h"
#include "player/data_manager.h"
#include "player/time/time_manager.h"
#include "shop/chests/treasure_chest_window.h"
#include "ui/ui_manager.h"

using JXLite::VadoZavu;

namespace Main {
namespace {

TreasureChestData &Record() {
	return VadoZavu::DBMgr().Load<TreasureChestData>();
}

}

void TreasureChestManager::Init() {
	if (Record().LastLoginTime <= 0)
		Record().LastLoginTime = TimeManager::Today();
}

void TreasureChestManager::CheckDailyChange() {
	// Tested for equality, so a date that moved backwards empties the slots too.
	if (Record().LastLoginTime == TimeManager::Today())
		return;
	Record().Chests = OrderedMap<int, TreasureChest>();
	Record().LastLoginTime = TimeManager::Today();
}

int TreasureChestManager::GetMaxBoxNum() const {
	return GlobalInt(GameConfig::GlobalConfig::BattleWinGetRewardTimes);
}

const OrderedMap<int, TreasureChest> &TreasureChestManager::GetChests() const {
	return *Record().Chests;
}

bool TreasureChestManager::CheckTreasureChest() const {
	return std::any_of(GetChests().begin(), GetChests().end(),
					   [](const auto &slot) { return slot.second.State == TreasureChest::Closed; });
}

void TreasureChestManager::CreateTreasureChest(int rewardId) {
	CheckDailyChange(); // or today's chest would be cleared out with yesterday's
	// Slots are emptied all at once, so the count plus one is a free slot: after slots 1 and 2
	// comes 3.
	const int slot = static_cast<int>(GetChests().size()) + 1;
	Record().Chests.Edit([&](auto &chests) { chests[slot] = {.Star = rewardId}; });
}

void TreasureChestManager::OpenTreasureChest() {
	Record().Chests.Edit([](auto &chests) {
		for (auto &[slot, chest] : chests)
			chest.State = TreasureChest::Opened;
	});
}

void TreasureChestManager::RefreshBoxViewShow() {
	if (auto *window = VadoZavu::UIMgr().GetWindow<TreasureChestPresenter>())
		window->RefreshView();
}

}
