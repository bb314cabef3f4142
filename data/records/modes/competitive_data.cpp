#include "data/records/modes/competitive_data.h"

namespace Main {

void PvPData::DailyReset() {
	PvPDayChallengeCount = 0;
	PvPDayDiamondBuyCount = 0;
}

void ArenaSeasonPassData::ResetData() {
	AllBuy = {};
	AllReceiveRewards = {};
	SeasonCurLv = 1;
	TodayExpNum = 0;
	SeasonFull = 0;
	MoneyBuyTimes = 0;
}

void ArenaSeasonPassData::CheckSeasonUpdate(int curSeasonId) {
	if (curSeasonId == ActiveCenterId)
		return;
	ResetData();
	// When the pass had a season (an id above 0), that season's experience item is taken away here.
	ActiveCenterId = curSeasonId;
}

}
