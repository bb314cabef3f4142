#include "account/settings/daily_share.h"

#include "player/data_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/time/time_tools.h"
#include "player/tools/desktop_tools.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/common/tip_hud_window.h"

namespace Main {

namespace Key = GameConfig::GlobalConfig;
namespace Reason = JXLite::TAEvents::NewResChangeReason;

const DailyShare DailyShare::Facebook{.state = &SettingManager::GetShareFacebookState,
									  .date = &SettingData::FirstShareFacebookData,
									  .isRewardTaken = &SettingData::IsGetShareFacebookReward,
									  .urlKey = Key::FacebookUrl,
									  .reason = Reason::ShareFacebookReward,
									  .bagPlace = 0};
const DailyShare DailyShare::Discard{.state = &SettingManager::GetShareDiscardState,
									 .date = &SettingData::FirstShareDiscardData,
									 .isRewardTaken = &SettingData::IsGetShareDiscardReward,
									 .urlKey = Key::DiscordUrl,
									 .reason = Reason::ShareDiscardReward,
									 .bagPlace = 1};

std::vector<RewardShow> DailyShare::Roll(bool isGranted) const {
	if (!DataManager::GlobalCfgs().contains(Key::ShareReward))
		return {};
	return RewardTools::GetRewardsByBagIDNew(GlobalInt(Key::ShareReward, 0, bagPlace), reason, 1, isGranted);
}

std::optional<RewardShow> DailyShare::Preview() const {
	const std::vector<RewardShow> rewards = Roll(false);
	if (rewards.empty())
		return std::nullopt;
	RewardShow reward = rewards.front();
	reward.Selected = State() == ShareState::RewardTaken;
	reward.RedDot = State() == ShareState::RewardWaits;
	return reward;
}

void DailyShare::Share() const {
	SettingData *settings = SettingManager::Ins().GetSettingData();
	const std::string url = GlobalText(urlKey);
	if (!settings || url.empty())
		return;
	settings->*date = CommonTools::Date2TimeList(TimeManager::GetCurDateTime());
	CommonTools::OpenURL(url);
	CommonTools::CopyToClipboard(url);
	PlayerManager::Ins().RefreshSettingBtn();
}

void DailyShare::OnRewardClick() const {
	const std::optional<RewardShow> preview = Preview();
	if (!preview)
		return;
	if (State() == ShareState::NotShared)
		return PopUpTools::ShowPopUp(preview->Id, 1);
	if (State() == ShareState::RewardTaken)
		return SimTools::ShowStringTipHud("Common_Get_Rewards");
	SettingManager::Ins().GetSettingData()->*isRewardTaken = true;
	RewardPopPresenter::Show(Roll(true));
	PlayerManager::Ins().RefreshSettingBtn();
}

}
