#pragma once

#include <optional>

#include "data/records/reward_show.h"
#include "player/settings/setting_manager.h"

namespace Main {

// One of the two places where a player may tell others of the game. A visit there earns a reward, once a day.
struct DailyShare {
	static const DailyShare Facebook, Discard;

	ShareState State() const { return (SettingManager::Ins().*state)(); }
	std::optional<RewardShow> Preview() const; // marked by the state; nothing where the tables name no reward

	void Share() const;
	void OnRewardClick() const; // explains the reward, grants it, or says that today's is taken

	ShareState (SettingManager::*state)() const;
	Property<std::vector<int>> SettingData::*date;
	Property<bool> SettingData::*isRewardTaken;
	std::string_view urlKey, reason;
	size_t bagPlace; // in the global row of the share rewards

private:
	std::vector<RewardShow> Roll(bool isGranted) const;
};

}
