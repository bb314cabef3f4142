#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

struct NewTaskStruct {
	int TaskID = 0;
	int IsNew = 0;
	int IsCompleted = 0; // the goal is reached
	int IsReceive = 0;	 // the reward is claimed
	int Progress = 0;
};
BOOST_DESCRIBE_STRUCT(NewTaskStruct, (), (TaskID, IsNew, IsCompleted, IsReceive, Progress))

// How the tasks of every family stand, and which activity rewards are claimed. The task manager decides what exists.
class MainTaskData : public DataBlock {
public:
	using Tasks = OrderedMap<int, NewTaskStruct>; // by their ids
	using Claims = std::vector<bool>;			  // by reward stage

	MainTaskData() : DataBlock(DBNameConfig::MainTaskDBName) {}

	Property<int> Chapter{*this, "Chapter"};
	Property<int> MainTaskID{*this, "MainTaskID"};
	Property<Tasks> MainTasks{*this, "MainTasks"};
	Property<Tasks> DailyTasks{*this, "DailyTasks"};
	Property<Tasks> WeeklyTasks{*this, "WeeklyTasks"};
	Property<Tasks> SevenDayTasks{*this, "SevenDayTasks"};
	Property<Tasks> SevenDayWelfareTasks{*this, "SevenDayWelfareTasks"};
	Property<Tasks> RichTempleTasks{*this, "RichTempleTasks"};
	Property<Tasks> CarnivalTasks{*this, "CarnivalTasks"};
	Property<Claims> DailyReward{*this, "DailyReward"};
	Property<Claims> WeeklyReward{*this, "WeeklyReward"};
	Property<Claims> SevenDayReward{*this, "SevenDayReward"};

	void MainTaskRefresh(int mainTaskID, Tasks tasks);

	// These replace and never add: an id or a stage that isn't there is an error in the log.
	void RefreshDailyReward(int index, bool state) { SetClaim(DailyReward, index, state, "RefreshDailyReward"); }
	void RefreshWeeklyReward(int index, bool state) { SetClaim(WeeklyReward, index, state, "RefreshWeeklyReward"); }
	void RefreshSevenDayReward(int index, bool state) {
		SetClaim(SevenDayReward, index, state, "RefreshSevenDayReward");
	}

	// Asleep: the game calls none of these.
	void RefreshMainTask(int taskID, const NewTaskStruct &task) { Replace(MainTasks, taskID, task); }
	void RefreshDailyTask(int taskID, const NewTaskStruct &task) { Replace(DailyTasks, taskID, task); }
	void RefreshWeeklyTask(int taskID, const NewTaskStruct &task) { Replace(WeeklyTasks, taskID, task); }
	void RefreshSevenDayTask(int taskID, const NewTaskStruct &task) { Replace(SevenDayTasks, taskID, task); }
	void RefreshSevenDayWelfareTask(int taskID, const NewTaskStruct &task) {
		Replace(SevenDayWelfareTasks, taskID, task);
	}
	void RefreshRichTempleTasks(int taskID, const NewTaskStruct &task) { Replace(RichTempleTasks, taskID, task); }
	void RefreshCarnivalTasks(int taskID, const NewTaskStruct &task) { Replace(CarnivalTasks, taskID, task); }

private:
	void Replace(Property<Tasks> &family, int taskID, const NewTaskStruct &task);
	static void SetClaim(Property<Claims> &family, int index, bool state, std::string_view caller);
};

}
