#include "data/records/hub/func_push_data.h"

#include "data/tables/task_rows.h"
#include "player/profile/player_manager.h"
#include "player/unlock/system_unlock_manager.h"

namespace Main {

// Older saves listed the systems whose unlocking had been announced; to be listed was enough.
bool FuncPushData::OnCompatible(const JXLite::Json &, int) {
	PushFlag.Edit([&](Flags &shown) {
		for (const auto &[system, value] : *FuncPush)
			shown[UnlockPrefix + system] = true;
	});
	PlayerDB::IdSet unlocked;
	for (const auto &[feature, row] : SystemUnlockManager::Ins().AllSystemUnlockCfgDict())
		if (SystemUnlockManager::Ins().CheckSystemUnlockCondition(feature))
			unlocked[row->ID] = true;
	PlayerManager::Ins().PlayerData.SystemUnlockFlag = unlocked;
	return true;
}

}
