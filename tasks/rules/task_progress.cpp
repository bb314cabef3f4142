// What each event of the game is worth to each kind of task.
#include "data/task_type.h"
#include "tasks/rules/task_manager.h"

#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/game_config.h"
#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/va_dozavu.h"
#include "heroes/display/hero_tool.h"
#include "player/profile/player_manager.h"
#include "player/time/time_manager.h"
#include "player/tools/number_tools.h"

using namespace JXLite;

namespace Main {
namespace {

// An open task, as a rule sees it: the two numbers of its row, and how far it has come.
struct Goal {
	int first, second, progress;

	// Stops at the limit of int instead of wrapping to a negative progress.
	int Plus(int gain) const { return SaturatingAdd(progress, gain); }
};

// Adds up all entries of the item, since a change may list it more than once; amounts of zero or
// less are ignored.
int AmountOf(int item, const Struct::OnTaskItemsChanged &change) {
	int amount = 0;
	for (const ItemsStruct &entry : change.resList)
		if (entry.Id == item && entry.Num > 0)
			amount = SaturatingAdd(amount, entry.Num);
	return amount;
}

// A quality of 0 takes every fruit, also one that is not in the table. Above 0, an unknown fruit
// counts for nothing. For 2 fruits of quality 3 and 1 of quality 5, a wanted quality of 4 gives 1,
// and 0 gives 3.
int FruitsFrom(int quality, const Struct::OnFruitCompose &made) {
	int fruits = 0;
	for (const auto &[id, count] : made.Result) {
		const auto *fruit = VadoZavu::TableMgr().GetTable<DivineTreeFruitCfg>().Find(id);
		if (quality == 0 || (fruit && fruit->Quality >= quality))
			fruits = SaturatingAdd(fruits, count);
	}
	return fruits;
}

}

// `count` answers a task's new progress; less than it has changes nothing. Without a message it takes the goal alone.
template <class Message, class Count> void TaskManager::Hear(int event, TaskType kind, Count count) {
	// The listener outlives this call, so it holds `kind` and `count` by value. The rule inside
	// may refer to them, as it is used up before UpdateTaskProgress returns. A true or false from
	// `count` becomes 1 or 0.
	VadoZavu::EventMgr().AddListener(event, _listening, [=, this](const Message *message) {
		UpdateTaskProgress(kind, [&](const TaskCfg &task, int progress) -> int {
			const Goal goal{TaskTool::Parameter(task, 0), TaskTool::Parameter(task, 1), progress};
			if constexpr (std::is_same_v<Message, IEvent>)
				return count(goal);
			else
				return message ? count(goal, *message) : progress;
		});
	});
}

// To be called once, as a second round of listeners would count each event twice. Some rules add
// to the progress with Plus; others answer it outright, as a level, a total, or 1 or 0 for met or
// not. Such an answer can be lower than before without harm.
void TaskManager::InitEvents() {
	using enum TaskType;
	namespace Event = EventConfig;

	for (const auto &[event, kind] : {std::pair{Event::OnPowerUpgrade, PowerUpgrade},
									  {Event::OnTaskChallenge, Challenge},
									  {Event::OnBuyShopGoods, BuyShopGoods},
									  {Event::OnLogin, Login},
									  {Event::OnWatchAdvertisement, WatchAdvertisement},
									  {Event::OnDailyChallenge, DailyChallenge},
									  {Event::OnPatrol, Patrol},
									  {Event::OnHeroCombine, HeroCombine}})
		Hear<IEvent>(event, kind, [](Goal goal) { return goal.Plus(1); });

	// Battles
	Hear<Struct::OnTaskLevelFinish>(Event::OnTaskLevelFinish, Level,
									[](Goal goal, auto &end) { return end.IsWin == 1 && end.LevelID >= goal.first; });
	// A lost battle counts only on the level itself; a win there or further on needs no layer.
	Hear<Struct::OnTaskLevelFinish>(Event::OnTaskLevelFinish, LevelLayer, [](Goal goal, auto &end) {
		return (end.IsWin == 1 && end.LevelID >= goal.first) || (end.LevelID == goal.first && end.Layer > goal.second);
	});
	Hear<Struct::OnKillMonster>(Event::OnKillMonster, KillMonster,
								[](Goal goal, auto &kills) { return goal.Plus(kills.Num); });
	Hear<Struct::OnPastWarsWin>(Event::OnPastWarsWin, PastWars, [](Goal goal, auto &won) {
		return won.Chpater == goal.first && won.Level == goal.second;
	});

	// Heroes
	Hear<Struct::OnHeroUpgrade>(Event::OnPartUpgrade, HeroUpgrade, [](Goal goal, auto &hero) {
		return goal.first == 0 || goal.first == hero.CampType ? hero.Lv : 0;
	});
	Hear<Struct::OnHeroUpgrade>(Event::OnPartUpgrade, HeroUpgradeTimes, [](Goal goal, auto &hero) {
		return goal.Plus(goal.second == 0 || goal.second == hero.CampType ? hero.Times : 0);
	});
	// Reads nothing from the event and asks for the current total anew.
	Hear<IEvent>(Event::OnPartUpgrade, CumulativeHeroLevel,
				 [](Goal goal) { return HeroTool::GetCumulativeHeroLevel(goal.first); });
	Hear<Struct::OnFruitCompose>(Event::OnFruitCompose, FruitCompose,
								 [](Goal goal, auto &made) { return goal.Plus(FruitsFrom(goal.second, made)); });

	// Getting and spending
	Hear<Struct::OnTaskItemsChanged>(Event::OnTaskGetItem, GetItems,
									 [](Goal goal, auto &gain) { return goal.Plus(AmountOf(goal.first, gain)); });
	// One event carries the spending of each item, so every kind picks its own. The id is copied
	// into the rule, which outlives the loop.
	for (const auto &[item, kind] : {std::pair{GameConfig::Gold, GoldCost},
									 {GameConfig::Diamond, DiamondCost},
									 {GameConfig::Ticket, ConsumeTicket}})
		Hear<Struct::OnTaskItemsChanged>(Event::OnResCost, kind,
										 [id = item](Goal goal, auto &cost) { return goal.Plus(AmountOf(id, cost)); });
	Hear<Struct::OnOpenTreasureBox>(Event::OnOpenTreasureBox, OpenTreasureBox, [](Goal goal, auto &opened) {
		return goal.Plus(TaskTool::CountsBox(goal.second, opened.BoxType) ? opened.OpenTimes : 0);
	});
	Hear<Struct::OnRecharge>(Event::OnRecharge, Recharge, [](Goal goal, auto &paid) { return goal.Plus(paid.Amount); });
	// Answers the full number of days, so a second payment on a day that already counts adds
	// nothing.
	Hear<Struct::OnRecharge>(Event::OnRecharge, CumulativeRechargeDays, [](Goal goal, auto &paid) {
		return TaskTool::GetCumulativeRechargeDays(goal.first, paid.Amount);
	});
}

// Says whether a list still takes progress. The duration is widened to 64 bits before it is turned
// into seconds, which keeps the product from overflowing.
bool TaskManager::IsWalked(SubTaskType type) const {
	if (type == SubTaskType::Carnival)
		return PlayerManager::Ins().GetActivityStartTime(ECommonActivityType::Carnival) +
				   int64_t{GameConfig::ActivitySwitch::CarnivalTaskDuration} * SecondsPerDay >
			   TimeManager::GetCurSeconds();
	// The seven-day lists stop only at -1; at 0 they still count. Lists of other types are never
	// stopped here.
	return _milliseconds >= 0 || (type != SubTaskType::SevenDayTask && type != SubTaskType::SevenDayWelfare);
}

// Over copies: a task that is completed on the way starts a walk of its own.
void TaskManager::UpdateTaskProgress(TaskType kind, const Rule &rule) {
	for (const SubTaskType type : CountedLists) {
		if (ListOf(type)->empty() || !IsWalked(type))
			continue;
		// The progress in the copy may be outdated by the time its turn comes, so
		// RefreshTaskProgress looks the stored task up again and decides by that.
		for (const auto &[id, task] : Tasks(ListOf(type)))
			if (const TaskCfg *row = TaskTool::FindTask(id);
				row && TaskTool::KindOf(*row) == kind && task.IsCompleted != 1)
				RefreshTaskProgress(type, *row, rule(*row, task.Progress));
	}
}

void TaskManager::RefreshTaskProgress(SubTaskType type, const TaskCfg &row, int progress) {
	const NewTaskStruct *stored = Find(type, row.ID);
	const int max = TaskTool::GetTaskMaxProgress(row);
	// Progress that is no higher is dropped unless it reaches the goal. That exception completes a
	// task whose goal came down: with 7 stored and a goal of now 5, the same 7 passes and is
	// stored as 5, completed.
	if (!stored || stored->IsCompleted == 1 || (progress <= stored->Progress && progress < max))
		return;
	NewTaskStruct task = *stored;
	task.Progress = std::min(progress, max);
	task.IsCompleted = progress >= max;
	// Must be stored before the period is told: the nested walk reads the list, and the completed
	// flag is what makes it pass over this task. So the recursion ends even when "finish all
	// others" completes itself.
	Store(type, task);
	VadoZavu::EventMgr().SendMessage(EventConfig::OnTaskRedPointEvent);
	if (task.IsCompleted && IsPeriodic(type))
		OnPeriodTaskFinish(type);
}

// The first parameter of such a task names the period it asks for. A match adds 1; any other
// period adds 0 and leaves it as it is.
void TaskManager::OnPeriodTaskFinish(SubTaskType period) {
	UpdateTaskProgress(TaskType::AllPeriodTask, [period](const TaskCfg &task, int progress) {
		return progress + (TaskTool::Parameter(task, 0) == static_cast<int>(period));
	});
}

}
