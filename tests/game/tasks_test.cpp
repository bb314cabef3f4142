// The rules of tasks and activities, on tables of the tests' own. The journeys play their windows.
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/global_keys.h"
#include "data/records/local_data_manager.h"
#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "data/task_type.h"
#include "heroes/display/hero_tool.h"
#include "player/data_manager.h"
#include "player/equipment/equip_costs.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_manager.h"
#include "services/payments/order_ext_data.h"
#include "tasks/activities/active_tag_window.h"
#include "tasks/endless_gift/endless_gift.h"
#include "tasks/endless_gift/endless_gift_window.h"
#include "tasks/rules/task_manager.h"
#include "tasks/season_pass/season_pass.h"
#include "tasks/season_pass/season_pass_window.h"
#include "tasks/seven_evenings/seven_day_gift.h"
#include "tasks/seven_evenings/seven_day_window.h"
#include "tests/support/own_tables.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace {

// Plays the rules of daily and weekly tasks on seven rows of its own. The helpers send the
// messages the game would send and read the records back.
class Tasks : public OwnTablesTest {
protected:
	void SetUp() override {
		AddRows("Task", {"ID=1 TipsLanguage=Task_AllPeriodTask MissionType=37 Paragram=1 RefreshType=3",
						 "ID=2 TipsLanguage=Task_GetItems MissionType=6 Paragram=102101;10 RefreshType=3",
						 "ID=3 TipsLanguage=Task_OpenTreasureBox MissionType=12 Paragram=9;201 RefreshType=1",
						 "ID=4 TipsLanguage=Task_Recharge MissionType=36 Paragram=650 RefreshType=2",
						 "ID=5 TipsLanguage=Task_Level MissionType=3 Paragram=4 RefreshType=1",
						 "ID=6 TipsLanguage=Task_Login MissionType=17 Paragram=1 RefreshType=3",
						 "ID=7 TipsLanguage=Task_Recharge MissionType=38 Paragram=500;3 RefreshType=2"});
		// The second column is the list, 1 for daily and 2 for weekly, and the third the task's
		// ID. Daily and Weekly look up by that ID, not by the row's: Daily(6) comes from row 3.
		UseTable("TaskDailyWeekly", "ID^TaskType^TaskID^TaskItem",
				 {"1^1^1^100002;7", "2^1^2^100002;1", "3^1^6^100002;1", "4^2^3^100002;1", "5^2^4^100002;1",
				  "6^2^5^100002;1", "7^2^7^100002;1"});
		// Comes after the tables, so that the rows are in place by the time the base sets up the
		// game.
		OwnTablesTest::SetUp();
		Manager().ResetPeriodicTask(false, true);
	}

	static TaskManager &Manager() { return TaskManager::Ins(); }
	static NewTaskStruct Daily(int id) { return Manager().Data().DailyTasks->at(id); }
	static NewTaskStruct Weekly(int id) { return Manager().Data().WeeklyTasks->at(id); }
	static int Held(int item) { return SimDataManager::Ins().GetResItemNum(item); }
	// Only announces a payment, in hundredths of a dollar. Entering it in the day's books is a
	// separate call, UpdateDailyRechage.
	static void Pay(int amount) {
		Struct::OnRecharge paid;
		paid.Amount = amount;
		VadoZavu::EventMgr().SendMessage(EventConfig::OnRecharge, paid);
	}
	static void Fight(int level, bool isWin) {
		Struct::OnTaskLevelFinish end;
		end.LevelID = level;
		end.IsWin = isWin;
		VadoZavu::EventMgr().SendMessage(EventConfig::OnTaskLevelFinish, end);
	}
};

TEST_F(Tasks, EntriesOfOneMessageAddUpAndTheLastTaskCompletesTheDay) {
	Struct::OnTaskItemsChanged gain;
	// Item 102101 appears twice and gives 5 + 3 = 8; the 100001 is not what task 2 asks for.
	gain.resList = {{102101, 5}, {100001, 9}, {102101, 3}};
	VadoZavu::EventMgr().SendMessage(EventConfig::OnTaskGetItem, gain);
	EXPECT_EQ(Daily(2).Progress, 8);
	EXPECT_EQ(Daily(1).IsCompleted, 0);
	// Sends no message by hand: the change of the item's number reaches the task by itself.
	// Progress stops at the goal, 10 rather than 58, and with it the last of the other daily tasks
	// is done, which completes task 1.
	SimDataManager::Ins().ChangeResItemNum(102101, 50, "test");
	EXPECT_EQ(Daily(2).Progress, 10);
	EXPECT_EQ(Daily(1).IsCompleted, 1);

	EXPECT_TRUE(Manager().TaskBtnClick(SubTaskType::DailyTask, 1));
	// A second claim is refused, so the reward of row 1 is paid once: 7 and not 14.
	EXPECT_FALSE(Manager().TaskBtnClick(SubTaskType::DailyTask, 1));
	EXPECT_FALSE(Manager().TaskBtnClick(SubTaskType::MainTask, 0));
	EXPECT_EQ(Held(100002), 7);
}

TEST_F(Tasks, EventsAndInitialCountsAgree) {
	for (const int box : {107, 108, 109, 201}) {
		PlayerManager::Ins().UpdateOpenTreasureBox(box, 2);
		Struct::OnOpenTreasureBox opened;
		opened.BoxType = box;
		opened.OpenTimes = 2;
		VadoZavu::EventMgr().SendMessage(EventConfig::OnOpenTreasureBox, opened);
	}
	// Eight boxes were opened, two of each type, and six count: one of the four types doesn't
	// belong to the goal. The tally and the message must leave out the same one, or a task created
	// later would start from another number.
	EXPECT_EQ(Weekly(3).Progress, 6);
	EXPECT_EQ(Manager().CreateTask(3, SubTaskType::WeeklyTask).Progress, 6);

	// Neither a win at level 3 nor a defeat at level 4 meets a goal of winning level 4.
	Fight(3, true);
	Fight(4, false);
	EXPECT_EQ(Weekly(5).IsCompleted, 0);
	Fight(4, true);
	EXPECT_EQ(Weekly(5).IsCompleted, 1);
}

TEST_F(Tasks, APurchaseCountsBeforeItIsInTheBooks) {
	// The goal is 500 on a day, on three days. The first payment makes 299 and no day. At the
	// second the books still hold 299, so the payment at hand has to be added: 299 + 299 = 598
	// makes the day count.
	for (const int days : {0, 1}) {
		Pay(299);
		PlayerManager::Ins().UpdateDailyRechage(299);
		EXPECT_EQ(Weekly(7).Progress, days);
	}
	// The same 598 against the goal of 650, shown in dollars.
	EXPECT_EQ(TaskTool::GetTaskItemByData(Weekly(4), SubTaskType::WeeklyTask, true).Title,
			  "[color=#264C7B]Spend $6.5 in the shop([color=#FE1612]5.98/6.5[/color])");
}

TEST_F(Tasks, TheWeekIsNewWhenTheLastVisitLayInAnother) {
	constexpr int monday = 20815; // 2026-12-28
	// Monday to Tuesday stays within a week. Saturday to Tuesday skips the Monday itself and must
	// still begin a new one, so comparing weeks is needed, not asking whether today is a Monday.
	for (const auto &[last, today, isNew] :
		 {std::tuple{monday, monday + 1, false}, {monday - 2, monday + 1, true}, {monday - 1, monday, true}}) {
		Pay(1);
		SimDataManager::Ins().ChangeResItemNum(100005, 30, "test");
		// Counted in days, while the clock below takes seconds. Both have to be set before
		// OnDailyChange, which compares them.
		PlayerManager::Ins().PlayerData.LastLoginTime = last;
		TimeManager::SetSeconds(int64_t{today} * SecondsPerDay);
		TimeManager::Ins().OnDailyChange();
		EXPECT_EQ(Weekly(4).Progress == 0, isNew) << last;
		// Emptied at each change of day, even where the week goes on.
		EXPECT_EQ(Held(100005), 0);
		// The login task of the new day is already done and counts for task 1.
		EXPECT_EQ(Daily(1).Progress, 1);
	}
}

TEST_F(Tasks, RecordsWithoutARowAreSkippedAndDroppedAtTheNextStart) {
	// ID 999 has no row in the task table. The calls below walk through both lists and must pass
	// over it.
	for (auto *list : {&Manager().Data().DailyTasks, &Manager().Data().WeeklyTasks})
		list->Edit([](auto &tasks) { tasks[999] = {.TaskID = 999}; });
	SimDataManager::Ins().ChangeResItemNum(102101, 10, "test");
	Manager().TaskBtnClick(SubTaskType::DailyTask, 6);
	Pay(5);
	player.Stop();
	player.Start({});
	EXPECT_FALSE(Manager().Data().WeeklyTasks->contains(999));
	EXPECT_EQ(Weekly(4).Progress, 5);
	// Tasks 1, 2 and 6; the record without a row is gone, while the others keep their progress and
	// claims.
	EXPECT_EQ(Manager().Data().DailyTasks->size(), 3u);
	EXPECT_EQ(Daily(6).IsReceive, 1) << "it would pay again";
	EXPECT_EQ(Daily(2).IsReceive, 0);
	EXPECT_EQ(Daily(1).IsCompleted, 1) << "all others are done";
}

TEST_F(Tasks, AGoalThatWasLoweredToWhatIsReachedIsMetAtTheNextStart) {
	// Replaces the whole record by one at 12, above the goal of 10 and not marked as completed.
	// The next start marks it, cuts the progress to 10 and lets it count for task 1.
	Manager().Data().DailyTasks.Edit([](auto &tasks) { tasks[2] = {.TaskID = 2, .Progress = 12}; });
	player.Stop();
	player.Start({});
	EXPECT_EQ(Daily(2).IsCompleted, 1);
	EXPECT_EQ(Daily(2).Progress, 10);
	EXPECT_EQ(Daily(1).IsCompleted, 1) << "it counts like any other";
}

TEST_F(Tasks, AMainTaskOfAnOldSaveIsKeptAndCounted) {
	EXPECT_FALSE(Manager().GetCurMainTask());
	// Puts a main task into the save by hand, since the tables of this test lead to none. After
	// the restart it must still react to a won fight.
	Manager().Data().MainTaskRefresh(5, {{5, {.TaskID = 5}}});
	player.Stop();
	player.Start({});
	Fight(4, true);
	EXPECT_EQ(Manager().GetCurMainTask().value().State, TaskState::Completed);
}

TEST_F(Tasks, TitlesNameSlotsAndBreedsOrLeaveThemOut) {
	using Words = std::vector<std::string>;
	EXPECT_EQ(TaskTool::GetTitleWearEquipment({.Paragram = {2, 5}}), (Words{"2", "belt"}));
	EXPECT_EQ(TaskTool::GetTitlePetIntoBattle({.Paragram = {1, 2}}), (Words{"1", "clockwork"}));
	// Breed 4 has no name here. Its place is kept with an empty word, so the title still gets two
	// parameters.
	EXPECT_EQ(TaskTool::GetTitlePetIntoBattle({.Paragram = {1, 4}}), (Words{"1", ""}));
}

using PackagedTasks = GameTest;

TEST_F(PackagedTasks, AskForWhatNeverRunsOutAndPromiseNoTallyThatNobodyKeeps) {
	for (const int id : TaskTool::GetTaskIDsByType(SubTaskType::DailyTask))
		EXPECT_NE(TaskTool::KindOf(*TaskTool::FindTask(id)), TaskType::PowerUpgrade) << id << ": the tree has a top";
	for (const TaskCfg &row : VadoZavu::TableMgr().GetTable<TaskCfg>())
		if (TaskTool::KindOf(row) == TaskType::HeroUpgradeTimes)
			EXPECT_NE(row.RefreshType, static_cast<int>(SystemDefine::TaskDefine::TaskInitType::AllTime)) << row.ID;
}

// Checks when the daily list includes the task to raise a hero's level. Each case sets levels,
// cards and gold, begins a new day and compares the list's length with the full one.
TEST_F(PackagedTasks, AskForAHeroLevelOnlyOnADayThatCanBringOne) {
	const auto tasks = [] { return std::ssize(TaskTool::GetTaskIDsByType(SubTaskType::DailyTask)); };
	// The clock has to move before OnDailyChange. The restart then makes the game choose the day's
	// tasks from the state that was just set.
	const auto beginDay = [&, this] {
		TimeManager::SetSeconds(TimeManager::GetCurSeconds() + SecondsPerDay);
		TimeManager::Ins().OnDailyChange();
		player.Stop(); // what was set lasts all day
		player.Start({});
		EXPECT_EQ(std::ssize(*TaskManager::Ins().Data().DailyTasks), tasks());
	};
	// Treats every hero alike, so that no other one offers a cheaper step and spoils the case.
	const auto train = [](int level, int cards) {
		HeroSystemManager::HeroSystem().AllHeros.Edit([&](auto &heroes) {
			for (auto &[uid, hero] : heroes) {
				hero.Lv = level;
				hero.CardNum = cards;
			}
		});
	};
	const auto all = tasks();
	const HeroData &hero = *HeroSystemManager::Ins().GetAllUnlockedHeros().at(0);
	const int top = hero.Config()->HeroLv, level = top - 2; // whose next step takes gold and cards alone
	const EquipLvCfg &step = *HeroTool::GetHeroCost(*hero.Config(), level);
	// The gold to hold in the evening so that the step can be paid with what a day brings in
	// addition. It must be above zero, or the case with one gold less could not be set up.
	const int savings = EquipTool::ItemsOf(step).at(0).Num - GlobalInt(GameConfig::GlobalConfig::DayGold);
	ASSERT_GT(savings, 0);
	const struct {
		int level, cards, gold;
		bool isAsked;
	} days[] = {{level, step.UpUseCard, savings, true},
				{level, step.UpUseCard, savings - 1, false},
				{level, step.UpUseCard - 1, savings, false},
				{top, 99, savings, false}};
	for (const auto &day : days) {
		SCOPED_TRACE(&day - days);
		train(day.level, day.cards);
		// Changes gold by the difference, so that it ends at exactly the amount of the case.
		SimDataManager::Ins().ChangeResItemNum(
			GameConfig::Gold, day.gold - SimDataManager::Ins().GetResItemNum(GameConfig::Gold), "test");
		beginDay();
		EXPECT_EQ(tasks(), all - !day.isAsked);
	}
	// The list is one short of `all` now, and the task for completing the day doesn't count
	// itself: that leaves all - 2.
	for (const TaskItem &task : TaskManager::Ins().GetPeriodicTaskData(SubTaskType::DailyTask))
		if (task.Kind == TaskType::AllPeriodTask)
			EXPECT_LE(task.MaxProgress, all - 2) << "all others can be met";
	// A new hero is below the top and could be raised, but the list changes only with the next
	// day.
	HeroSystemManager::Ins().CreateHero(512001);
	EXPECT_EQ(tasks(), all - 1) << "today's list stays as it is";
	beginDay();
	EXPECT_EQ(tasks(), all);
}

TEST(SevenEvenings, EveryChestOwnsAnEqualShareOfTheBar) {
	// Three chests own a third each, whatever their distance. 10 of 20 marks fill half of the
	// first third, 1/6. 40 lies halfway from 20 to 60: 1/3 + 1/6 = 0.5. Beyond the last chest the
	// bar stays full.
	for (const auto &[marks, share] : {std::pair{0, 0.0f}, {10, 1 / 6.0f}, {40, 0.5f}, {500, 1.0f}})
		EXPECT_FLOAT_EQ(SevenDayTaskPresenter::GetBoxProgress({{20}, {60}, {120}}, marks), share);
	EXPECT_EQ(SevenDayTaskPresenter::GetBoxProgress({}, 5), 0);
}

// Opens two activities, a gift chain (type 1002) and a season pass (type 1003), both begun long
// ago and still running with a Duration of -1.
class Activities : public OwnTablesTest {
protected:
	void SetUp() override {
		UseTable("ActiveCenter", "ID^ActiveType^Time^Duration^RoundID",
				 {"1^1002^200001010000^-1^301", "2^1003^200001010000^-1^77"});
		OwnTablesTest::SetUp();
		OperationActivityManager::Ins().UpdateAllOperationActivites();
	}
};

// A refused order must return false and grant nothing, be it for an ID that doesn't fit, a text
// that is no number or a missing part.
TEST_F(Activities, AnOrderMustNameWhatWasPaidFor) {
	EXPECT_FALSE(EndlessGift::Delivery({91, "3006"}));
	EXPECT_FALSE(EndlessGift::Delivery({91, "x"}));
	EXPECT_FALSE(SeasonPass::Delivery({15, "16"}));
	EXPECT_FALSE(SevenDayGift::Delivery({112, "112;1007"}));
	EXPECT_FALSE(SevenDayGift::Delivery({112, "112"}));
	EXPECT_EQ(SimDataManager::Ins().GetResItemNum(100002), 0);
}

TEST_F(Activities, AnOldOrderIsGrantedButLeavesTheNewChainAsItIs) {
	EXPECT_TRUE(EndlessGift::Delivery({91, "3003"}));
	EXPECT_EQ(SimDataManager::Ins().GetResItemNum(100002), 100);
	// The pack was handed over, but the chain stays at its first step and the purchase isn't
	// counted for it.
	EXPECT_EQ(EndlessGift::GetGiftEndlessStall(), 1);
	EXPECT_EQ(PlayerManager::Ins().GetGiftTimes(3003), 0);
}

TEST_F(Activities, OneWhoseRowIsGoneMakesWayAndASeasonWithoutRowsStandsStill) {
	// The list is keyed by type. Activity 404 has no row, so the update must put row 2, the one of
	// type 1003, in its place.
	VadoZavu::DBMgr().Load<OperationActivityData>().ActivityDatas.Edit([](auto &open) { open[1003].ActivityId = 404; });
	auto &pass = VadoZavu::DBMgr().Load<ActiveSeasonPassData>();
	pass.SeasonCurLv = 9;
	OperationActivityManager::Ins().UpdateAllOperationActivites();
	EXPECT_EQ(*pass.ActiveCenterId, 2);
	SimDataManager::Ins().ChangeResItemNum(104002, 500, "test");
	SeasonPass::RefreshSeasonExp();
	// The level of 9 belonged to the activity that is gone. Round 77 has no season rows, so even
	// 500 of the item raise nothing.
	EXPECT_EQ(SeasonPass::Level(), 1);
}

// The list of open activities is a record of its own, and may be damaged alone.
TEST_F(Activities, WhatWasPaidForOutlastsTheLossOfTheList) {
	constexpr int64_t december = 2524000000, january = december + 31 * SecondsPerDay; // 2049
	constexpr int flames = 104002, pack = 3001;
	// Two chains and two passes, one of each for December and the next following on it.
	UseTable("ActiveCenter", "ID^ActiveType^EndDeleteItem^Time^Duration^RoundID",
			 {"1^1002^^204912010800^31^301", "2^1002^^205001010800^31^301", "3^1003^104002^204912010800^31^1",
			  "4^1003^104002^205001010800^31^1"});
	player.Start({});
	// References to the live records, so the changes below are what the next visit finds. They are
	// taken after the start.
	auto &pass = VadoZavu::DBMgr().Load<ActiveSeasonPassData>();
	auto &chain = VadoZavu::DBMgr().Load<EndlessGiftData>();
	// Losing the list comes before the update, which then has to recognise the running activities
	// by the pass's and the chain's own records.
	const auto visit = [](int64_t time, bool isListLost) {
		if (isListLost)
			VadoZavu::DBMgr().Load<OperationActivityData>().ActivityDatas = {};
		TimeManager::SetSeconds(time);
		OperationActivityManager::Ins().UpdateAllOperationActivites();
	};
	const auto progress = [&] {
		// In order: the pass's level, passes bought, flames held, the chain's step and purchases
		// of the pack.
		return std::vector{*pass.SeasonCurLv, static_cast<int>(pass.AllBuy->size()),
						   SimDataManager::Ins().GetResItemNum(flames), *chain.Stall,
						   PlayerManager::Ins().GetGiftTimes(pack)};
	};
	const std::vector fresh{1, 0, 0, 1, 0}, halfway{5, 1, 40, 2, 1}, further{6, 1, 40, 3, 1};

	visit(december, false);
	EXPECT_EQ(progress(), fresh);
	pass.SeasonCurLv = 5;
	pass.AllBuy = {2};
	SimDataManager::Ins().ChangeResItemNum(flames, 40, "test");
	chain.Stall = 2;
	PlayerManager::Ins().UpdateGiftTimes(pack, 1);
	visit(december, true);
	EXPECT_EQ(progress(), halfway);

	// January starts afresh, and what belonged to December is put aside, the flames included.
	visit(january, false);
	EXPECT_EQ(progress(), fresh);
	visit(december, true);
	EXPECT_EQ(progress(), halfway) << "it was put aside and returns";
	pass.SeasonCurLv = 6;
	chain.Stall = 3;
	// December is running and was put aside once before. The live record must win, or the level
	// would fall from 6 back to 5.
	visit(december, true);
	EXPECT_EQ(progress(), further) << "not as it was once put aside";
	visit(january, true);
	EXPECT_EQ(progress(), fresh) << "the next has begun meanwhile";
	visit(december, false);
	EXPECT_EQ(progress(), further);
}

TEST_F(Activities, OneThatEndsUnderTheHubTakesOnlyItsOwnWindowAlong) {
	// The tables' times are eight hours ahead of UTC: 204912010800 plus 31 days is 205001010800,
	// which is midnight UTC.
	constexpr int64_t newYear = 2524608000; // 2050-01-01 UTC: the pass ends, the chain goes on
	// Takes the window's type from an argument, because a type can't be named directly when a
	// generic lambda is called.
	const auto isOpen = []<class Presenter>(std::type_identity<Presenter>) {
		return VadoZavu::UIMgr().GetWindow<Presenter>() != nullptr;
	};
	constexpr std::type_identity<ActiveSeasonPassPresenter> pass;
	constexpr std::type_identity<EndlessGiftPresenter> chain;
	constexpr std::type_identity<ActiveTagPresenter> tabs;
	// The second number of GroupPara orders the tabs. With 1 the pass comes before the chain's 2
	// and is the one shown; with 3 the chain is.
	for (const bool isPassShown : {true, false}) {
		UseTable("ActiveCenter",
				 "ID^ActiveName^ActiveIcon^ActiveUI^ActiveType^Time^Duration^RoundID^Position^GroupPara",
				 {"1^Pack_Chain^icon-lamp^EndlessGift^1002^204912010800^62^301^1^7;2;icon-pass;Events_Title;ActiveTag",
				  fmt::format("2^Pass_Name^icon-pass^ActiveSeasonPass^1003^204912010800^31^1^1^7;{};icon-pass",
							  isPassShown ? 1 : 3)});
		player.SetWallTime(newYear - 20);
		player.Start({});
		player.Wait(3);
		OperationActivityManager::Ins().OnClickActivityGroup(7);
		player.Wait(1);
		EXPECT_EQ(isOpen(pass), isPassShown);
		EXPECT_EQ(isOpen(chain), !isPassShown);
		// Starting 20 seconds before the end, 3 + 1 + 20 seconds lead 4 seconds past it. If the
		// pass was on show, the tabs close with it; if the chain was, both stay.
		player.Wait(20);
		EXPECT_FALSE(isOpen(pass));
		EXPECT_EQ(isOpen(chain), !isPassShown);
		EXPECT_EQ(isOpen(tabs), !isPassShown);
	}
}

TEST_F(Activities, OneBeginsAtItsDateOrSoManyDaysAfterTheFirst) {
	// Row 1 has a date of its own, row 2 begins three days after registration, and the -1 of row 3
	// means it never begins.
	UseTable("ActiveCenter", "ID^Time^RegisterDuration", {"1^204001010800^0", "2^^3", "3^^-1"});
	player.Start({});
	using Calendar = OperationActivityManager;
	EXPECT_EQ(Calendar::GetStartTimeByID(2), PlayerManager::Ins().GetRegistTimestamp() + 3 * SecondsPerDay);
	TimeManager::SetSeconds(Calendar::GetStartTimeByID(1) + 2 * SecondsPerDay + 5);
	// Days count from 0: two full days and five seconds give 2.
	EXPECT_EQ(Calendar::GetDayInActivity(1), 2);
	EXPECT_LT(Calendar::GetDayInActivity(3), 0) << "never";
}

}
