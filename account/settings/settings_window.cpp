#include "account/settings/settings_window.h"

#include <algorithm>

#include "account/settings/daily_share.h"
#include "account/settings/language_window.h"
#include "account/settings/version_preview_window.h"
#include "account/support/feedback_window.h"
#include "account/support/gift_code_window.h"
#include "framework/jxlite_log.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "services/analytics/ta_sdk.h"
#include "services/platform/jxg_sdk.h"
#include "services/server/hot_fix_manager.h"
#include "tasks/announcement/announcement_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

struct ShareRow {
	const DailyShare &share;
	std::string_view button, cell;
};
const ShareRow ShareRows[] = {{DailyShare::Facebook, "facebook_btn", "face_reward"},
							  {DailyShare::Discard, "discard_btn", "dis_reward"}};

// After these the saves on this machine belong to nobody who is logged in.
constexpr std::string_view AccountChanges[] = {"EVENT_SWITCH_APPLE", "EVENT_SWITCH_EMAIL", "EVENT_SWITCH_GOOGLE",
											   "EVENT_SWITCH_FACEBOOK", "EVENT_DELETE_ACCOUNT"};

void OnAccountEvent(SDKStatusCode status, const std::string &event, const std::optional<SDKError> &error) {
	if (status == SDKStatusCode::Failure)
		return JXLiteLog::Log("WSDK初始化失败", error ? error->Error : "");
	JXLiteLog::Log("接收event: ", event);
	TASDK::Track(TAEvents::AccountOperation, TAParams::AccountOperation{event}, true);
	if (std::ranges::count(AccountChanges, event) > 0)
		PlayerManager::Ins().ChangeAccount();
}

}

void SettingsPresenter::OnCreated() {
	for (const std::string_view button : {"btn_code", "btn_announcement", "btn_envelope"})
		SetVisible(button, !HotFixManager::Ins().IsNeedSnrw());
	SetText("text_uid", VadoZavu::UID().empty() ? "" : "UID:" + VadoZavu::UID());
	CloseOnceOpen({"ActMain/btn_close", "n10"});
	BindSwitches();
	BindEntries();
	BindShares();
}

void SettingsPresenter::BindSwitches() {
	OnClickOnceOpen("btn_audio", [this] {
		SettingManager::Ins().SetEftActive(!SettingManager::Ins().GetEftActive());
		RefreshSwitches();
	});
	OnClickOnceOpen("btn_music", [this] {
		SettingManager::Ins().SetBgmActive(!SettingManager::Ins().GetBgmActive());
		RefreshSwitches();
	});
}

void SettingsPresenter::BindEntries() {
	OnClickOnceOpen("btn_lang", [] { VadoZavu::UIMgr().ShowWindow<SetLanguagePresenter>(); });
	OnClickOnceOpen("btn_announcement", [] { VadoZavu::UIMgr().ShowWindow<AnnouncementPresenter>(); });
	OnClickOnceOpen("btn_code", [] { VadoZavu::UIMgr().ShowWindow<GiftCodePresenter>(); });
	OnClickOnceOpen("btn_envelope", [] { VadoZavu::UIMgr().ShowWindow<FeedbackPresenter>(); });
	OnClickOnceOpen("btn_version_preview", [] { VadoZavu::UIMgr().ShowWindow<VersionPreviewPresenter>(); });
	OnClick("btn_account", [] { JXGSDK::ShowAccountCenter(OnAccountEvent); });
}

void SettingsPresenter::BindShares() {
	OnClick("btn_share", [this] {
		RefreshShareView();
		SetVisible("ShareFriend", true);
		Transition("ShareFriend/open").Play();
	});
	OnClick("ShareFriend/btn_close", [this] { SetVisible("ShareFriend", false); });
	for (const ShareRow &row : ShareRows) {
		OnClick(row.button, [this, &row] {
			row.share.Share();
			RefreshShareView();
		});
	}
}

void SettingsPresenter::OnOpened(const Args &) {
	RefreshSwitches();
	SetText("text_version", fmt::format("{}{}-{}", Tr("setting_version_info"), VadoZavu::Settings().AppVer,
										HotFixManager::HotFixVersion()));
	RefreshShareView();
	RefreshFeedbackState();
	RefreshAnnouncementState();
	RefreshVersionPreviewState();
	RefreshCodeState();
}

void SettingsPresenter::RefreshSwitches() {
	SetPage("btn_audio/select", SettingManager::Ins().GetEftActive() ? "on" : "off");
	SetPage("btn_music/select", SettingManager::Ins().GetBgmActive() ? "on" : "off");
}

void SettingsPresenter::RefreshAnnouncementState() {
	SetPage("btn_announcement/status", SettingManager::Ins().GetAnnouncmentBtnReddotState());
}

void SettingsPresenter::RefreshCodeState() {
	SetPage("btn_code/status", SettingManager::Ins().GetCodeBtnReddotState());
}

void SettingsPresenter::RefreshFeedbackState() {
	SetPage("btn_envelope/status", FeedbackPresenter::IsRewardOffered());
}

void SettingsPresenter::RefreshVersionPreviewState() {
	SetPage("btn_version_preview/status", SettingManager::Ins().GetVersionPreviewBtnReddotState());
}

void SettingsPresenter::RefreshShareView() {
	bool isAnyLeft = false;
	for (const ShareRow &row : ShareRows) {
		isAnyLeft |= row.share.State() != ShareState::RewardTaken;
		Inside(row.button).SetPage("reddot", row.share.State() == ShareState::NotShared);
		if (const std::optional<RewardShow> reward = row.share.Preview())
			RewardTools::SetRewardLabel(Inside(row.cell), *reward, false);
		OnClick(row.cell, [this, &row] {
			row.share.OnRewardClick();
			RefreshShareView();
		});
	}
	SetPage("btn_share/status", isAnyLeft);
}

}
