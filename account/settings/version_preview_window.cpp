#include "account/settings/version_preview_window.h"

#include "account/settings/settings_window.h"
#include "data/global_keys.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/tools/number_tools.h"
#include "services/analytics/change_reasons.h"
#include "ui/ui_manager.h"

namespace Main {

VersionPreviewPresenter::VersionPreviewPresenter()
	: NotesWindow("VersionPreviewWin", GameConfig::GlobalConfig::VersionUpdateRewards,
				  JXLite::TAEvents::NewResChangeReason::VersionPreviewReceive) {}

void VersionPreviewPresenter::OnCreated() {
	NotesWindow::OnCreated();
	SetText("text_des", Tr("settingname_10_Google") + Tr("settingname_10_Text"));
}

void VersionPreviewPresenter::OnClosed() {
	if (auto *settings = JXLite::VadoZavu::UIMgr().GetWindow<SettingsPresenter>())
		settings->RefreshVersionPreviewState();
}

bool VersionPreviewPresenter::CanReceive() const {
	return PlayerManager::Ins().CanReceiveVersionPreviewReward();
}

void VersionPreviewPresenter::NoteReceived() {
	PlayerManager::Ins().PlayerData.VersionPreviewRewardVersion = CommonTools::GetMajorMinor();
}

}
