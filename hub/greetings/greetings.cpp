// Who greets the player in the hub.
#include "data/player_system_unlock.h"
#include "hub/greetings/func_push_manager.h"

#include "data/enum_names.h"
#include "data/records/hub/func_push_data.h"
#include "data/tables/task_rows.h"
#include "hub/greetings/func_unlock_window.h"
#include "player/profile/player_manager.h"
#include "player/time/time_manager.h"
#include "player/unlock/system_unlock_manager.h"
#include "shop/chests/treasure_chest_manager.h"
#include "shop/chests/treasure_chest_window.h"
#include "shop/first_offer/first_recharge_window.h"
#include "shop/month_card/month_card_reward_window.h"
#include "shop/month_card/month_card_tool.h"
#include "shop/month_card/month_card_window.h"
#include "shop/push_packs/gift_pack_push_manager.h"
#include "tasks/check_in/check_in_window.h"
#include "tasks/rules/task_manager.h"

using namespace JXLite;

namespace Main {
namespace {

// The seven evenings count from the first start, so whoever comes back late has missed them.
bool IsOver(SystemUnlockManager::Feature feature) {
	return feature == SystemUnlockManager::Feature::Task7Day &&
		   TimeManager::GetCurSeconds() >=
			   PlayerManager::Ins().GetRegistTimestamp() + TaskManager::Evenings * SecondsPerDay;
}

}

void FuncPushManager::RegisterFunc() {
	using Kind = GameConfig::EnterGamePopView;
	using enum EPushType;

	Register<TreasureChestDetailPresenter>(Kind::WinBox, Always)
		.SetCheckFunc([] { return TreasureChestManager::Ins().CheckFunc(); })
		.SetOnFinalized([] {
			TreasureChestManager &chests = TreasureChestManager::Ins();
			chests.OpenTreasureChest();
			chests.CheckDailyChange();
			chests.RefreshBoxViewShow();
		});

	Register<CheckInPresenter>(Kind::CheckIn, OncePerLifetime).SetCheckFunc(CheckInPresenter::CheckPop);

	Register<FirstRechargePresenter>(Kind::FirstRecharge, OnceDay, "FirstRecharge")
		.SetCheckFunc(FirstRechargePresenter::CheckPop);

	Register<MonthCardPresenter>(Kind::MonthCard, OnceEver, "MonthCard").SetCheckFunc([] {
		return SystemUnlockManager::Ins().CheckSystemUnlock(SystemUnlockManager::Feature::MonthCard);
	});
	Register<MonthCardRewardPresenter>(Kind::MonthCardReward, Always)
		.SetCheckFunc([] { return MonthCardTool::CheckMonthCardCanReceive() != 0; })
		.SetGetArgsFunc([] { return Args(MonthCardTool::CheckMonthCardCanReceive()); });
	Register<AdMonthCardPresenter>(Kind::AdMonthCard, OnceEver, "AdMonthCard").SetCheckFunc([] {
		return SystemUnlockManager::Ins().CheckSystemUnlock(SystemUnlockManager::Feature::AdMonthCard);
	});

	for (const int packId : GiftPackPushManager::Ins().GetNeedPushPacks())
		GiftPackPushManager::Ins().RegisterGreeting(packId);

	for (const auto &[system, row] : SystemUnlockManager::Ins().AllSystemUnlockCfgDict()) {
		if (row->IsPopView != 1)
			continue;
		const SystemUnlockManager::Feature feature = system;
		const std::string name(NameOf(feature));
		Register<FuncUnlockPresenter>(Kind::FuncUnlock, OnceEver, FuncPushData::UnlockPrefix + name)
			.SetCheckFunc([feature] {
				return SystemUnlockManager::Ins().CheckSystemUnlockCondition(feature) && !IsOver(feature);
			})
			.SetGetArgsFunc([name] { return Args(name); })
			.SetOnFinalized([feature] { SystemUnlockManager::Ins().OnSystemUnlock(feature); });
	}
}

}
