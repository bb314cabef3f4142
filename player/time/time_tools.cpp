/*
 * Converts between seconds, the tables' twelve-digit dates, six-part date lists and countdown
 * texts. Both forms of date pass through MakeDate, which refuses impossible ones; ReadTableDate
 * then takes off the tables' offset, so that its result can be compared with GetUtcTimeStamp.
 * Date2TimeList goes the other way without any shift, so a caller who wants another zone adds its
 * offset first. The countdown functions share the small division helpers and treat negative spans
 * as zero.
 */
#include "player/time/time_tools.h"

#include <algorithm>
#include <ctime>
#include <optional>
#include <stdexcept>

#include "framework/device_clock.h"
#include "framework/jxlite_log.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"

using namespace std::chrono;
using JXLite::JXLiteLog;

namespace Main::CommonTools {
namespace {

constexpr size_t TimeListLength = 6;

// Not wrapped at 24: 360125 seconds are 100 hours, with 2 minutes and 5 seconds from the two
// helpers below.
int64_t Hours(int64_t total) {
	return total / SecondsPerHour;
}
int64_t MinutesOfHour(int64_t total) {
	return total % SecondsPerHour / SecondsPerMinute;
}
int64_t SecondsOfMinute(int64_t total) {
	return total % SecondsPerMinute;
}

// Nothing for a date that no calendar has.
std::optional<DateTime> MakeDate(std::span<const int> parts) {
	constexpr std::pair<int, int> ranges[TimeListLength] = {{1, 9999}, {1, 12}, {1, 31}, {0, 23}, {0, 59}, {0, 59}};
	if (parts.size() < TimeListLength)
		return std::nullopt;
	// The ranges are checked before the calendar types are built, because chrono's month and day
	// can't hold every int. Parts after the sixth are ignored.
	for (size_t i = 0; i < TimeListLength; ++i)
		if (parts[i] < ranges[i].first || parts[i] > ranges[i].second)
			return std::nullopt;
	const year_month_day date = year(parts[0]) / parts[1] / parts[2];
	// 30 February passes the ranges and is refused here.
	if (!date.ok())
		return std::nullopt;
	return sys_days(date) + hours(parts[3]) + minutes(parts[4]) + seconds(parts[5]);
}

std::optional<int64_t> ReadTableDate(std::string_view text) {
	const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
	// std::stoi would also take a sign or leading blanks, so only digits may reach it; four of
	// them at most can't overflow.
	if (text.size() != std::string_view("yyyyMMddHHmm").size() || !std::ranges::all_of(text, isDigit))
		return std::nullopt;
	const auto number = [&](size_t at, size_t digits) { return std::stoi(std::string(text.substr(at, digits))); };
	const auto date = MakeDate(std::array{number(0, 4), number(4, 2), number(6, 2), number(8, 2), number(10, 2), 0});
	if (!date)
		return std::nullopt;
	// "202401010000" becomes 2023-12-31 16:00 UTC.
	return (*date - TableTimeZone - TimeManager::RefDateTime).count();
}

DateTime LocalNow() {
	const std::time_t now = GetLocalUtcTimeStamp();
	std::tm local{};
	localtime_r(&now, &local);
	// With the zone's offset added, Date2TimeList, which splits as UTC, yields the local wall
	// clock.
	return DateTime(seconds(now + local.tm_gmtoff));
}

}

int64_t GetUtcTimeStamp() {
	return TimeManager::GetCurSeconds();
}
int64_t GetUtcMilliTimeStamp() {
	return milliseconds(TimeManager::GetCurTimeSpan()).count();
}
int64_t GetLocalUtcTimeStamp() {
	return JXLite::DeviceClock::Now();
}

int64_t FormatUtc8Time(std::string_view time) {
	if (const std::optional<int64_t> instant = ReadTableDate(time))
		return *instant;
	throw std::invalid_argument(fmt::format("\"{}\" is no date of the form yyyyMMddHHmm", time));
}

std::string GetTodayDateStr() {
	const std::vector<int> today = Date2TimeList(TimeManager::GetCurDateTime() + TableTimeZone);
	return fmt::format("{:04}-{:02}-{:02}", today[0], today[1], today[2]);
}

bool CheckActiveOpen(std::string_view startTime, int64_t &endTimestamp, int durationDays, int limitPlayerLv,
					 int registerDays) {
	// Set first, so that each return before the end is computed leaves 0.
	endTimestamp = 0;
	PlayerManager &player = PlayerManager::Ins();
	if (startTime.empty() || player.GetLv() < limitPlayerLv)
		return false;
	const int64_t now = GetUtcTimeStamp();
	// Counts full spans of 24 hours from the moment of registration, not calendar days.
	if (registerDays > 0 && now < player.GetRegistTimestamp() + int64_t{registerDays} * SecondsPerDay)
		return false;
	const std::optional<int64_t> start = ReadTableDate(startTime);
	if (!start) {
		JXLiteLog::LogError("CheckActiveOpen 时间格式错误 ", startTime);
		return false;
	}
	if (now < *start)
		return false;
	if (durationDays < 0)
		return true;
	// The end itself is already outside. An activity that is over returns false but still reports
	// its past end, and 0 days give an end equal to the start.
	endTimestamp = *start + int64_t{durationDays} * SecondsPerDay;
	return now < endTimestamp;
}

DateTime TimeList2Date(const std::vector<int> &timeList) {
	if (const std::optional<DateTime> date = MakeDate(timeList))
		return *date;
	JXLiteLog::LogError("检查转换的时间");
	return LocalNow();
}

std::vector<int> Date2TimeList(DateTime time) {
	// floor rounds towards the past, so the time of day stays from 0 to 86399 even before 1970.
	const sys_days midnight = floor<days>(time);
	const year_month_day date(midnight);
	const int64_t ofDay = (time - midnight).count();
	return {static_cast<int>(date.year()),
			static_cast<int>(static_cast<unsigned>(date.month())),
			static_cast<int>(static_cast<unsigned>(date.day())),
			static_cast<int>(Hours(ofDay)),
			static_cast<int>(MinutesOfHour(ofDay)),
			static_cast<int>(SecondsOfMinute(ofDay))};
}

std::string GetRemainFormatTime(int64_t totalSeconds) {
	if (totalSeconds < SecondsPerDay)
		return Time2String(totalSeconds);
	std::string text = std::to_string(totalSeconds / SecondsPerDay) + Tr("Tag_Day");
	// 90000 seconds give 1 day and 1 hour, 88200 only 1 day: minutes are dropped and a zero hour
	// is left out.
	if (const int64_t hoursOfDay = Hours(totalSeconds % SecondsPerDay); hoursOfDay > 0)
		text += std::to_string(hoursOfDay) + Tr("Tag_Hour");
	return text;
}

std::string GetFormatTime(int64_t totalSeconds) {
	totalSeconds = std::max<int64_t>(totalSeconds, 0);
	return TimeString(totalSeconds / SecondsPerMinute) + ":" + TimeString(SecondsOfMinute(totalSeconds));
}

std::string GetRemainFormatTimeWithTag(int64_t second) {
	second = std::max<int64_t>(second, 0);
	const std::string mm = TimeString(MinutesOfHour(second)), ss = TimeString(SecondsOfMinute(second));
	if (second >= SecondsPerHour)
		return Tr("PROGRESSBAR_H_M", TimeString(Hours(second)), mm);
	return second >= SecondsPerMinute ? Tr("PROGRESSBAR_M_S", mm, ss) : Tr("FOODPRODUCTIONWIN_S", ss);
}

std::string Time2String(int64_t second, int length) {
	second = std::max<int64_t>(second, 0);
	if (length == 1)
		return TimeString(SecondsOfMinute(second));
	// GetFormatTime lets minutes run past 59, so the hours are taken off first. Lengths other than
	// 1 and 2 give all three parts.
	const std::string withinHour = GetFormatTime(second % SecondsPerHour);
	return length == 2 ? withinHour : TimeString(Hours(second)) + ":" + withinHour;
}

std::string TimeToResetText() {
	const int seconds = std::max(TimeManager::GetSeconds2NextDay(), 0);
	return Tr("SHOP_REFRESH_TIME", Hours(seconds), MinutesOfHour(seconds));
}

std::string TimeString(int64_t time) {
	return fmt::format("{:02}", time);
}

}
