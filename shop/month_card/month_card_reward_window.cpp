#include "shop/month_card/month_card_reward_window.h"

#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/sound/sound_manager.h"
#include "player/time/time_tools.h"
#include "services/analytics/change_reasons.h"
#include "shop/month_card/month_card_tool.h"

using namespace JXLite;

namespace Main {

void MonthCardRewardPresenter::OnCreated() {
	OnClick("btn_receive", [this] { OnReceiveBtnClick(); });
}

void MonthCardRewardPresenter::OnOpened(const Args &args) {
	_days = args.Get<int>(0);
	SetText("title_content", Tr("VIP_day_reward_02", _days));
	RewardTools::SetRewardList(*this, "list_reward", MonthCardTool::GetDayRewards(_days));
}

// Never more than is still owed: a second tap, or a card delivered meanwhile, finds the days paid. Nor more than is
// shown: a day that has begun since the window opened stays owed.
void MonthCardRewardPresenter::OnReceiveBtnClick() {
	const int owed = MonthCardTool::CheckMonthCardCanReceive(), days = std::min(_days, owed);
	PlayerDB &profile = PlayerManager::Ins().PlayerData;
	Property<int64_t> &paidUntil = profile.LastDiamondMonthCardReceiveTime;
	paidUntil = days < owed ? *paidUntil + int64_t{days} * SecondsPerDay
							: std::min<int64_t>(profile.DiamondMonthCardDeadline, CommonTools::GetUtcTimeStamp());
	RewardTools::ReceiveCommonItemDict(MonthCardTool::GetDayRewards(days),
									   TAEvents::NewResChangeReason::MonthCardRewardDay);
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::RewardItem);
	Close();
}

}
