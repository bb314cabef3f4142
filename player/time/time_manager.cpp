#include "player/time/time_manager.h"

#include "data/event_ids.h"
#include "data/records/progress/level_data.h"
#include "data/system_define.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/events/app_events.h"
#include "framework/game.h"
#include "framework/scene/scene_manager.h"
#include "modes/arena/arena_season_pass_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/settings/setting_manager.h"
#include "player/time/stored_moments.h"
#include "player/time/time_tools.h"
#include "player/tools/number_tools.h"
#include "tasks/rules/task_manager.h"

using namespace JXLite;
using namespace Main::SystemDefine::PlayerPrefsDefine;

namespace Main {
namespace {

constexpr int64_t EarliestSetTime = 100001; // seconds; a clock before this was never set
constexpr double StampInterval = 60;		// seconds
constexpr double ReturnDelay = 1;			// seconds that the clock leaves the server to answer after a return
constexpr double LargestDrift = 60;			// seconds; a machine's clock that moves further has been set
constexpr int DaysPerWeek = 7;

engine::Preferences &Preferences() {
	return Game::Current().engine.preferences;
}
double RealNow() {
	return Game::Current().engine.clock.Now(engine::TimeKind::Real);
}
double MachineLead() {
	return Game::Current().engine.clock.WallNow() - RealNow();
}
bool IsLocalTime() {
	return VadoZavu::Settings().IsOpenGM && Preferences().GetInt(TimeManager::IsLocalTimeKey) == 1;
}

void StampOffLineTime() {
	Preferences().SetInt(OffLineTime, SaturateToInt(TimeManager::GetCurSeconds()));
}

// Only the time away from a running battle is summed.
void AddOffLineTime() {
	const BaseScene *scene = VadoZavu::SceneMgr().CurScene();
	if (!scene || scene->Type() != SceneType::DOvid)
		return;
	const int64_t now = TimeManager::GetCurSeconds();
	const int64_t away = now - Preferences().GetInt(OffLineTime, SaturateToInt(now));
	Preferences().SetInt(TotalOffTime, SaturateToInt(Preferences().GetInt(TotalOffTime) + away));
}

void RestockDailyGiftPacks() {
	constexpr int limitedByDay = 2;
	for (const ShopGiftPackCfg &pack : VadoZavu::TableMgr().GetTable<ShopGiftPackCfg>())
		if (pack.LimitType == limitedByDay)
			PlayerManager::Ins().UpdateGiftTimes(pack.ID, 0);
}

}

int64_t TimeManager::GetCurSeconds() {
	const TimeManager &clock = Ins();
	if (clock._correction == Correction::None)
		GetServerSceonds();
	return clock._seconds >= EarliestSetTime ? clock._seconds : CommonTools::GetLocalUtcTimeStamp();
}

int64_t TimeManager::Seconds2NextDay() {
	TimeManager &clock = Ins();
	if (clock._seconds2NextDay == 0)
		clock.SetSceondsNextDay();
	return clock._seconds2NextDay;
}

int TimeManager::DayOfWeek(int day) {
	return static_cast<int>(std::chrono::weekday(std::chrono::sys_days(std::chrono::days(day))).iso_encoding()) - 1;
}

bool TimeManager::IsDifWeek(int day1, int day2) {
	const int earlier = std::min(day1, day2), later = std::max(day1, day2);
	return later - earlier >= DaysPerWeek || DayOfWeek(later) < DayOfWeek(earlier);
}

std::string TimeManager::FormatTime(int64_t totalSeconds) {
	return CommonTools::GetFormatTime(totalSeconds);
}

void TimeManager::SetSeconds(int64_t serverSeconds) {
	TimeManager &clock = Ins();
	clock._correction = Correction::Known;
	clock._seconds = IsLocalTime() ? CommonTools::GetLocalUtcTimeStamp() : serverSeconds;
	// Whatever time has passed uncounted is in the new value.
	clock._timer = 0;
	clock._countedUntil = std::max(clock._countedUntil, RealNow());
	clock._machineLead = MachineLead();
	clock.SetSceondsNextDay();
}

engine::Task<> TimeManager::GetServerSceonds() {
	const int64_t seconds = co_await AskForTime();
	SetSeconds(seconds);
}

engine::Task<int64_t> TimeManager::AskForTime() {
	if (Ins()._correction == Correction::None)
		Ins()._correction = Correction::Asked;
	if (IsLocalTime())
		co_return CommonTools::GetLocalUtcTimeStamp();
	co_return co_await JXLite::VadoZavu::ServerTimeAsync();
}

void TimeManager::SetSceondsNextDay() {
	_seconds2NextDay = (int64_t{Today()} + 1) * SecondsPerDay;
}

void TimeManager::CheckDayEnd(int64_t dayEnd) {
	if (GetCurSeconds() < dayEnd)
		return;
	SetSceondsNextDay(); // first, so that whoever refreshes a countdown sees the new day's end
	VadoZavu::StrEventMgr().Notify(JXLiteEventConfig::Time::DailyChange);
}

void TimeManager::Init() {
	SetSceondsNextDay();
	ProofTimeCallback();
}

// Start-up has set the clock, so a new day's first start changes the day in here, before the later managers' Init.
engine::Task<> TimeManager::ProofTimeCallback() {
	const auto isKnown = [this] { return _correction == Correction::Known; };
	co_await engine::Until(isKnown);
	AddOffLineTime();
	if (Today() != PlayerManager::Ins().PlayerData.LastLoginTime)
		VadoZavu::StrEventMgr().Notify(JXLiteEventConfig::Time::DailyChange);
}

// Counts real time, stalls included, but a second a frame at most: nobody who watches the clock sees it skip.
void TimeManager::OnUpdate() {
	const double passed = RealNow() - _countedUntil;
	if (!_isAppFocus || passed <= 0)
		return;
	_countedUntil = RealNow();
	_timer += passed;
	_resTimer += passed;
	if (_timer >= 1) {
		_timer -= 1;
		++_seconds;
		CheckDayEnd(Seconds2NextDay());
	}
	if (_resTimer >= StampInterval) {
		_resTimer -= StampInterval;
		StampOffLineTime();
	}
	if (std::abs(MachineLead() - _machineLead) > LargestDrift) {
		_machineLead = MachineLead(); // once, however long the answer takes
		CatchUp();
	}
}

void TimeManager::OnApplicationFocus(bool hasFocus) {
	_isAppFocus = hasFocus;
	if (!hasFocus) {
		StampOffLineTime();
		return;
	}
	_countedUntil = RealNow() + ReturnDelay;
	CatchUp();
	VadoZavu::EventMgr().SendMessage(EventConfig::AppFocusOn);
	AddOffLineTime();
}

// However many days have passed meanwhile, one change is announced.
engine::Task<> TimeManager::CatchUp() {
	const int64_t seconds = co_await AskForTime();
	const int64_t dayEnd = Seconds2NextDay(); // only now: the day may have changed while the server took its time
	SetSeconds(seconds);
	StoredMoments::SetRight();
	TaskManager::Ins().CatchUpEvenings();
	CheckDayEnd(dayEnd);
}

void TimeManager::OnDailyChange() {
	const bool isNewWeek = BeginsWeek(PlayerManager::Ins().PlayerData.LastLoginTime); // before that becomes today
	PlayerManager::Ins().DailyChange();
	VadoZavu::EventMgr().SendMessage(EventConfig::OnLogin);
	TaskManager::Ins().ResetPeriodicTask(true, isNewWeek);
	SimDataManager::Ins().LevelDB().ResetPatrolTimes();
	RestockDailyGiftPacks();
	SettingManager::Ins().DailyChange();
	ArenaSeasonPassManager::Ins().ResetDaily();
	VadoZavu::EventMgr().SendMessage(EventConfig::DailyChange);
}

}
