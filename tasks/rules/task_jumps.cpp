// Where the button of an open task leads.
#include "data/player_system_unlock.h"
#include "data/task_type.h"
#include "tasks/rules/task_tool.h"

#include "data/game_config.h"
#include "heroes/bag/backpack_window.h"
#include "heroes/roster/hero_v2_presenter.h"
#include "heroes/technology/technology_window.h"
#include "hub/campaign/main_level_window.h"
#include "hub/city/city_presenter.h"
#include "modes/challenge/challenge_tag_window.h"
#include "player/unlock/system_unlock_manager.h"
#include "shop/store/shop_window.h"
#include "tasks/daily/periodic_task_window.h"
#include "tasks/rules/task_manager.h"
#include "tasks/seven_evenings/seven_day_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using Main::SystemDefine::EShopModule;

namespace Main::TaskTool {
namespace {

using Feature = SystemDefine::PlayerSystemUnlock;

void LevelDetailSkip() {
	VadoZavu::UIMgr().ShowWindow<MainLevelPresenter>();
	VadoZavu::UIMgr().ShowWindow<CityPresenter>();
}

void ChallengeSkip(SystemDefine::ChallengeView view) {
	VadoZavu::UIMgr().ShowWindow<ChallengeTagPresenter>(Args(view));
}

// Goes through the city's own click handler, so it does nothing when the city has no window. The
// unlock is checked first, and a locked feature ends the jump.
void PatrolSkip() {
	if (!SystemUnlockManager::Ins().CheckOrTellWhyNot(Feature::AFK))
		return;
	if (auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>())
		city->OnAFKClick();
}

// Called by Skip once the kind is known to be unlocked. A value outside the enum matches no case
// and does nothing.
void SkipOther(TaskType kind) {
	using enum TaskType;
	// clang-format off
	switch (kind) { // no default: the compiler names a kind that is forgotten here
		case Level: case LevelLayer: case Challenge: case KillMonster: case ConsumeTicket:
			return LevelDetailSkip();
		case HeroUpgrade: case HeroUpgradeTimes: case CumulativeHeroLevel: case HeroCompose:
			VadoZavu::UIMgr().ShowWindow<HeroV2Presenter>();
			return;
		case PowerUpgrade:
			VadoZavu::UIMgr().ShowWindow<TechnologyPresenter>();
			return;
		case BuyShopGoods: case GoldCost: case WatchAdvertisement:
			return ShopPresenter::OpenAt(EShopModule::DailyShop);
		case OpenTreasureBox:
			return ShopPresenter::OpenAt(EShopModule::Box);
		case DiamondCost:
			return ShopPresenter::OpenAt(EShopModule::ChapterGift);
		case Recharge: case CumulativeRechargeDays:
			// The shop has an unlock of its own, which is checked here on top of the one for the
			// task's kind.
			if (SystemUnlockManager::Ins().CheckSystemUnlock(Feature::Shop))
				ShopPresenter::OpenAt(EShopModule::Diamond);
			return;
		case DailyChallenge:
			return ChallengeSkip(SystemDefine::ChallengeView::FightDay);
		case PastWars:
			return ChallengeSkip(SystemDefine::ChallengeView::PastWars);
		case Patrol:
			return PatrolSkip();
		// These kinds have no screen to lead to; Skip still hides the task window after them.
		case GetItems: case Login: case AllPeriodTask: case ActivateTree: case FruitAttach: case FruitCompose: case HeroCombine:
			return;
	}
	// clang-format on
}

}

// A main task leads nowhere: the hub has no hand that could point at a button.
void Skip(int taskId, SubTaskType type) {
	// A task that has left the table, or whose kind is still locked, ends here, and the task
	// window stays open.
	const TaskCfg *task = FindTask(taskId);
	if (!task || !GetTaskIsUnlock(KindOf(*task), true))
		return;
	if (type != SubTaskType::MainTask)
		SkipOther(KindOf(*task));
	// The target is shown first and the window of the tasks is hidden after it. Daily and weekly
	// tasks share one window; any other type hides the seven-day one.
	if (TaskManager::IsPeriodic(type))
		VadoZavu::UIMgr().HideWindow<PeriodicTaskPresenter>();
	else
		VadoZavu::UIMgr().HideWindow<SevenDayTaskPresenter>();
}

// Any other item leads to the backpack, without a look at whether the id is known.
void ItemCostSkip(int itemId) {
	if (itemId != GameConfig::RichDice) // no board to throw it on
		VadoZavu::UIMgr().ShowWindow<BackpackPresenter>();
}

}
