#pragma once

// The calendars of the modes that have seasons. A row of any of them has `StartTime`, a table's date, and `EndTime`,
// its length in days. The look-ups walk the rows in the order in which they are given.

#include <algorithm>
#include <cstdint>
#include <vector>

#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/time/time_tools.h"

namespace Main::SeasonCalendar {

template <class Season> int64_t StartOf(const Season &season) {
	return CommonTools::FormatUtc8Time(season.StartTime);
}

template <class Season> int64_t EndOf(const Season &season) {
	return StartOf(season) + int64_t{season.EndTime} * SecondsPerDay;
}

template <class Season> std::vector<const Season *> InTableOrder() {
	std::vector<const Season *> seasons;
	for (const Season &season : JXLite::VadoZavu::TableMgr().GetTable<Season>())
		seasons.push_back(&season);
	return seasons;
}

template <class Season> std::vector<const Season *> ByStart() {
	std::vector<const Season *> seasons = InTableOrder<Season>();
	std::ranges::stable_sort(seasons, {}, &Season::StartTime); // twelve digits sort as their dates do
	return seasons;
}

// Only its own end ends a season, or the loss of its row. Before its beginning, the machine's clock is behind.
template <class Season> bool IsOver(int id) {
	const Season *season = JXLite::VadoZavu::TableMgr().GetTable<Season>().Find(id);
	return !season || EndOf(*season) <= CommonTools::GetUtcTimeStamp();
}

// A season runs neither in the second of its start nor in that of its end.
template <class Season> const Season *Running(const std::vector<const Season *> &seasons) {
	const int64_t now = CommonTools::GetUtcTimeStamp();
	for (const Season *season : seasons)
		if (StartOf(*season) < now && now < EndOf(*season))
			return season;
	return nullptr;
}

// The first that hasn't ended while the one before it has.
template <class Season> const Season *RunningOrNext(const std::vector<const Season *> &seasons) {
	const int64_t now = CommonTools::GetUtcTimeStamp();
	int64_t previousEnd = 0;
	for (const Season *season : seasons) {
		if (previousEnd < now && (now < StartOf(*season) || now < EndOf(*season)))
			return season;
		previousEnd = EndOf(*season);
	}
	return nullptr;
}

// Whether it has ended or not.
template <class Season> const Season *LastBegun(const std::vector<const Season *> &seasons) {
	const int64_t now = CommonTools::GetUtcTimeStamp();
	const Season *last = nullptr;
	for (const Season *season : seasons)
		if (StartOf(*season) <= now)
			last = season;
	return last;
}

}
