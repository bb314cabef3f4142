/*
 * Decides which avatars and frames the player has and which are shown. UpdateAvatorUnlockState
 * tests each locked icon with IsEarned and passes the earned ones to UnlockAvatar, which saves
 * them. Nothing here locks an icon again, so one earned with an item stays after the item is
 * spent.
 */
#include "player/profile/player_manager.h"

#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "hub/city/city_presenter.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main::PlayerInfoDefine;

namespace Main {
namespace {

const Table<PlayerIconCfg> &Icons() {
	return VadoZavu::TableMgr().GetTable<PlayerIconCfg>();
}

AvatarUnlockType LockOf(const PlayerIconCfg &icon) {
	return static_cast<AvatarUnlockType>(icon.LockWay);
}

bool IsEarned(const PlayerIconCfg &icon) {
	switch (LockOf(icon)) {
		case AvatarUnlockType::Default: return true;
		case AvatarUnlockType::HeroGet:
			return std::ranges::any_of(HeroSystemManager::Ins().GetAllUnlockedHeros(),
									   [&](const HeroData *hero) { return hero->Cid == icon.WayParameter; });
		// The level itself must be passed: a parameter of 5 is earned once CurrentLevel is 6.
		case AvatarUnlockType::StagePass: return icon.WayParameter < VadoZavu::DBMgr().Load<LevelData>().CurrentLevel;
		case AvatarUnlockType::ItemGet:
			return std::ranges::count(SimDataManager::Ins().GetAllItems(), icon.WayParameter, &ItemsStruct::Id) > 0;
	}
	// A lock way outside the known ones is never earned.
	return false;
}

}

const PlayerIconCfg *PlayerManager::GetDefaultAvatar(PlayerIconType type) const {
	for (const PlayerIconCfg &icon : Icons())
		if (icon.Type == static_cast<int>(type) && LockOf(icon) == AvatarUnlockType::Default)
			return &icon;
	return nullptr;
}

const PlayerIconCfg *PlayerManager::GetPlayerAvatar() {
	return ChosenIcon(PlayerData.AvatarID, PlayerIconType::Avatar, "未找到头像，请检查PlayerIcon表，头像ID");
}

const PlayerIconCfg *PlayerManager::GetPlayerAvatarFrame() {
	return ChosenIcon(PlayerData.AvatarFrameID, PlayerIconType::Frame, "未找到头像框，请检查PlayerIcon表，头像ID");
}

const PlayerIconCfg *PlayerManager::ChosenIcon(Property<int> &choice, PlayerIconType type, const char *complaint) {
	// 0 means that nothing was chosen yet. The default is then saved as the choice below, and
	// later calls find it by its ID. The answer is null if the table has no default of this type.
	const PlayerIconCfg *icon = choice == 0 ? GetDefaultAvatar(type) : Icons().Find(choice);
	if (!icon) { // the choice stays, for the day that its row is back
		JXLiteLog::LogWarning(complaint, *choice);
		return GetDefaultAvatar(type);
	}
	if (choice == 0)
		choice = icon->ID;
	return icon ? icon : GetDefaultAvatar(type);
}

void PlayerManager::UnlockAvatar(int id) {
	const PlayerIconCfg *icon = Icons().Find(id);
	// Without this check, a second unlock would bring back the new mark that RemoveNewUnlockAvatar
	// had taken away.
	if (!icon || IsUnlockAvatar(id))
		return;
	const auto add = [id](PlayerDB::IdSet &ids) { ids[id] = true; };
	PlayerData.UnlockAvatarList.Edit(add);
	// Default icons are there from the start, so they aren't marked as new.
	if (LockOf(*icon) != AvatarUnlockType::Default)
		PlayerData.NewUnlockAvatarList.Edit(add);
}

void PlayerManager::RemoveNewUnlockAvatar(int id) {
	PlayerData.NewUnlockAvatarList.Edit([id](PlayerDB::IdSet &ids) { ids.erase(id); });
}

void PlayerManager::UpdateAvatorUnlockState() {
	for (const PlayerIconCfg &icon : Icons())
		if (!IsUnlockAvatar(icon.ID) && IsEarned(icon))
			UnlockAvatar(icon.ID);
	// The city window is refreshed even if nothing was unlocked, and skipped if there is none.
	if (auto *city = JXLite::VadoZavu::UIMgr().GetWindow<CityPresenter>())
		city->SetPlayerInfo();
}

}
