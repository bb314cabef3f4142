/*
 * Checks how item counts change and what follows from a change: events, running totals, levels,
 * tickets, check-ins and the daily copy. The fixture sets a fixed clock and small tables before
 * the game starts, then adds listeners that write event ids into one shared list. A test usually
 * puts a count in place with Hold, acts through the item manager, and reads the events with Heard,
 * which also empties the list. Time passes by moving the clock in whole days or by dating a record
 * back.
 */
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/records/heroes/technology_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/check_in_data.h"
#include "data/records/progress/intraday_data.h"
#include "data/records/progress/items_data.h"
#include "data/records/progress/level_data.h"
#include "data/records/progress/main_task_data.h"
#include "framework/scene/scene_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/items/ticket_regeneration.h"
#include "player/profile/player_manager.h"
#include "player/time/time_manager.h"
#include "tests/support/own_tables.h"

#include <deque>

using namespace JXLite;
using namespace Main;
using GameConfig::Diamond;
using GameConfig::Exp;
using GameConfig::Gold;
using GameConfig::Ticket;

namespace {

constexpr int Key = 100201, ChoiceGift = 108101, Box = 108001;
// Midday leaves twelve hours on either side, so the offsets of an hour or so used below stay
// within the same day.
constexpr int64_t Noon = 20458LL * SecondsPerDay + 12 * SecondsPerHour;

using Events = std::vector<int>;

// Hear is told nothing about the event, so each Ear carries its id. All of them write to the same
// list, which is what makes the order across different events visible.
struct Ear {
	int id;
	Events &heard;
	void Hear() { heard.push_back(id); }
};

// Has nothing in it but a name, a path and a type; the type is what the experience test depends
// on.
template <SceneType type> struct EmptyScene : BaseScene {
	void ConfigScene() override {
		_name = type == SceneType::SimScene ? "Main" : "DOvid";
		_path = "Scenes/Main";
		_type = type;
	}
};

class ItemsTest : public OwnTablesTest {
protected:
	void SetUp() override {
		player.SetWallTime(Noon);
		UseTable("TaskDailyWeekly", "ID^TaskType^TaskID^TaskItem", {}); // tasks would answer spending with events
		// Exp is what it takes to leave that level: 100 and 120 lead from level 1 to 3. Row 4 is
		// the last, so its 10 buys nothing.
		UseTable("PlayerExp", "ID^Exp", {"1^100", "2^120", "3^500", "4^10"});
		// Kind 1 counts visits for ever, kind 2 calendar days for one cycle. Both have three days.
		UseTable("CheckInComplex", "ID^CheckInType^GroupID^DayType^RefreshTime", {"1^1^1^2^99", "2^2^1^1^0"});
		UseTable("CheckInDay", "ID^GroupID^Loop^DayTime^DayReward",
				 {"1^1^1^1^10941", "2^1^1^2^10942", "3^1^1^3^10943"});
		// Listeners are added only after the start and half a second of play, so events sent by
		// then are not in the list.
		GameTest::SetUp();
		player.Wait(0.5);
		// The listeners are registered by reference. A deque leaves its earlier elements where
		// they are as it grows, while a vector could move them.
		for (const int id : {501, 502, 701, 702, 703, 704, 709, 905, 907, 909, 913, 1401, 1501})
			VadoZavu::EventMgr().AddListener(id, _ears.emplace_back(Ear{id, _heard}), &Ear::Hear);
	}
	// Stops the game while _ears and _heard still exist; they are destroyed with the fixture,
	// after TearDown.
	void TearDown() override { player.Stop(); }

	template <class Record> static Record &Saved() { return VadoZavu::DBMgr().Load<Record>(); }
	static SimDataManager &Items() { return SimDataManager::Ins(); }
	static int Held(int id) { return Items().GetResItemNum(id); }
	// Writes the record itself, past the item manager, so it sends none of the events listened
	// for.
	static void Hold(int id, int count) { Saved<ItemsData>().ResetItemNum(id, count); }
	static void GoToDay(int day) { TimeManager::SetSeconds(Noon + day * SecondsPerDay); }
	Events Heard() { return std::exchange(_heard, {}); }
	// Waits for the scene to load and throws away the events heard until then, so the next Heard
	// starts clean.
	template <SceneType type> void Enter() {
		VadoZavu::SceneMgr().LoadScene<EmptyScene<type>>();
		player.Wait(0.3);
		Heard();
	}

private:
	Events _heard;
	std::deque<Ear> _ears;
};

}

// Gains send 905 and spending sends 913, and a change of 0 goes the way of spending. Diamonds add
// 1501 at 1999 but not at 2000. A refused change returns the old count and sends nothing; the
// smallest int is among them because it has no positive counterpart.
TEST_F(ItemsTest, AChangeIsCountedTalliedAndToldInOrder) {
	const struct {
		int id, held, change, after;
		Events events;
	} cases[] = {
		{Gold, 100, 50, 150, {905, 701, 1401}},
		{Key, 0, 2, 2, {701, 905, 701, 1401}},
		{Ticket, 30, 5, 35, {704, 905, 701, 1401}},
		{ChoiceGift, 0, 1, 1, {709, 701, 905, 701, 1401}},
		{Gold, 100, -100, 0, {913, 701, 1401}},
		{Gold, 100, 0, 100, {913, 701, 1401}},
		{Diamond, 2100, -100, 2000, {913, 701, 1401}},
		{Diamond, 2100, -101, 1999, {1501, 913, 701, 1401}},
		// Refused
		{Diamond, 100, -101, 100, {}},
		{ChoiceGift, 0, -1, 0, {}},
		{Box, 0, -1, 0, {}},
		{Exp, 5, -6, 5, {}},
		{Gold, 100, std::numeric_limits<int>::min(), 100, {}},
	};
	PlayerManager &tallies = PlayerManager::Ins();
	for (const auto &[id, held, change, after, events] : cases) {
		SCOPED_TRACE(fmt::format("{} of {}", change, id));
		Hold(id, held);
		// The totals run on from case to case, and Gold comes up several times, so only the
		// difference is compared.
		const int gained = tallies.GetAcquiredItemsNum(id), spent = tallies.GetCostItemsNum(id);
		EXPECT_EQ(Items().ChangeResItemNum(id, change, "Test", {.isShowSeniorReward = false}), after);
		EXPECT_EQ(Held(id), after);
		EXPECT_EQ(Heard(), events);
		EXPECT_EQ(tallies.GetAcquiredItemsNum(id) - gained, std::max(after - held, 0));
		EXPECT_EQ(tallies.GetCostItemsNum(id) - spent, std::max(held - after, 0));
	}
}

TEST_F(ItemsTest, ACountStopsAtItsLargestAndNoUnknownItemIsKept) {
	// Adding the largest int to gold already held would overflow an int, so the count must be
	// limited before it is stored.
	EXPECT_EQ(Items().ChangeResItemNum(Gold, std::numeric_limits<int>::max(), "Test"), EncryptUtils::MaxCount);
	Items().ChangeResItemNum(42, 1, "Test");
	EXPECT_EQ(Items().GetAllItems(), (std::vector<ItemsStruct>{{Gold, EncryptUtils::MaxCount}, {Ticket, 30}}));
}

TEST_F(ItemsTest, CostsArePaidWholeOrNotAtAll) {
	Hold(Gold, 100);
	Hold(Key, 1);
	// Refused in turn for too few keys, for two gold lines that only together exceed 100, for a
	// negative cost and for an unknown item. The gold line that could be paid must not be taken
	// either.
	const std::vector<ItemsStruct> tooMuch[] = {
		{{Gold, 50}, {Key, 2}}, {{Gold, 60}, {Gold, 60}}, {{Gold, 50}, {Key, -1}}, {{Gold, 50}, {42, 1}}};
	for (const auto &costs : tooMuch) {
		EXPECT_FALSE(Items().ConsumeResItemList(costs, "Test"));
		EXPECT_EQ(Held(Gold), 100);
		EXPECT_EQ(Held(Key), 1);
		EXPECT_EQ(Heard(), Events{});
	}
	// Lines for the same item are added up, 60 + 40, and spending exactly all that is held is
	// allowed.
	EXPECT_TRUE(Items().ConsumeResItemList({{Gold, 60}, {Key, 1}, {Gold, 40}}, "Test"));
	EXPECT_EQ(Held(Gold), 0);
	EXPECT_EQ(Held(Key), 0);
}

TEST_F(ItemsTest, ExperienceBecomesLevelsInTheHubAlone) {
	Enter<SceneType::DOvid>();
	// In this scene experience only piles up: 249 would be enough for two levels, yet the level
	// stays 1.
	EXPECT_EQ(Items().ChangeResItemNum(Exp, 249, "Test"), 249);
	EXPECT_EQ(PlayerManager::Ins().GetLv(), 1);
	EXPECT_EQ(Heard(), Events{});

	Enter<SceneType::SimScene>();
	// 250 pays 100 and 120 at once, which gives level 3 and leaves 30. The return value is what is
	// left after levelling.
	EXPECT_EQ(Items().ChangeResItemNum(Exp, 1, "Test"), 30);
	EXPECT_EQ(PlayerManager::Ins().GetLv(), 3);
	EXPECT_EQ(Heard(), (Events{501, 1401, 909, 907, 502}));

	// 1030 less 500 is 530. At the last level the remainder is kept and not spent.
	EXPECT_EQ(Items().ChangeResItemNum(Exp, 1000, "Test"), 530);
	EXPECT_EQ(PlayerManager::Ins().GetLv(), 4) << "the table has no level beyond";
}

// One ticket takes 1200 seconds and the limit is 30. After 5000 seconds four have grown and 200
// seconds count towards the next, so 1000 remain. At or above the limit there is nothing to wait
// for and the answer is 0.
TEST_F(ItemsTest, TicketsGrowBackUpToTheLimitAndAreNeverTakenAway) {
	const struct {
		int held;
		int64_t since;
		int after, secondsToNext;
	} cases[] = {
		{0, 0, 30, 0}, // a new player
		{10, Noon - 1199, 10, 1},
		{10, Noon - 1200, 11, 1200},
		{10, Noon - 5000, 14, 1000},
		{28, Noon - 3605, 30, 0},
		{35, Noon - 5000, 35, 0},
	};
	for (const auto &[held, since, after, secondsToNext] : cases) {
		SCOPED_TRACE(fmt::format("{} tickets since {}", held, since - Noon));
		// Play moves the clock on, so each case sets it back to the moment that its times are
		// measured from.
		GoToDay(0);
		Hold(Ticket, held);
		Items().LevelDB().UpdateTiming(since);
		TicketRegeneration::Credit();
		// The second call must add nothing: the first has to move the start of the period on by
		// the tickets it gave.
		TicketRegeneration::Credit();
		EXPECT_EQ(Held(Ticket), after);
		EXPECT_EQ(TicketRegeneration::SecondsToNextTicket(), secondsToNext);
	}
}

TEST_F(ItemsTest, HoweverTicketsAreSpentTheNextOneTakesAWholePeriod) {
	const std::function<void()> spends[] = {[] { EXPECT_TRUE(Items().TicketChanged(-5, "Test")); },
											[] { EXPECT_TRUE(Items().ConsumeResItemList({{Ticket, 5}}, "Test")); },
											[] { Items().ChangeResItemNum(Ticket, -5, "Test"); }};
	for (const auto &spend : spends) {
		Hold(Ticket, 30);
		// The period is dated a day back, which is 72 tickets' worth. If spending from a full
		// stock did not restart it, Credit would return all five at once.
		Items().LevelDB().UpdateTiming(Noon - SecondsPerDay);
		spend();
		TicketRegeneration::Credit();
		EXPECT_EQ(Held(Ticket), 25);
		EXPECT_EQ(TicketRegeneration::SecondsToNextTicket(), 1200);
	}
	// Below the limit the running period goes on: neither a refused spend nor a gained ticket
	// resets it, so 1000 of 1200 seconds are left.
	Items().LevelDB().UpdateTiming(TimeManager::GetCurSeconds() - 200);
	EXPECT_FALSE(Items().TicketChanged(-26, "Test"));
	EXPECT_TRUE(Items().TicketChanged(1, "Test"));
	EXPECT_EQ(Held(Ticket), 26);
	EXPECT_EQ(TicketRegeneration::SecondsToNextTicket(), 1000);
}

TEST_F(ItemsTest, CheckInsByVisitAllowGapsAndBeginAgainTheDayAfterTheLast) {
	CheckInData &book = Saved<CheckInData>();
	// Each entry is the day, the number earned and the cycle. Days 1 to 3 are missed without loss,
	// and the third check-in on day 5 still belongs to cycle 0; the next cycle begins on day 6.
	for (const auto &[day, earned, cycle] : {std::tuple{0, 1, 0}, {4, 2, 0}, {5, 3, 0}, {6, 1, 1}, {9, 2, 1}}) {
		GoToDay(day);
		EXPECT_EQ(book.GetCheckIn(1)->curLoop, cycle);
		EXPECT_TRUE(book.CanCheckIn(1));
		EXPECT_EQ(book.CheckIn(1), earned);
		EXPECT_EQ(book.GetCheckIn(1)->loopCount, cycle);
		EXPECT_FALSE(book.CanCheckIn(1));
		EXPECT_EQ(book.CheckIn(1), -1);
	}
	GoToDay(8);
	EXPECT_EQ(book.CheckIn(1), -1) << "the clock was turned back";
	EXPECT_EQ(book.CheckIn(3), -1);
	EXPECT_FALSE(book.GetCheckIn(3));

	// Saving first clears the pending changes, so a mark seen afterwards can only come from the
	// read.
	ASSERT_TRUE(VadoZavu::DBMgr().CheckSave());
	book.GetCheckIn(1);
	EXPECT_FALSE(book.CheckNeedSave()) << "a button that asks in every frame would put off saving for ever";
}

TEST_F(ItemsTest, CheckInsByCalendarLoseMissedDaysAndEndWithTheirLastCycle) {
	CheckInData &book = Saved<CheckInData>();
	// This kind answers with days since the start, counted from 0. Day 1 is missed, so day 2 gives
	// 2 and not 1.
	EXPECT_EQ(book.CheckIn(2), 0);
	GoToDay(2);
	EXPECT_TRUE(book.CanCheckIn(2));
	EXPECT_EQ(book.CheckIn(2), 2);
	GoToDay(3);
	EXPECT_FALSE(book.CanCheckIn(2));
	// Must be asked before GetCheckIn, which moves loopCount on to 1 and so uses up the refresh.
	EXPECT_TRUE(book.HasRefreshTime(2));
	EXPECT_EQ(book.GetCheckIn(2)->loopCount, 1);
	EXPECT_FALSE(book.HasRefreshTime(2));
	EXPECT_EQ(book.CheckIn(2), -1);
}

TEST_F(ItemsTest, ADayBeginsWithACopyOfTheTallies) {
	PlayerManager &manager = PlayerManager::Ins();
	const IntradayData &morning = manager.IntradayData;
	Items().ChangeResItemNum(Gold, 70, "Test");
	Items().ChangeResItemNum(Gold, -20, "Test");
	Saved<TechnologyData>().UnLockNormalTechs = PlayerDB::IdSet{{1, true}, {2, true}};
	Saved<TechnologyData>().UnLockSpecialTechs = PlayerDB::IdSet{{9, true}};
	// The copy is made here, so the 100 gold gained afterwards must not show in it. LoginDays is
	// copied before the new day is counted and stays one behind.
	manager.DailyChange();
	Items().ChangeResItemNum(Gold, 100, "Test");
	EXPECT_EQ(morning.GetItemsNum->at(Gold), 70);
	EXPECT_EQ(morning.CostItemsNum->at(Gold), 20);
	// Two normal and one special technology together make 3.
	EXPECT_EQ(morning.TalentCount, 3);
	EXPECT_EQ(manager.PlayerData.LoginDays - morning.LoginDays, 1);
}

TEST_F(ItemsTest, RecordsKeepTheirListsInBounds) {
	LevelData &level = Items().LevelDB();
	for (int battle = 1; battle <= 25; ++battle) {
		CombatLog report;
		report.PlayerCup = battle;
		level.UpdateCombatRecords(report);
		level.UpdateLevelBox(battle % 2);
	}
	// The newest report is in front and 20 are kept, so after 25 battles the last one is number 6.
	EXPECT_EQ(level.CombatLogs->front().PlayerCup, 25);
	EXPECT_EQ(level.CombatLogs->back().PlayerCup, 6);
	EXPECT_EQ(*level.LevelBox, (std::vector{1, 0}));

	MainTaskData &tasks = Saved<MainTaskData>();
	tasks.DailyTasks = MainTaskData::Tasks{{7, {.TaskID = 7}}};
	tasks.DailyReward = std::vector{false, false};
	const size_t errors = player.Errors().size();
	for (const int id : {7, 8})
		tasks.RefreshDailyTask(id, {.TaskID = id, .Progress = 3});
	for (const int stage : {-1, 1, 2})
		tasks.RefreshDailyReward(stage, true);
	EXPECT_EQ(tasks.DailyTasks->size(), 1u);
	EXPECT_EQ(tasks.DailyTasks->at(7).Progress, 3);
	EXPECT_EQ(*tasks.DailyReward, (std::vector{false, true}));
	// One error for task 8, which isn't in the list, and one each for stages -1 and 2, outside the
	// two rewards. Nothing is added for them.
	EXPECT_EQ(player.Errors().size() - errors, 3u);
}

TEST_F(ItemsTest, AWipeLeavesANewPlayer) {
	Items().ChangeResItemNum(Gold, 500, "Test");
	player.Wait(2);
	Items().CleanAllData();
	// The game runs on after the wipe, so old records written back late would show after the
	// restart. 2500 is the gold of a new player.
	player.Wait(7);
	player.Start({});
	player.Wait(0.5);
	EXPECT_EQ(Held(Gold), 2500);
}
