#include "tasks/announcement/announcement_window.h"

#include "account/settings/settings_window.h"
#include "data/global_keys.h"
#include "player/profile/player_manager.h"
#include "player/tools/number_tools.h"
#include "services/analytics/change_reasons.h"
#include "ui/ui_manager.h"

namespace Main {

AnnouncementPresenter::AnnouncementPresenter()
	: NotesWindow("AnnouncementWin", GameConfig::GlobalConfig::VersionPreviewRewards,
				  JXLite::TAEvents::NewResChangeReason::AnnouncementReceive) {}

void AnnouncementPresenter::OnClosed() {
	if (auto *settings = JXLite::VadoZavu::UIMgr().GetWindow<SettingsPresenter>())
		settings->RefreshAnnouncementState();
}

// Asking also notes a new player's first version.
bool AnnouncementPresenter::CanReceive() const {
	return PlayerManager::Ins().CanReceiveAnnouncementReward();
}

// None on the version with which the player began.
bool AnnouncementPresenter::HasRewards() const {
	return *PlayerManager::Ins().PlayerData.NewPlayerVersion != CommonTools::GetMajorMinor();
}

void AnnouncementPresenter::NoteReceived() {
	PlayerManager::Ins().PlayerData.AnnouncementRewardVersion = CommonTools::GetMajorMinor();
	PlayerManager::Ins().RefreshSettingBtn();
}

}
