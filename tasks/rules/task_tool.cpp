/*
 * Answers questions about tasks by scanning the tables and asking the managers for the player's
 * state. Most answers start from a task's row, whose kind and numbered parameters decide its goal,
 * its gate and its title. GetTaskItemByData brings these together with a task's record into one
 * item for a screen, and SortForShow then orders such items. The day's list leaves out tasks that
 * can't be done today, and the goal of the task for finishing all others is counted from that same
 * list, so the two agree.
 */
#include "tasks/rules/task_tool.h"

#include "data/game_config.h"
#include "data/global_keys.h"
#include "data/player_system_unlock.h"
#include "data/records/progress/intraday_data.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "data/task_type.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/data_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/unlock/system_unlock_manager.h"
#include "tasks/rules/task_manager.h"

#include <algorithm>
#include <limits>

using namespace JXLite;

namespace Main::TaskTool {
namespace {

using Feature = SystemDefine::PlayerSystemUnlock;

// A kind that isn't named here has no gate and counts as unlocked, so a new kind that belongs to a
// feature must be added by hand; the default keeps the compiler silent.
std::optional<Feature> GateOf(TaskType kind) {
	using enum TaskType;
	switch (kind) {
		case PowerUpgrade: return Feature::Power;
		case BuyShopGoods:
		case OpenTreasureBox:
		case GoldCost:
		case DiamondCost: return Feature::Shop;
		case DailyChallenge: return Feature::FightDay;
		case PastWars: return Feature::FightPastChallenge;
		case ActivateTree:
		case FruitAttach:
		case FruitCompose: return Feature::DivineTree;
		default: return std::nullopt;
	}
}

// Late in the game a level may cost more than a day brings, and at the top there is none.
bool IsOutOfReachToday(const TaskCfg &task) {
	return KindOf(task) == TaskType::HeroUpgradeTimes && PlayerManager::Ins().IntradayData.NoHeroCouldRise;
}

// "Finish all others" doesn't ask for what the player can't reach yet.
int OtherOpenTasks(SubTaskType period) {
	// The pointer isn't tested, as GetTaskIDsByType leaves out ids without a task row.
	const auto isOpen = [](int id) { return GetTaskIsUnlock(KindOf(*FindTask(id))); };
	// One is taken off for the finishing task itself, which has no gate and is counted with the
	// rest: six listed, one of them locked, give 5 - 1 = 4.
	return static_cast<int>(std::ranges::count_if(GetTaskIDsByType(period), isOpen)) - 1;
}

// A card that never expires has a prize of its own for finishing all tasks.
std::vector<RewardShow> PeriodicReward(const TaskDailyWeeklyCfg &row) {
	const TaskCfg *task = FindTask(row.TaskID);
	// The largest 64-bit number as a deadline marks the card without an end. Its prize replaces
	// the item in the row.
	if (task && KindOf(*task) == TaskType::AllPeriodTask &&
		PlayerManager::Ins().PlayerData.DiamondMonthCardDeadline == std::numeric_limits<int64_t>::max())
		return {RewardTools::GetRewardShowById(GlobalInt(GameConfig::GlobalConfig::AllDailyTaskReward), 1)};
	if (row.TaskItem.size() < 2)
		return {};
	return {RewardTools::GetRewardShowById(row.TaskItem[0], row.TaskItem[1])};
}

}

// Rows

const TaskCfg *FindTask(int taskID) {
	return VadoZavu::TableMgr().GetTable<TaskCfg>().Find(taskID);
}

// The cast checks nothing, so a number that the enum lacks passes through, and the switches over
// kinds need their return after the last case.
TaskType KindOf(const TaskCfg &task) {
	return static_cast<TaskType>(task.MissionType);
}

int Parameter(const TaskCfg &task, size_t place) {
	// A missing parameter reads as 0, which the titles word as any camp, box or quality.
	return place < task.Paragram.size() ? task.Paragram[place] : 0;
}

std::vector<int> GetTaskIDsByType(SubTaskType type) {
	std::vector<int> ids;
	for (const TaskDailyWeeklyCfg &row : VadoZavu::TableMgr().GetTable<TaskDailyWeeklyCfg>()) {
		// Rows of another list and rows whose task is missing both end as a null pointer and are
		// left out.
		const TaskCfg *task = row.TaskType == static_cast<int>(type) ? FindTask(row.TaskID) : nullptr;
		if (task && !(type == SubTaskType::DailyTask && IsOutOfReachToday(*task)))
			ids.push_back(row.TaskID);
	}
	return ids;
}

const TaskDailyWeeklyCfg *GetPeriodicCfg(SubTaskType type, int taskID) {
	for (const TaskDailyWeeklyCfg &row : VadoZavu::TableMgr().GetTable<TaskDailyWeeklyCfg>())
		if (row.TaskType == static_cast<int>(type) && row.TaskID == taskID)
			return &row;
	JXLiteLog::LogError("没有找到类型", type == SubTaskType::DailyTask ? "DailyTask" : "WeeklyTask", ",taskID", taskID,
						"的任务");
	return nullptr;
}

const TaskSevenDayCfg *GetSevenTaskCfg(int taskID) {
	for (const TaskSevenDayCfg &row : VadoZavu::TableMgr().GetTable<TaskSevenDayCfg>())
		if (row.TaskID == taskID)
			return &row;
	JXLiteLog::LogError("没有找到七日任务taskID", taskID, "的任务");
	return nullptr;
}

const TaskComplexCfg *GetTaskComplexCfg(SubTaskType type) {
	for (const TaskComplexCfg &row : VadoZavu::TableMgr().GetTable<TaskComplexCfg>())
		if (row.TaskType == static_cast<int>(type))
			return &row;
	return nullptr;
}

std::map<int, std::vector<int>> GetSevenTask() {
	std::map<int, std::vector<int>> days;
	// Days count from 1 in the table and from 0 in the map, so day 1 is filed under 0. A day
	// without a valid row has no entry at all.
	for (const TaskSevenDayCfg &row : VadoZavu::TableMgr().GetTable<TaskSevenDayCfg>())
		if (row.Day >= 1 && row.Day <= TaskManager::Evenings && FindTask(row.TaskID))
			days[row.Day - 1].push_back(row.TaskID);
	return days;
}

std::vector<TaskChest> GetActivityRewards(SubTaskType type) {
	std::vector<TaskChest> chests;
	// The threshold is the second number of TaskActivityPoint, so rows with fewer are passed over.
	// The chests keep the table's order.
	for (const TaskStageRewardCfg &row : VadoZavu::TableMgr().GetTable<TaskStageRewardCfg>())
		if (row.TaskType == static_cast<int>(type) && row.TaskActivityPoint.size() > 1)
			chests.push_back({row.TaskActivityPoint[1], row.TaskActivityDrop, row.TaskActivityIcon});
	return chests;
}

int MarksOf(SubTaskType type) {
	return type == SubTaskType::DailyTask	   ? GameConfig::DailyActivity
		   : type == SubTaskType::SevenDayTask ? GameConfig::SevenDayActivity
											   : GameConfig::WeeklyActivity;
}

// Rules

int GetTaskMaxProgress(const TaskCfg &task) {
	using enum TaskType;
	// clang-format off
	switch (KindOf(task)) { // no default: the compiler names a kind that is forgotten here
		// This goal is counted afresh at each call, so it can grow when a feature unlocks.
		case AllPeriodTask:
			return OtherOpenTasks(Parameter(task, 0) == 1 ? SubTaskType::DailyTask : SubTaskType::WeeklyTask);
		case PowerUpgrade: case Challenge: case BuyShopGoods: case OpenTreasureBox: case GoldCost: case DiamondCost:
		case KillMonster: case Login: case ConsumeTicket: case WatchAdvertisement: case HeroUpgradeTimes:
		case DailyChallenge: case Recharge: case Patrol: case ActivateTree: case FruitAttach: case FruitCompose:
		case HeroCompose: case HeroCombine:
			return Parameter(task, 0);
		// The first parameter of these says what to count, such as a camp or an item, so the goal
		// is the second.
		case HeroUpgrade: case GetItems: case CumulativeRechargeDays: case CumulativeHeroLevel:
			return Parameter(task, 1);
		// These have no count to reach, so their goal is 1, as it is for a number that the enum
		// lacks.
		case Level: case LevelLayer: case PastWars:
			break;
	}
	// clang-format on
	return 1;
}

bool GetTaskIsUnlock(TaskType kind, bool isShowTips) {
	const std::optional<Feature> gate = GateOf(kind);
	SystemUnlockManager &unlocks = SystemUnlockManager::Ins();
	// The gate is read only where there is one. With isShowTips, a locked one goes through the
	// call that also tells the player why.
	return !gate || (isShowTips ? unlocks.CheckOrTellWhyNot(*gate) : unlocks.CheckSystemUnlock(*gate));
}

TaskState GetTaskState(const NewTaskStruct &task) {
	// The claim is tested first, so a claimed task is Receive even if it is marked completed too.
	return task.IsReceive == 1 ? TaskState::Receive : task.IsCompleted == 1 ? TaskState::Completed : TaskState::Skip;
}

bool CountsBox(int wanted, int boxType) {
	using enum SystemDefine::TreasureBoxType;
	constexpr int fineBoxes = 201;
	const auto box = static_cast<SystemDefine::TreasureBoxType>(boxType);
	// A wish of 0 takes any box, and 201 takes its own type and both merge types. Any other number
	// wants exactly that type.
	return wanted == 0 || wanted == boxType || (wanted == fineBoxes && (box == Merge_S || box == Merge_Superior));
}

// For the screens

std::vector<RewardShow> GetTaskReward(SubTaskType type, int taskID) {
	// Daily and weekly tasks pay an item, while those of the seven days pay a drop, shown by its
	// preview. A missing row or another type gives an empty list.
	if (type == SubTaskType::DailyTask || type == SubTaskType::WeeklyTask) {
		if (const TaskDailyWeeklyCfg *row = GetPeriodicCfg(type, taskID))
			return PeriodicReward(*row);
	} else if (type == SubTaskType::SevenDayTask) {
		if (const TaskSevenDayCfg *row = GetSevenTaskCfg(taskID))
			return TaskManager::Ins().Preview(row->TaskDrop);
	}
	return {};
}

TaskItem GetTaskItemByData(const NewTaskStruct &task, SubTaskType type, bool isShowTextProgress) {
	const TaskCfg *row = FindTask(task.TaskID);
	// An unknown id gives a default item, with TaskId 0 and no rewards.
	if (!row)
		return {};
	TaskItem item{.TaskId = task.TaskID,
				  .Kind = KindOf(*row),
				  .IsUnlock = GetTaskIsUnlock(KindOf(*row)),
				  .Title = GetTitle(*row),
				  .Progress = task.Progress,
				  .MaxProgress = GetTaskMaxProgress(*row),
				  .State = GetTaskState(task),
				  .RewardList = GetTaskReward(type, task.TaskID)};
	if (isShowTextProgress) {
		// Progress isn't capped, so 12 of 10 shows as 12/10. A recharge of 250 out of 499 shows as
		// 2.5/4.99, in red until the goal is met.
		const std::string count =
			GetProgress(item.Kind, item.Progress) + "/" + GetProgress(item.Kind, item.MaxProgress);
		item.Title = fmt::format("[color=#264C7B]{}({})", item.Title,
								 item.Progress < item.MaxProgress ? "[color=#FE1612]" + count + "[/color]" : count);
	}
	return item;
}

void SortForShow(std::vector<TaskItem> &items) {
	// The sort compares these by their place in the list, so their order here is the order on the
	// screen.
	enum class Group { Claimable, Open, Locked, Claimed };
	std::ranges::stable_sort(items, {}, [](const TaskItem &item) {
		// The lock is tested first, so a locked task stays among the locked ones even if it is
		// completed.
		if (!item.IsUnlock)
			return Group::Locked;
		return item.State == TaskState::Completed ? Group::Claimable
			   : item.State == TaskState::Skip	  ? Group::Open
												  : Group::Claimed;
	});
}

}
