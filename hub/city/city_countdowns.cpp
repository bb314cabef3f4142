#include "hub/city/city_countdowns.h"

#include "data/global_keys.h"
#include "data/player_system_unlock.h"
#include "player/data_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "player/unlock/system_unlock_manager.h"
#include "shop/piggy_bank/piggy_bank_manager.h"
#include "shop/push_packs/gift_pack_push_manager.h"
#include "tasks/activities/operation_activity_manager.h"

namespace Main::CityCountdowns {

// Like the windows of the activities, without the second that has begun.
std::optional<int64_t> CountdownOfGroup(int groupId) {
	const OperationActivityManager &activities = OperationActivityManager::Ins();
	const ActivityShow *group = activities.GetActivityWithGroupId(groupId);
	return group && group->IsShowCount ? std::optional(activities.GetRemainTimeWithGroupId(groupId) - 1) : std::nullopt;
}

int64_t GetSevenResidueTime() {
	constexpr int64_t wholeEvent = 7 * SecondsPerDay;
	const bool hasBegun = SystemUnlockManager::Ins().CheckSystemUnlock(SystemDefine::PlayerSystemUnlock::Task7Day);
	return wholeEvent - (hasBegun ? PlayerManager::Ins().GetSevenTime().count() : 0);
}

int64_t GetPotatoGiftRemainTime() {
	constexpr size_t dateLength = 6;
	const PlayerDB &profile = PlayerManager::Ins().PlayerData;
	if (profile.PotatoGiftPopTime->size() < dateLength || profile.IsPotatoGiftBuy == 1)
		return -1;
	const std::chrono::hours lifetime(GlobalInt(GameConfig::GlobalConfig::PotatoGift));
	return (CommonTools::TimeList2Date(profile.PotatoGiftPopTime) + lifetime - TimeManager::GetCurDateTime()).count();
}

int64_t GetPiggyResidueTime() {
	return PiggyBankManager::Ins().CheckCurActivityState().remainSeconds;
}

int64_t GetGiftPackPushRemainTime(int packId) {
	return GiftPackPushManager::Ins().GetRemainTime(packId).value_or(0);
}

}
