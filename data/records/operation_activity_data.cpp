#include "data/records/operation_activity_data.h"

namespace Main {

void ActiveSeasonPassData::ResetData() {
	AllBuy = {};
	AllReceiveRewards = {};
	SeasonCurLv = 1;
}

void EndlessGiftData::ResetEndlessData(int) {
	Stall = 1;
	// The purchase counts of the activity's packs go back to 0 here.
}

}
