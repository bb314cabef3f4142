#include "tasks/announcement/announcement_window.h"

#include "account/settings/settings_window.h"
#include "data/tables/shared_rows.h"
#include "engine/ui/scroller.h"
#include "player/data_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/tools/number_tools.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {

void AnnouncementPresenter::OnCreated() {
	for (const std::string_view button : {"btn_mask", "btn_close"})
		OnClickOnceOpen(button, [this] { Close(); });
	OnClick("btn_receive", [this] { OnReceiveBtnClick(); });
	Inside("com_text").Content().MakeScroller().onScroll.Add(*this, [this] { NoteReading(); });
}

void AnnouncementPresenter::OnOpened(const Args &) {
	_isRead = false;
	RefreshView();
	NoteReading(); // a text that fits without scrolling counts as read
}

void AnnouncementPresenter::OnClosed() {
	if (auto *settings = VadoZavu::UIMgr().GetWindow<SettingsPresenter>())
		settings->RefreshAnnouncementState();
}

AnnouncementPresenter::RewardState AnnouncementPresenter::State() const {
	if (!PlayerManager::Ins().CanReceiveAnnouncementReward())
		return RewardState::Nothing;
	return _isRead ? RewardState::Claimable : RewardState::Unread;
}

// None on the version with which the player began.
std::vector<RewardShow> AnnouncementPresenter::Rewards() const {
	const bool isTaken = State() == RewardState::Nothing; // asking also notes a new player's first version
	const auto row = DataManager::GlobalCfgs().find(GameConfig::GlobalConfig::VersionPreviewRewards);
	if (*PlayerManager::Ins().PlayerData.NewPlayerVersion == CommonTools::GetMajorMinor() ||
		row == DataManager::GlobalCfgs().end())
		return {};
	std::vector<RewardShow> rewards;
	for (size_t group = 0; group < row->second->Num.size(); ++group) {
		rewards.push_back(
			RewardTools::GetRewardShowById(GlobalInt(row->first, group, 0), GlobalInt(row->first, group, 1)));
		rewards.back().Selected = isTaken;
	}
	return rewards;
}

void AnnouncementPresenter::RefreshView() {
	const std::vector<RewardShow> rewards = Rewards();
	RewardTools::SetRewardList(*this, "list_reward", rewards, false); // an explanation would open beneath this window
	SetPage("ActMain/reward", !rewards.empty());
	SetPage("ActMain/reward_state", static_cast<int>(State()));
}

void AnnouncementPresenter::NoteReading() {
	if (_isRead || !Inside("com_text").Content().MakeScroller().IsAtEnd())
		return;
	_isRead = true;
	RefreshView();
}

void AnnouncementPresenter::OnReceiveBtnClick() {
	const std::vector<RewardShow> rewards = Rewards();
	if (State() != RewardState::Claimable || rewards.empty())
		return;
	PlayerManager::Ins().PlayerData.AnnouncementRewardVersion = CommonTools::GetMajorMinor();
	RewardTools::ReceiveCommonItemDict(RewardTools::RewardShowList2CommonItemDict(rewards),
									   TAEvents::NewResChangeReason::AnnouncementReceive);
	RewardPopPresenter::Show(rewards);
	PlayerManager::Ins().RefreshSettingBtn();
	Close(); // the reward list lies beneath this window, and beneath the loading screen that waits for it
}

}
