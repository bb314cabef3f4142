/*
 * Keeps one damage record for each unit in its camp's list, made on first use, and copies a list
 * into a report sorted by damage.
 */
#include "battle/effects/hero_statistics_manager.h"

#include <algorithm>

namespace DOvid {

HeroStatisticsManager::StatisticsData &HeroStatisticsManager::AddHero(int cid, ECamp camp) {
	std::vector<StatisticsData> &units = _statistics[camp == ECamp::Player];
	const auto found = std::ranges::find(units, cid, &StatisticsData::Cid);
	// The reference points into the vector, so a later unit added to the same camp may leave it
	// dangling.
	return found != units.end() ? *found : units.emplace_back(StatisticsData{cid});
}

HeroStatisticsManager::Report HeroStatisticsManager::GetStatisticsData(bool isPlayer) const {
	Report report{_statistics[isPlayer]};
	std::ranges::stable_sort(report.Units, std::greater{}, &StatisticsData::Damage);
	for (const StatisticsData &unit : report.Units)
		report.TotalDamage += unit.Damage;
	return report;
}

}
