/*
 * Sets up the player's task lists, repairs them when the tables have changed, and hands them to
 * the screens. The record is loaded at the first call of Data(), and ListOf, Find and Store are
 * the way to a list by its type. CreateTask only builds a task, and its callers put it into a
 * list. A periodic task that is completed moves the "finish all others" task, which
 * CheckAllPeriodTask can also recount from scratch.
 */
#include "tasks/rules/task_manager.h"

#include "data/enum_names.h"
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/player_system_unlock.h"
#include "data/records/local_data_manager.h"
#include "data/tables/task_rows.h"
#include "data/task_type.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"
#include "player/unlock/system_unlock_manager.h"
#include "services/analytics/change_reasons.h"

#include <algorithm>

using namespace JXLite;

namespace Main {

using enum SubTaskType;
using Feature = SystemDefine::PlayerSystemUnlock;

// The record is repaired before the listeners are added, so that no event is counted against
// outdated lists. While the seven-day feature is locked there is nothing more to do; its unlock
// event creates the tasks later.
void TaskManager::Init() {
	CheckTaskCompatibility();
	InitEvents();
	VadoZavu::EventMgr().AddListener(EventConfig::SystemUnlockFirst, *this, &TaskManager::OnFuncUnlock);
	if (!SystemUnlockManager::Ins().CheckSystemUnlock(Feature::Task7Day))
		return;
	if (Data().SevenDayTasks->empty()) // it was unlocked before anybody listened
		CreateSevenDayTask();
	InitSevenDayTimer();
}

// The record

MainTaskData &TaskManager::Data() {
	if (!_mainTaskData)
		LoadTaskData();
	return *_mainTaskData;
}

// Types without a case of their own, the main task among them, share the main list.
Property<TaskManager::Tasks> &TaskManager::ListOf(SubTaskType type) {
	switch (type) {
		case DailyTask: return Data().DailyTasks;
		case WeeklyTask: return Data().WeeklyTasks;
		case SevenDayTask: return Data().SevenDayTasks;
		case SevenDayWelfare: return Data().SevenDayWelfareTasks;
		case RichTempleTask: return Data().RichTempleTasks;
		case Carnival: return Data().CarnivalTasks;
		default: return Data().MainTasks;
	}
}

// Only daily and seven-day chests have their own flags here; any other type gets the weekly ones.
Property<MainTaskData::Claims> &TaskManager::ClaimsOf(SubTaskType type) {
	return type == DailyTask ? Data().DailyReward : type == SevenDayTask ? Data().SevenDayReward : Data().WeeklyReward;
}

// The pointer leads into the stored list. Copy the task before a Store or a change of the list,
// and don't keep the pointer across one.
const NewTaskStruct *TaskManager::Find(SubTaskType type, int taskId) {
	const Tasks &tasks = ListOf(type);
	return tasks.contains(taskId) ? &tasks.at(taskId) : nullptr;
}

void TaskManager::Store(SubTaskType type, const NewTaskStruct &task) {
	ListOf(type).Edit([&](Tasks &tasks) { tasks[task.TaskID] = task; });
}

// A task that is new in the table joins today's list.
void TaskManager::LoadTaskData() {
	// Must be set before the loop: Find and Store come back through Data(), which would otherwise
	// load again without end.
	_mainTaskData = &VadoZavu::DBMgr().Load<MainTaskData>();
	for (const int id : TaskTool::GetTaskIDsByType(DailyTask))
		if (!Find(DailyTask, id))
			Store(DailyTask, CreateTask(id, DailyTask));
	// Flags are added when the list has grown, but none are cut off, so claims already made stay.
	Data().DailyReward.Edit([&](auto &claims) { claims.resize(std::max(claims.size(), Data().DailyTasks->size())); });
}

// The tables may have changed since the record was saved.
void TaskManager::CheckTaskCompatibility() {
	if (!TaskTool::FindTask(Data().MainTaskID))
		Data().MainTaskRefresh(0, {});
	SevenDayDataCompatibility();
	// Loading has already added the ids that were lacking, so a different size now means that the
	// list holds ids the table no longer gives.
	if (Data().DailyTasks->size() != TaskTool::GetTaskIDsByType(DailyTask).size())
		ReplaceDailyTasks();
	// Walks a copy, since both branches change the stored list. Passing a task its own progress
	// completes it if the goal is now reached, and otherwise changes nothing.
	for (const SubTaskType type : CountedLists)
		for (const auto &[id, task] : Tasks(ListOf(type)))
			if (const TaskCfg *row = TaskTool::FindTask(id))
				RefreshTaskProgress(type, *row, task.Progress); // its goal may have come down to that
			else
				ListOf(type).Edit([gone = id](Tasks &tasks) { tasks.erase(gone); });
}

// What was met today stays met, and pays only once.
void TaskManager::ReplaceDailyTasks() {
	// Copied first, because the reset empties the list. Completed tasks come back with their
	// claimed flag, but Store doesn't count them towards "finish all others", so that task is
	// recounted at the end.
	const Tasks before = Data().DailyTasks;
	ResetPeriodicTask(true, false);
	for (const auto &[id, task] : before)
		if (task.IsCompleted == 1 && Find(DailyTask, id))
			Store(DailyTask, task);
	CheckAllPeriodTask();
}

// Setting tasks

NewTaskStruct TaskManager::CreateTask(int taskId, SubTaskType type) {
	// Does not store the task. It can still change the record: a periodic task that begins
	// completed moves the "finish all others" tasks already stored.
	NewTaskStruct task{.TaskID = taskId, .IsNew = 1};
	const TaskCfg *row = TaskTool::FindTask(taskId);
	if (!row)
		return task;
	std::optional<int> count;
	// A task that counts from its start ignores the tallies and begins at zero, apart from the
	// log-in.
	if (row->RefreshType != static_cast<int>(SystemDefine::TaskDefine::TaskInitType::Start))
		count = TaskTool::InitialCount(*row);
	else if (TaskTool::KindOf(*row) == TaskType::Login)
		count = 1; // the player is here today
	if (!count)
		return task;

	const int max = TaskTool::GetTaskMaxProgress(*row);
	// With a goal of 10, a count of 12 is stored as 10 and completed.
	task.Progress = std::min(*count, max);
	task.IsCompleted = *count >= max;
	if (task.IsCompleted && IsPeriodic(type))
		OnPeriodTaskFinish(type);
	return task;
}

void TaskManager::ResetPeriodicTask(bool daily, bool weekly) {
	if (daily)
		ResetPeriod(DailyTask, TAEvents::NewResChangeReason::TaskDailyActivityReset);
	if (weekly)
		ResetPeriod(WeeklyTask, TAEvents::NewResChangeReason::TaskWeeklyActivityReset);
}

// Starts the period over: new tasks, the same number of chest flags with none set, and the marks
// taken back down to zero, so that old marks can't open new chests.
void TaskManager::ResetPeriod(SubTaskType type, std::string_view reason) {
	SetPeriodicTask(type);
	ClaimsOf(type) = MainTaskData::Claims(ClaimsOf(type)->size());
	const int marks = TaskTool::MarksOf(type);
	if (const int held = SimDataManager::Ins().GetResItemNum(marks); held > 0)
		SimDataManager::Ins().ChangeResItemNum(marks, -held, reason);
}

// The old list goes first: a task that begins completed must not count towards it.
void TaskManager::SetPeriodicTask(SubTaskType type) {
	ListOf(type) = Tasks();
	Tasks fresh;
	for (const int id : TaskTool::GetTaskIDsByType(type))
		fresh[id] = CreateTask(id, type);
	ListOf(type) = std::move(fresh);
	VadoZavu::EventMgr().SendMessage(EventConfig::OnTaskRedPointEvent);
}

// A missing message or an unknown name gives no feature and ends in the recount. The seven-day
// unlock creates its tasks and then recounts as well. For the daily feature only empty lists are
// filled, so progress already made is kept.
void TaskManager::OnFuncUnlock(const Struct::SystemFirstUnlock *message) {
	const std::optional<Feature> feature = message ? FromName<Feature>(message->Name) : std::nullopt;
	if (feature == Feature::Task7Day)
		CreateSevenDayTask();
	if (feature != Feature::TaskDay)
		return CheckAllPeriodTask();
	for (const SubTaskType period : {DailyTask, WeeklyTask})
		if (ListOf(period)->empty())
			SetPeriodicTask(period);
}

// A new feature may have opened one more task, which "finish all others" then asks for, too.
void TaskManager::CheckAllPeriodTask() {
	const Tasks &today = Data().DailyTasks;
	for (const auto &[id, task] : today) {
		const TaskCfg *row = TaskTool::FindTask(id);
		if (!row || TaskTool::KindOf(*row) != TaskType::AllPeriodTask)
			continue;
		const auto isDone = [](const auto &entry) { return entry.second.IsCompleted == 1; };
		// The task must not count itself. If 5 are completed, itself included, 4 are done; should
		// the goal now be 5, it goes back to open at 4 of 5.
		const int done = static_cast<int>(std::ranges::count_if(today, isDone)) - (task.IsCompleted == 1);
		const int max = TaskTool::GetTaskMaxProgress(*row);
		Store(DailyTask,
			  {.TaskID = id, .IsCompleted = done >= max, .IsReceive = task.IsReceive, .Progress = std::min(done, max)});
		// Leaves at once, as Store has just changed the list that this loop walks.
		return VadoZavu::EventMgr().SendMessage(EventConfig::OnTaskRedPointEvent);
	}
}

// For the screens

std::optional<TaskItem> TaskManager::GetCurMainTask() {
	const NewTaskStruct *task = Find(MainTask, Data().MainTaskID);
	return task ? std::optional(TaskTool::GetTaskItemByData(*task, MainTask)) : std::nullopt;
}

// The "finish all others" task goes to the top. The partition is stable, so the rest keep the
// order that SortForShow gave them.
std::vector<TaskItem> TaskManager::GetPeriodicTaskData(SubTaskType type) {
	std::vector<TaskItem> items;
	for (const auto &[id, task] : *ListOf(type))
		items.push_back(TaskTool::GetTaskItemByData(task, type));
	const auto asksForAll = [](const TaskItem &item) { return item.Kind == TaskType::AllPeriodTask; };
	TaskTool::SortForShow(items);
	std::ranges::stable_partition(items, asksForAll);
	return items;
}

bool TaskManager::GetDailyRedDot() {
	return std::ranges::any_of(*Data().DailyTasks, [](const auto &entry) {
		return TaskTool::GetTaskState(entry.second) == TaskState::Completed;
	});
}

}
