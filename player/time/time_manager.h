#pragma once

#include <chrono>
#include <cstdint>
#include <string>

#include "engine/async/task.h"
#include "framework/base_manager.h"

namespace Main {

// An instant of the game clock: whole seconds, UTC. `DateTime{}` is 1970-01-01 00:00.
using DateTime = std::chrono::sys_seconds;

constexpr int SecondsPerMinute = 60, SecondsPerHour = 3600, SecondsPerDay = 86400;

// The one clock of everything outside a battle: the server's time, counted on by the frames. A machine's clock that is
// turned while the game runs is no more than a reason to ask the server again. Days begin at 00:00 UTC and weeks on
// Monday; each new day is announced to all managers, and this one then gives back the day's allowances.
class TimeManager : public BaseManager<TimeManager> {
public:
	TimeManager() : BaseManager(35) {}

	static constexpr DateTime RefDateTime{};
	static constexpr const char *IsLocalTimeKey = "IsLocalTime"; // a developer's preference; 1: the machine's clock

	static int64_t GetCurSeconds(); // since RefDateTime
	static DateTime GetCurDateTime() { return RefDateTime + GetCurTimeSpan(); }
	static std::chrono::seconds GetCurTimeSpan() { return std::chrono::seconds(GetCurSeconds()); }
	static int Today() { return static_cast<int>(GetCurSeconds() / SecondsPerDay); } // days since RefDateTime
	static int64_t Seconds2NextDay();												 // the instant at which today ends
	static int GetSeconds2NextDay() { return static_cast<int>(Seconds2NextDay() - GetCurSeconds()); }
	static bool IsAppFocus() { return Ins()._isAppFocus; } // false while minimised or asleep

	static int DayOfWeek(int day); // Monday 0 to Sunday 6
	static bool IsDifWeek(int day1, int day2);
	// Whether a change to today also brings new weekly tasks: always on a Monday.
	static bool BeginsWeek(int lastLoginDay) { return DayOfWeek(Today()) == 0 || IsDifWeek(lastLoginDay, Today()); }
	static std::string FormatTime(int64_t totalSeconds); // "62:05"

	// Corrections. Neither announces a new day.
	static void SetSeconds(int64_t serverSeconds);
	static engine::Task<> GetServerSceonds();

	void Init() override;
	void OnUpdate() override;
	void OnApplicationFocus(bool hasFocus) override;
	void OnDailyChange() override;

private:
	enum class Correction { None, Asked, Known };

	static engine::Task<int64_t> AskForTime();
	void SetSceondsNextDay();
	void CheckDayEnd(int64_t dayEnd);
	engine::Task<> ProofTimeCallback();
	engine::Task<> CatchUp();

	int64_t _seconds = 0, _seconds2NextDay = 0;
	Correction _correction = Correction::None;
	bool _isAppFocus = true;
	double _timer = 0, _resTimer = 0; // seconds gathered towards the next whole one, and the next offline stamp
	double _countedUntil = 0;		  // the engine's real time; ahead of it while the clock waits after a return
	double _machineLead = 0;		  // of the machine's clock over that time, when this one was last set
};

}
