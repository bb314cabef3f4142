// Kinds of tasks, and ways to and from them, that the packaged rows don't use.
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/tables/task_rows.h"
#include "hub/campaign/main_level_window.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "tasks/daily/periodic_task_window.h"
#include "tasks/rules/task_manager.h"
#include "tests/journeys/runner/battle_steps.h"
#include "tests/support/own_tables.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace {

// Replaces the task tables with a few rows and starts the player on them. This SetUp doesn't call
// the one of OwnTablesTest, so it starts the player and waits for the hub itself.
class TaskWays : public OwnTablesTest {
protected:
	void SetUp() override {
		AddRows("Task", {"ID=1 TipsLanguage=Task_Level MissionType=4 Paragram=4;50 RefreshType=1",
						 "ID=2 TipsLanguage=Task_Level MissionType=32 Paragram=1;2 RefreshType=1",
						 "ID=3 TipsLanguage=Task_Level MissionType=43 Paragram=9;2 RefreshType=1",
						 "ID=4 TipsLanguage=Task_Level MissionType=39 Paragram=1 RefreshType=1"});
		// The second column picks the list, 2 being the weekly one; the third is the task's ID, by
		// which Weekly looks it up.
		UseTable("TaskDailyWeekly", "ID^TaskType^TaskID^TaskItem",
				 {"1^2^1^100002;1", "2^2^2^100002;1", "3^2^3^100002;1", "4^2^4^100002;1"});
		UseTable("DivineTreeFruit", "ID^Quality", {"1^1", "2^3"});
		UseTable("TaskComplex", "ID^TaskType", {"1^1", "2^2"});
		UseTable("SystemUnlock", "ID^SystemUnlock", {"15^AFK", "21^FightPastChallenge", "23^FightDay"});
		player.Start({});
		journeys::AwaitHub(player);
		Manager().ResetPeriodicTask(false, true);
	}

	static TaskManager &Manager() { return TaskManager::Ins(); }
	// Returns a copy, so it has to be read again after each message. An ID that isn't in the list
	// throws.
	static NewTaskStruct Weekly(int id) { return Manager().Data().WeeklyTasks->at(id); }
	bool IsOpen(const std::string &window) { return player.TryFind(window) && player.Find(window).IsShown(); }
};

TEST_F(TaskWays, WavesHeldPastWarsAndFineFruitsCount) {
	// The goal is 4;50: holding 50 waves at level 4 isn't enough, the 51st completes it.
	for (const int held : {50, 51}) {
		Struct::OnTaskLevelFinish end;
		end.LevelID = 4;
		end.Layer = held;
		VadoZavu::EventMgr().SendMessage(EventConfig::OnTaskLevelFinish, end);
		EXPECT_EQ(Weekly(1).IsCompleted, held > 50);
	}
	for (const int level : {1, 2}) {
		Struct::OnPastWarsWin won;
		won.Chpater = 1;
		won.Level = level;
		VadoZavu::EventMgr().SendMessage(EventConfig::OnPastWarsWin, won);
		EXPECT_EQ(Weekly(2).IsCompleted, level == 2);
	}
	Struct::OnFruitCompose made;
	// Five of fruit 1 and three of fruit 2. The task asks for quality 2, fruit 1 has 1 and fruit 2
	// has 3, so three count.
	made.Result = {{1, 5}, {2, 3}};
	VadoZavu::EventMgr().SendMessage(EventConfig::OnFruitCompose, made);
	// The message moves the task that is already there, while a newly created one starts from this
	// tally. Both must arrive at 3, and writing the tally must not count the fruits a second time.
	PlayerManager::Ins().UpdateFruitComposeTimes({{1, 5}, {2, 3}});
	EXPECT_EQ(Weekly(3).Progress, 3);
	EXPECT_EQ(Manager().CreateTask(3, SubTaskType::WeeklyTask).Progress, 3);
	EXPECT_EQ(TaskTool::GetTitleParams({.MissionType = 43, .Paragram = {9, 2}}).at(1), "jade");
}

TEST_F(TaskWays, EachLeadsToWhereItIsDone) {
	TaskTool::Skip(4, SubTaskType::WeeklyTask);
	player.Wait(0.5);
	EXPECT_TRUE(IsOpen("AFKWin"));
	TaskTool::Skip(2, SubTaskType::WeeklyTask);
	player.Wait(0.5);
	EXPECT_TRUE(IsOpen("PastWarsWin"));
	// Hidden first, so that finding it open below is due to the skip.
	VadoZavu::UIMgr().HideWindow<MainLevelPresenter>();
	TaskTool::Skip(1, SubTaskType::WeeklyTask);
	TaskTool::ItemCostSkip(GameConfig::RichDice);
	player.Wait(0.5);
	EXPECT_TRUE(IsOpen("MainLevelWin") && !IsOpen("BackpackWin"));
	TaskTool::ItemCostSkip(102101);
	player.Wait(0.5);
	EXPECT_TRUE(IsOpen("BackpackWin"));
}

TEST_F(TaskWays, OneTapOpensEveryChestOfTheWeekThatIsDueAndOnlyOnce) {
	using enum TaskBoxState;
	// Enough marks for the first two of the five chests.
	SimDataManager::Ins().ChangeResItemNum(TaskTool::MarksOf(SubTaskType::WeeklyTask), 50, "test");
	auto &window = VadoZavu::UIMgr().ShowWindow<PeriodicTaskPresenter>();
	player.Wait(0.5);
	window.SwitchTag(SubTaskType::WeeklyTask);
	window.SetActivityBox();
	for (int tap = 0; tap < 2; ++tap)
		player.Engine().ui.FireClick(window.Child("box0"));
	EXPECT_EQ(Manager().GetChestStates(SubTaskType::WeeklyTask),
			  (std::vector{Opened, Opened, Deficiency, Deficiency, Deficiency}));
	// One event for each chest opened: the first tap opens both, the second adds nothing.
	EXPECT_EQ(std::ranges::count(player.Events(), "comlete_activ_reward"), 2);
	EXPECT_EQ(TaskTool::GetTaskComplexCfg(SubTaskType::WeeklyTask)->ID, 2);
}

TEST_F(TaskWays, ListsOfEventsAreEmptiedAndAClaimedTaskIsNoLongerOwed) {
	Manager().Data().SevenDayTasks.Edit([](auto &tasks) { tasks = {{1, {.TaskID = 1}}, {2, {.TaskID = 2}}}; });
	// Replaces the record of task 1 by a claimed one, which leaves task 2 as the one still owed.
	Manager().Data().RefreshSevenDayTask(1, {.TaskID = 1, .IsReceive = 1});
	EXPECT_EQ(Manager().GetSevenTaskUncompleted(), std::vector{2});
	// A copy: clearing the seven-day list below must leave these two tasks alone.
	Manager().Data().CarnivalTasks = *Manager().Data().SevenDayTasks;
	Manager().ClearSevenTask();
	EXPECT_TRUE(Manager().Data().SevenDayTasks->empty() && Manager().Data().CarnivalTasks->size() == 2);
	Manager().ClearCarnivalTask();
	EXPECT_TRUE(Manager().Data().CarnivalTasks->empty());
}

}
