/*
 * Changes the campaign record where setting one value isn't enough: counters that are cleared
 * together, lists with a rule, and old saves that need filling in.
 */
#include "data/records/progress/level_data.h"

#include <algorithm>

namespace Main {
namespace {
constexpr size_t ReportsKept = 20;
}

void LevelData::ResetPatrolTimes() {
	PatrolTimes = 0;
	AFKAdTimes = 0;
}

void LevelData::UpdateAFKTiming(int64_t timing) {
	AFKTimeStamp = timing;
	AFKRewards = OrderedMap<int, int>();
	AFKRewardTimes = 0;
}

void LevelData::UpdateLevelBox(int id) {
	if (std::ranges::count(*LevelBox, id) == 0)
		LevelBox.Edit([&](auto &claimed) { claimed.push_back(id); });
}

void LevelData::UpdateCombatRecords(CombatLog report) {
	CombatLogs.Edit([&](auto &reports) {
		reports.insert(reports.begin(), std::move(report));
		// The minimum matters: resizing straight to 20 would pad a short list with blank reports.
		reports.resize(std::min(reports.size(), ReportsKept));
	});
}

// Saves from before the boxes were listed count those of all levels won as claimed.
bool LevelData::OnCompatible(const JXLite::Json &, int) {
	if (LevelBox->empty())
		LevelBox.Edit([&](auto &claimed) {
			// At chapter level 3 this enters ids 0 to 5, the boxes of levels 1 and 2; at level 1
			// it enters none.
			for (int id = 0; id < LevelBoxId(CurrentChapterLevel, 0); ++id)
				claimed.push_back(id);
		});
	return true;
}

}
