#pragma once

#include <functional>

#include "engine/core/geometry.h"
#include "engine/core/living.h"
#include "framework/base_manager.h"
#include "tasks/rules/task_tool.h"

namespace engine::ui {
class Element;
}

namespace Main {

namespace Struct {
struct SystemFirstUnlock;
}

// Keeps the player's tasks: sets them, counts what the game tells the bus towards them, and pays them. A task only
// moves forward, from open to completed to claimed, until its whole list is replaced. No feature calls it to make
// progress; it sends its event, and task_progress.cpp says what that is worth.
class TaskManager : public BaseManager<TaskManager> {
public:
	static constexpr int Evenings = 7;
	static bool IsPeriodic(SubTaskType type) {
		return type == SubTaskType::DailyTask || type == SubTaskType::WeeklyTask;
	}

	TaskManager() : BaseManager(18) {}

	void Init() override;
	void OnUpdate() override { CheckSevenDay(); }

	// The lists
	MainTaskData &Data();
	NewTaskStruct CreateTask(int taskId, SubTaskType type);
	void ResetPeriodicTask(bool daily, bool weekly);
	void SetPeriodicTask(SubTaskType type);
	std::vector<TaskItem> GetPeriodicTaskData(SubTaskType type); // in the order in which they are shown
	bool GetDailyRedDot();

	// Claims (task_claims.cpp). A tap claims a completed task, and is true then; an open one leads to its feature.
	// Rewards fly from `source`, or each from its own cell where that is a list.
	bool TaskBtnClick(SubTaskType type, int taskId, const engine::ui::Element *source = nullptr);
	std::vector<TaskBoxState> GetChestStates(SubTaskType type);
	// These two pay the chest without asking whether it is due. `pkgName` and `key` name the button.
	void GetPeriodicReward(SubTaskType type, engine::Vec2 pos, int index, std::string_view pkgName,
						   std::string_view key);
	void GetSevenDayReward(engine::Vec2 pos, int index, std::string_view pkgName, std::string_view key);
	// A bag is rolled when it is first looked at, and pays just that.
	std::vector<RewardShow> Preview(int bag);

	// The seven evenings (seven_evenings/seven_day_tasks.cpp); days count from 1
	void InitSevenDayTimer();
	void CatchUpEvenings(); // after the clock has been set
	static int SevenDaysPassed();
	std::vector<TaskItem> GetSevenDayTaskData(int day, SubTaskType type = SubTaskType::SevenDayTask);
	bool HasSevenDayClaim(int day, SubTaskType type = SubTaskType::SevenDayTask);
	bool GetSevenDaRedDot();

	// Asleep: the game calls none of these.
	int GetChapter() { return Data().Chapter; }
	std::optional<TaskItem> GetCurMainTask(); // only an old save has one
	void ClearCarnivalTask() { Data().CarnivalTasks = Tasks(); }
	static bool GetWeeklyRedDot() { return false; } // no window shows the week
	std::vector<int> GetSevenTaskUncompleted();		// those that are still to be claimed
	void ClearSevenTask();

private:
	using Tasks = MainTaskData::Tasks;
	using Rule = std::function<int(const TaskCfg &task, int progress)>; // answers the new progress

	// In the order in which an event reaches them
	static constexpr SubTaskType CountedLists[] = {
		SubTaskType::MainTask, SubTaskType::DailyTask,	  SubTaskType::WeeklyTask,	   SubTaskType::RichTempleTask,
		SubTaskType::Carnival, SubTaskType::SevenDayTask, SubTaskType::SevenDayWelfare};

	Property<Tasks> &ListOf(SubTaskType type);
	Property<MainTaskData::Claims> &ClaimsOf(SubTaskType type);
	const NewTaskStruct *Find(SubTaskType type, int taskId);
	void Store(SubTaskType type, const NewTaskStruct &task);
	void LoadTaskData();
	void CheckTaskCompatibility();
	void ReplaceDailyTasks();
	void ResetPeriod(SubTaskType type, std::string_view reason);
	void OnFuncUnlock(const Struct::SystemFirstUnlock *message);
	void CheckAllPeriodTask();

	// task_progress.cpp
	void InitEvents();
	template <class Message, class Count> void Hear(int event, TaskType kind, Count count);
	bool IsWalked(SubTaskType type) const;
	void UpdateTaskProgress(TaskType kind, const Rule &rule);
	void RefreshTaskProgress(SubTaskType type, const TaskCfg &row, int progress);
	void OnPeriodTaskFinish(SubTaskType period);

	// task_claims.cpp
	void ReceiveTask(SubTaskType type, NewTaskStruct task, const engine::ui::Element *source);
	const MainTaskData::Claims &GetRewardState(SubTaskType type);
	void GetReward(int bag, engine::Vec2 pos, std::string_view pkgName, std::string_view key);

	// seven_evenings/seven_day_tasks.cpp
	void CheckSevenDay();
	void CreateSevenDayTask();
	void SevenDayDataCompatibility();
	void AddMissingEvenings(SubTaskType type);
	bool GetSevenDayDaysRedDot();

	MainTaskData *_mainTaskData = nullptr;		   // the database's, once loaded
	std::map<int, std::vector<RewardShow>> _rolls; // by bag
	engine::Living _listening;
	int _milliseconds = 0; // seconds left of the seven evenings; 0 before them and as they end, -1 when found over
	float _timer = 0;	   // towards the next second
};

}
