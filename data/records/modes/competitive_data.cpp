#include "data/records/modes/competitive_data.h"

#include "modes/arena/arena_season_pass_manager.h"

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
	const int ended = ActiveCenterId;
	ActiveCenterId = curSeasonId; // first: the loss of the flames is announced
	if (ended > 0)
		ArenaSeasonPassManager::ResetActivityItem(ended);
}

}
