#include "data/event_ids.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/check_in_data.h"
#include "data/records/progress/level_data.h"
#include "framework/scene/scene_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "shop/daily_packs/daily_gift_packs.h"
#include "shop/month_card/month_card_tool.h"
#include "tasks/idle/afk_tool.h"
#include "tests/support/own_tables.h"

using namespace JXLite;
using namespace Main;
using namespace Main::CommonTools;

namespace {

constexpr int64_t Monday = 1780272000; // 2026-06-01 00:00 UTC
constexpr int64_t Day = SecondsPerDay, Noon = Day / 2;
constexpr int DailyPack = 9, OtherPack = 10;

struct Battle : BaseScene {
	void ConfigScene() override {
		_name = "DOvid";
		_path = "Scenes/Main";
		_type = SceneType::DOvid;
	}
};

class ClockTest : public OwnTablesTest, public engine::Living {
protected:
	std::string heard;

	void SetUp() override {
		AddRows("ShopGiftPack", {fmt::format("ID={} LimitType=2", DailyPack), fmt::format("ID={}", OtherPack)});
	}
	void StartAt(int64_t time) {
		player.Stop();
		player.SetWallTime(static_cast<double>(time));
		player.Start({});
		VadoZavu::EventMgr().AddListener(EventConfig::OnLogin, *this, &ClockTest::OnLogin);
		VadoZavu::EventMgr().AddListener(EventConfig::DailyChange, *this, &ClockTest::OnNewDay);
	}
	void OnLogin() { heard += fmt::format("log-in {}, ", Profile().LoginDays + 0); }
	void OnNewDay() { heard += fmt::format("{} h to go, ", (TimeManager::GetSeconds2NextDay() + 60) / SecondsPerHour); }
	void StayAway(double seconds) {
		player.Engine().sight.SetLost(true);
		player.Frame();
		const int64_t left = GetUtcTimeStamp();
		player.Engine().Step(seconds);
		player.Wait(2);
		EXPECT_EQ(GetUtcTimeStamp(), left) << "the clock stands still meanwhile";
		player.Engine().sight.SetLost(false);
		player.Wait(2);
	}

	static PlayerDB &Profile() { return PlayerManager::Ins().PlayerData; }
	static void UseUpTheDay() {
		Profile().AdGoldTimes = 3;
		SimDataManager::Ins().LevelDB().PatrolTimes = 3;
		PlayerManager::Ins().UpdateGiftTimes(DailyPack, 1);
		PlayerManager::Ins().UpdateGiftTimes(OtherPack, 1);
	}
	// Adverts, patrols, a daily pack, another pack
	static std::vector<int> Used() {
		return {Profile().AdGoldTimes, SimDataManager::Ins().LevelDB().PatrolTimes,
				PlayerManager::Ins().GetGiftTimes(DailyPack), PlayerManager::Ins().GetGiftTimes(OtherPack)};
	}
	const std::vector<int> usedUp{3, 3, 1, 1}, givenBack{0, 0, 0, 1};
};

}

TEST_F(ClockTest, MidnightChangesTheDayOnceEvenUnderAPausedBattle) {
	StartAt(Monday + Day - 3);
	UseUpTheDay();
	player.Engine().clock.timeScale = 0;
	player.Wait(2);
	EXPECT_EQ(Used(), usedUp);
	player.Wait(5);
	EXPECT_EQ(heard, "log-in 2, 24 h to go, ");
	EXPECT_EQ(Used(), givenBack);

	StartAt(Monday + Day + Noon);
	EXPECT_EQ(Profile().LoginDays, 2) << "that day was counted";
}

TEST_F(ClockTest, OnlyTheFirstStartOfADayGivesAllowancesBack) {
	StartAt(Monday + 10);
	UseUpTheDay();
	StartAt(Monday + Day - 10);
	EXPECT_EQ(Profile().LoginDays, 1);
	EXPECT_EQ(Used(), usedUp);
	StartAt(Monday + Day + 10);
	EXPECT_EQ(Profile().LoginDays, 2);
	EXPECT_EQ(Used(), givenBack);
	StartAt(Monday + 30 * Day);
	EXPECT_EQ(Profile().LoginDays, 3);
}

TEST_F(ClockTest, DaysThatPassWhileMinimisedAreOneChangeAndTheClockRunsOnUnderAPause) {
	StartAt(Monday + Noon);
	UseUpTheDay();
	player.Engine().clock.timeScale = 0;
	StayAway(SecondsPerHour);
	EXPECT_EQ(Used(), usedUp);
	StayAway(3 * Day);
	EXPECT_EQ(heard, "log-in 2, 11 h to go, ");
	EXPECT_EQ(Used(), givenBack);
	player.Wait(10);
	EXPECT_NEAR(static_cast<double>(GetUtcTimeStamp()), player.Engine().clock.WallNow(), 2.5);
}

TEST_F(ClockTest, OnlyTheTimeAwayFromABattleIsSummed) {
	StartAt(Monday);
	StayAway(100);
	EXPECT_EQ(player.Engine().preferences.GetInt("TotalOffTime"), 0);
	VadoZavu::SceneMgr().LoadScene<Battle>();
	player.Wait(3);
	StayAway(100);
	EXPECT_NEAR(player.Engine().preferences.GetInt("TotalOffTime"), 102, 2);
}

TEST_F(ClockTest, WeeksBeginOnMonday) {
	struct Case {
		int last, today; // days after a Monday
		bool isNewWeek;
	};
	const Case cases[] = {{0, 6, false}, {2, 3, false}, {6, 7, true}, {5, 9, true},
						  {2, 9, true},	 {1, 10, true}, {7, 7, true}, {8, 6, true}};
	StartAt(Monday);
	for (const auto &[last, today, isNewWeek] : cases) {
		TimeManager::SetSeconds(Monday + today * Day + Noon);
		EXPECT_EQ(TimeManager::BeginsWeek(static_cast<int>(Monday / Day) + last), isNewWeek) << last << " " << today;
	}
}

TEST_F(ClockTest, AStallIsCaughtUpAndAMachinesClockThatIsSetIsFollowed) {
	StartAt(Monday);
	player.Engine().Step(3.5);
	EXPECT_EQ(GetUtcTimeStamp(), Monday + 1);
	player.Wait(0.2);
	EXPECT_EQ(GetUtcTimeStamp(), Monday + 3);
	for (const int64_t time : {Monday + 5 * Day + Noon, Monday + Noon}) {
		player.SetWallTime(static_cast<double>(time));
		player.Frame();
		EXPECT_EQ(GetUtcTimeStamp(), time);
	}
	EXPECT_EQ(heard, "log-in 2, 12 h to go, ");

	player.Engine().preferences.SetInt(TimeManager::IsLocalTimeKey, 1);
	TimeManager::SetSeconds(Monday);
	EXPECT_EQ(GetUtcTimeStamp(), Monday) << "a player can write that preference too";
	player.Start({{"IsOpenGM", true}});
	player.Engine().preferences.SetInt(TimeManager::IsLocalTimeKey, 1);
	TimeManager::SetSeconds(Monday - Day);
	EXPECT_EQ(GetUtcTimeStamp(), CommonTools::GetLocalUtcTimeStamp()) << "unless a developer asks for it";
}

TEST_F(ClockTest, AClockFromBeforeTheGameGoesOnFromTheLastMinute) {
	constexpr int64_t year2000 = 946684800, firstDay = 1767225600;
	StartAt(year2000);
	EXPECT_EQ(GetUtcTimeStamp(), firstDay);
	PlayerManager::Ins().SetSevenUnlockTime(false);

	StartAt(Monday);
	EXPECT_EQ(PlayerManager::Ins().GetRegistTimestamp(), Monday);
	EXPECT_EQ(PlayerManager::Ins().GetSevenTime().count(), 0);
	player.Wait(61);
	StartAt(year2000);
	EXPECT_NEAR(static_cast<double>(GetUtcTimeStamp()), Monday + 60, 1);
	EXPECT_EQ(Profile().LoginDays, 2);
}

TEST_F(ClockTest, NobodyWaitsForADayThatWasStampedAhead) {
	constexpr int book = 1, smallestOffer = 1;
	using enum DailyGiftPackType;
	StartAt(Monday + 1400 * Day);
	PlayerManager::Ins().SetSevenUnlockTime(true);
	PlayerManager::Ins().BuyFirstRecharge(smallestOffer);
	VadoZavu::DBMgr().Load<CheckInData>().CheckIn(book);
	SimDataManager::Ins().LevelDB().UpdateAFKTiming(TimeManager::GetCurSeconds() - AFKTool::AccumulatedLimit());
	EXPECT_FALSE(AFKTool::GetAFkRewards().empty());
	DailyGiftPacks::UpdateRefreshTime();
	MonthCardTool::AddMonthCard(SystemDefine::MonthCardType::Diamond, SystemDefine::MonthCardDurationType::Forever);
	MonthCardTool::UpdateExtraCupReceiveTime();
	MonthCardTool::UpdateFailedCupProtectTime();

	StartAt(Monday + Noon);
	EXPECT_EQ(PlayerManager::Ins().GetSevenTime().count(), 0);
	EXPECT_EQ(PlayerManager::Ins().CheckReceiveFirstReward(smallestOffer, 0), FirstRechargeState::CanReceive);
	EXPECT_LE(DailyGiftPacks::GetPartRemainTime(DailyGiftPack), Day);
	EXPECT_TRUE(MonthCardTool::CheckExtraCupCanReceive());
	EXPECT_TRUE(MonthCardTool::CheckFailedCupProtect());
	EXPECT_FALSE(VadoZavu::DBMgr().Load<CheckInData>().CanCheckIn(book)) << "it counts for today";
	EXPECT_TRUE(AFKTool::GetAFkRewards().empty()) << "the night begins anew";

	StartAt(Monday + Day + Noon);
	EXPECT_TRUE(VadoZavu::DBMgr().Load<CheckInData>().CanCheckIn(book));
	EXPECT_TRUE(AFKTool::AFKReddot());
	EXPECT_EQ(MonthCardTool::CheckMonthCardCanReceive(), 1);

	// The evenings begin with the registration once its day has come.
	StartAt(Monday + 1400 * Day + 10);
	EXPECT_EQ(PlayerManager::Ins().GetSevenTime().count(), 10);
}

TEST_F(ClockTest, AWrongClockCostsNoLanternCardADayOrAPayment) {
	using SystemDefine::MonthCardType;
	using enum SystemDefine::MonthCardDurationType;
	struct Visit {
		int day; // as the clock has it
		std::optional<SystemDefine::MonthCardDurationType> bought = {};
	};
	const struct {
		const char *name;
		std::vector<Visit> visits;
		int lastDay, payments;
	} cases[] = {
		{"bought ahead", {{1400, Week}, {0}}, 7, 7},
		{"bought ahead twice", {{1400, Week}, {1420, Week}, {0}}, 7, 14},
		{"bought ahead, and that day comes", {{20, Month}, {0}, {10}, {19}, {20}, {21}}, 31, 30},
		{"in order", {{0, Month}, {20}, {0}}, 30, 30},
		{"in order, extended afterwards", {{0, Month}, {20}, {0, Week}}, 37, 37},
		{"in order, extended ahead", {{0, Month}, {20, Week}, {0}}, 37, 37},
		{"in order, bought anew far ahead", {{0, Month}, {1400, Week}, {0}}, 37, 37},
		{"in order, the clock behind for a while", {{0, Season}, {-30}, {-90}, {1}}, 90, 90},
	};
	for (const auto &[name, visits, lastDay, payments] : cases) {
		SCOPED_TRACE(name);
		int paid = 0;
		int64_t now = 0;
		const auto visit = [&](int day) {
			StartAt(now = Monday + day * Day + Noon);
			const int owed = MonthCardTool::CheckMonthCardCanReceive();
			paid += owed;
			if (owed > 0)
				Profile().LastDiamondMonthCardReceiveTime =
					std::min(now, MonthCardTool::GetDeadline(MonthCardType::Diamond));
		};
		for (const auto &[day, bought] : visits) {
			visit(day);
			if (bought) {
				paid += !MonthCardTool::IsMonthCardValid(MonthCardType::Diamond);
				MonthCardTool::AddMonthCard(MonthCardType::Diamond, *bought);
			}
		}
		EXPECT_NEAR(MonthCardTool::GetDeadline(MonthCardType::Diamond), Monday + lastDay * Day + Noon, 60);
		visit(lastDay + 1);
		EXPECT_EQ(paid, payments);

		Profile().DiamondMonthCardDeadline = 0;
		Profile().LastDiamondMonthCardReceiveTime = 0;
		Profile().DiamondMonthCardHistory = MonthCardHistory();
	}
}

TEST_F(ClockTest, ActivitiesOpenByDateLevelAndDaysSinceRegistering) {
	constexpr int64_t start = Monday - 8 * SecondsPerHour, end = start + 7 * Day;
	struct Case {
		int64_t now;
		int days, level, registerDays;
		bool isOpen;
		int64_t end;
	};
	const Case cases[] = {
		{start - 1, 7, 0, 0, false, 0},
		{start, 7, 1, 0, true, end},
		{end - 1, 7, 0, 0, true, end},
		{end, 7, 0, 0, false, end},
		{end, -1, 0, 0, true, 0},
		{start, 7, 2, 0, false, 0},
		{Monday + 3 * Day - 1, 7, 0, 3, false, 0},
		{Monday + 3 * Day, 7, 0, 3, true, end},
	};
	StartAt(Monday);
	int64_t endsAt = -1;
	for (const Case &c : cases) {
		SCOPED_TRACE(&c - cases);
		TimeManager::SetSeconds(c.now);
		EXPECT_EQ(CheckActiveOpen("202606010000", endsAt, c.days, c.level, c.registerDays), c.isOpen);
		EXPECT_EQ(endsAt, c.end);
	}
	for (const char *noDate : {"2024010100", "202302290000", "202401012400", "2024-1-10000"}) {
		EXPECT_FALSE(CheckActiveOpen(noDate, endsAt, -1));
		EXPECT_EQ(player.Errors().back(), std::string("CheckActiveOpen 时间格式错误 ") + noDate);
		EXPECT_THROW(FormatUtc8Time(noDate), std::invalid_argument);
	}
}

TEST_F(ClockTest, DatesAndCountdownsAreWrittenAsPlayersAndSavesKnowThem) {
	StartAt(Monday - SecondsPerHour);
	EXPECT_EQ(GetTodayDateStr(), "2026-06-01");
	const std::vector leapDay{2024, 2, 29, 23, 59, 59};
	EXPECT_EQ(TimeList2Date(leapDay), DateTime(std::chrono::seconds(1709251199)));
	EXPECT_EQ(Date2TimeList(TimeList2Date(leapDay)), leapDay);
	TimeList2Date({2024, 2, 29, 23, 59});
	EXPECT_EQ(player.Errors().back(), "检查转换的时间");

	const std::pair<std::string, const char *> texts[] = {
		{GetRemainFormatTime(-5), "00:00:00"},	   {GetRemainFormatTime(86399), "23:59:59"},
		{GetRemainFormatTime(89999), "1d "},	   {GetRemainFormatTime(90000), "1d 1h"},
		{TimeManager::FormatTime(3725), "62:05"},  {GetRemainFormatTimeWithTag(9), "09s"},
		{GetRemainFormatTimeWithTag(65), "01:05"}, {GetRemainFormatTimeWithTag(90060), "25h 01m"},
		{Time2String(360000, 0), "100:00:00"},	   {Time2String(3725, 2), "02:05"},
	};
	for (const auto &[text, expected] : texts)
		EXPECT_EQ(text, expected);
}
