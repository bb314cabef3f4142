// What the tables say about a task: how far it must go, where it begins, what it is called, what it pays and where the
// player can work on it. Nothing is remembered here; the records are the TaskManager's.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "data/records/progress/main_task_data.h"
#include "data/records/reward_show.h"
#include "data/system_define.h"

namespace Main {

struct TaskCfg;
struct TaskComplexCfg;
struct TaskDailyWeeklyCfg;
struct TaskSevenDayCfg;

using SystemDefine::TaskDefine::SubTaskType;
using SystemDefine::TaskDefine::TaskBoxState;
using SystemDefine::TaskDefine::TaskType;
using TaskState = SystemDefine::TaskDefine::State;

// A task as a row shows it.
struct TaskItem {
	int TaskId = 0;
	TaskType Kind{};
	bool IsUnlock = false;
	std::string Title;
	int Progress = 0, MaxProgress = 0;
	TaskState State = TaskState::Skip;
	std::vector<RewardShow> RewardList;
};

// A chest that the marks of a list's tasks open.
struct TaskChest {
	int threshold = 0, bag = 0;
	int icon = 0; // 0: it looks like a chest, 1: like the first thing in it
};

namespace TaskTool {

// Rows
const TaskCfg *FindTask(int taskID);
TaskType KindOf(const TaskCfg &task);
int Parameter(const TaskCfg &task, size_t place);						// 0 where the row has none
std::vector<int> GetTaskIDsByType(SubTaskType type);					// of today's or the week's list
const TaskDailyWeeklyCfg *GetPeriodicCfg(SubTaskType type, int taskID); // these two log a missing row
const TaskSevenDayCfg *GetSevenTaskCfg(int taskID);
std::map<int, std::vector<int>> GetSevenTask(); // ids by evening, from 0
std::vector<TaskChest> GetActivityRewards(SubTaskType type);
int MarksOf(SubTaskType type); // the item that opens its chests

// Rules
int GetTaskMaxProgress(const TaskCfg &task);
bool GetTaskIsUnlock(TaskType kind, bool isShowTips = false);
TaskState GetTaskState(const NewTaskStruct &task);
bool CountsBox(int wanted, int boxType);

// What the player has done before the task was set (task_initial_progress.cpp); nothing for a kind without a tally.
std::optional<int> InitialCount(const TaskCfg &task);
// Days of the seven evenings and after on which enough was bought; `recharge` isn't in today's books yet.
int GetCumulativeRechargeDays(int needAmount, int recharge);

// For the screens (task_titles.cpp, where texts are concerned)
std::vector<RewardShow> GetTaskReward(SubTaskType type, int taskID);
TaskItem GetTaskItemByData(const NewTaskStruct &task, SubTaskType type, bool isShowTextProgress = false);
void SortForShow(std::vector<TaskItem> &items); // claimable, open, locked, claimed
std::string GetProgress(TaskType kind, int progress);
std::string GetTitle(const TaskCfg &task);
std::vector<std::string> GetTitleParams(const TaskCfg &task);

// Leads to where an open task makes progress, and closes the window of its list (task_jumps.cpp).
void Skip(int taskId, SubTaskType type);

// Asleep: the game calls none of these.
const TaskComplexCfg *GetTaskComplexCfg(SubTaskType type);
// The same for a count with a slot of equipment, or with a breed of pet. No kind of task asks for these.
std::vector<std::string> GetTitleWearEquipment(const TaskCfg &task);
std::vector<std::string> GetTitlePetIntoBattle(const TaskCfg &task);
void ItemCostSkip(int itemId); // to where the item can be spent

}
}
