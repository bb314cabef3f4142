#include "hub/campaign/main_level_patrol_window.h"

#include "data/event_ids.h"
#include "data/global_keys.h"
#include "data/records/progress/level_data.h"
#include "data/tables/battle_rows.h"
#include "hub/campaign/main_level_tool.h"
#include "player/data_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/rewards/reward_tools.h"
#include "services/analytics/change_reasons.h"
#include "shop/month_card/month_card_tool.h"
#include "shop/tickets/get_ticket_window.h"
#include "ui/common/advertisement_window.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main::GameConfig::GlobalConfig;

namespace Main {
namespace {

namespace Reason = TAEvents::NewResChangeReason;

bool CanPay(const ItemsStruct &cost) {
	return SimDataManager::Ins().GetResItemNum(cost.Id) >= cost.Num;
}

// A whistle while there is one.
ItemsStruct Cost() {
	const ItemsStruct whistle{GlobalInt(PatrolTicketConsumption), GlobalInt(PatrolTicketConsumption, 0, 1)};
	return CanPay(whistle) ? whistle : ItemsStruct{GameConfig::Ticket, GlobalInt(PatroCostAndReward)};
}

bool IsUnlimited() {
	return MonthCardTool::IsMonthCardValid(SystemDefine::MonthCardType::Diamond);
}

int TicketRoundsLeft() {
	return std::max(GlobalInt(PatroFreeTimes) - SimDataManager::Ins().LevelDB().PatrolTimes, 0);
}

// Adverts take no time here, so without an end these rounds would pay more than any battle.
int FreeRoundsLeft() {
	return std::max(GlobalInt(PatroFreeTimes) - SimDataManager::Ins().LevelDB().AFKAdTimes, 0);
}

bool IsUsedUp(const ItemsStruct &cost) {
	return cost.Id == GameConfig::Ticket && !IsUnlimited() && TicketRoundsLeft() == 0;
}

RewardMap Roll() {
	const XLevelCfg *level = MainLevelTool::GetPassedLevel();
	return level ? RewardTools::CalRandomItems(RewardTools::CalDropByBagIDNew(level->PatrolReward)) : RewardMap();
}

}

void MainLevelPatrolPresenter::OnCreated() {
	CloseOnceOpen({"btn_mask", "btn_close"});
	OnClickOnceOpen("btn_ad", [this] {
		if (FreeRoundsLeft() == 0)
			return SimTools::ShowStringTipHud("patrol_free_gone");
		ADTool::CheckOrShowAdConfirmDialog(Tr("AD_WATCH_Idle"), *this);
	});
	OnClickOnceOpen("btn_confirm", [this] { PatrolBtnClick(); });
}

void MainLevelPatrolPresenter::OnOpened(const Args &) {
	Listen(EventConfig::DailyChange, [this] { SetView(); });
	SetView();
}

void MainLevelPatrolPresenter::SetView() {
	const ItemsStruct cost = Cost();
	SetIcon("btn_confirm", RewardTools::IconOf(cost.Id));
	SetTitle("btn_confirm", PopUpTools::PriceMarkup(cost.Num, CanPay(cost)));
	SetPage("btn_confirm/colour", IsUsedUp(cost) ? "steel" : "amber");
	SetPage("btn_ad/colour", FreeRoundsLeft() == 0 ? "steel" : "jade");
	SetTitle("btn_ad", fmt::format("{} {}/{}", Tr("Common_Free"), FreeRoundsLeft(), GlobalInt(PatroFreeTimes)));
	SetPage("act/vip", IsUnlimited());
	SetText("text_times_count", fmt::format("{}/{}", TicketRoundsLeft(), GlobalInt(PatroFreeTimes)));
	RewardTools::SetRewardList(*this, "list_reward", RewardTools::CommonItemDict2RewardShowList(Roll()));
}

void MainLevelPatrolPresenter::PatrolBtnClick() {
	SimDataManager &items = SimDataManager::Ins();
	const ItemsStruct cost = Cost();
	if (!CanPay(cost)) {
		VadoZavu::UIMgr().ShowWindow<GetTicketPresenter>(Args(false));
		return Close();
	}
	if (IsUsedUp(cost))
		return SimTools::ShowStringTipHud("Tips_num_error_1");
	if (cost.Id == GameConfig::Ticket) {
		items.LevelDB().PatrolTimes = items.LevelDB().PatrolTimes + 1;
		items.TicketChanged(-cost.Num, Reason::MainLevelPatrolConsumeTicket);
	} else {
		items.ChangeResItemNum(cost.Id, -cost.Num, Reason::PatrolConsume);
	}
	StartPatrol();
}

void MainLevelPatrolPresenter::OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) {
	LevelData &campaign = SimDataManager::Ins().LevelDB();
	campaign.AFKAdTimes = campaign.AFKAdTimes + 1;
	StartPatrol();
}

void MainLevelPatrolPresenter::StartPatrol() {
	const RewardMap finds = Roll();
	RewardTools::ReceiveCommonItemDict(finds, Reason::PatrolReward);
	PlayerDB &profile = PlayerManager::Ins().PlayerData;
	profile.PatrolTimes = profile.PatrolTimes + 1;
	VadoZavu::EventMgr().SendMessage(EventConfig::OnPatrol);
	RewardPopPresenter::Show(RewardTools::CommonItemDict2RewardShowList(finds));
	SetView();
}

}
