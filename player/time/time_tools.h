// Time as features need it: now in seconds, the tables' dates, dates as records keep them, and countdowns as texts.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "player/time/time_manager.h"

namespace Main::CommonTools {

// Since 1970-01-01 UTC, by the game clock.
int64_t GetUtcTimeStamp();
int64_t GetLocalUtcTimeStamp(); // by the machine's own clock

// UTC+8, in which tables write their dates, and in which the days of cards, gift packs and duels turn.
constexpr std::chrono::hours TableTimeZone{8};
// A table's date reads "yyyyMMddHHmm".
int64_t FormatUtc8Time(std::string_view time); // throws std::invalid_argument for any other text
std::string GetTodayDateStr();				   // "yyyy-MM-dd" in UTC+8

// Whether an activity that begins at a table's date is open to this player now. Days below 0: it never ends.
// `endTimestamp` is its end once it has begun for them, otherwise 0.
bool CheckActiveOpen(std::string_view startTime, int64_t &endTimestamp, int durationDays, int limitPlayerLv = 0,
					 int registerDays = 0);

// Records keep a date as [year, month, day, hour, minute, second]. A list that is none is logged and reads as the
// machine's local time.
DateTime TimeList2Date(const std::vector<int> &timeList);
std::vector<int> Date2TimeList(DateTime time);

std::string GetRemainFormatTime(int64_t totalSeconds);	 // "01:02:05"; from a day on, "1d 1h"
std::string GetFormatTime(int64_t totalSeconds);		 // "62:05"
std::string GetRemainFormatTimeWithTag(int64_t second);	 // the two largest units, in the language's own form
std::string Time2String(int64_t second, int length = 3); // the last so many parts of "100:02:05"
std::string TimeToResetText();							 // "New in 5h 12m": until the next day
std::string TimeString(int64_t time);					 // "07"

// Asleep: the game calls none of these.
int64_t GetUtcMilliTimeStamp();

}
