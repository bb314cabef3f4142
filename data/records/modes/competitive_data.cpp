/*
 * Clears the duels' daily counts, and exchanges the arena pass when the season changes. The
 * running pass is gathered into a PassEdition and shelved under its season's id, then the new
 * season's edition is spread over the record's fields.
 */
#include "data/records/modes/competitive_data.h"

#include "data/records/local_data_manager.h"
#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "modes/arena/arena_season_pass_manager.h"
#include "player/rewards/pass_ledger.h"

using JXLite::VadoZavu;

namespace Main {

void PvPData::DailyReset() {
	PvPDayChallengeCount = 0;
	PvPDayDiamondBuyCount = 0;
}

void ArenaSeasonPassData::CheckSeasonUpdate(int curSeasonId) {
	if (curSeasonId == ActiveCenterId)
		return;
	Shelf<PassEdition> &aside = VadoZavu::DBMgr().Load<EditionsData>().ArenaPasses;
	const int ended = ActiveCenterId;
	// Edition finds the flames' item through ActiveCenterId, so it must run before the new id is
	// set. NoSeason is -1 and leaves nothing to shelve.
	if (ended > 0)
		aside.PutAside(ended, Edition());
	const PassEdition next = aside.TakeUp(curSeasonId);
	TakeUp(next);
	ActiveCenterId = curSeasonId; // first: the loss of the flames is announced
	if (ended > 0)
		ArenaSeasonPassManager::ResetActivityItem(ended);
	EditionsData::GiveBack(next.Flames);
}

PassEdition ArenaSeasonPassData::Edition() {
	PassEdition edition = PassLedger<ArenaSeasonPassData, int>(*this).Edition();
	edition.IsFull = SeasonFull;
	edition.LevelsForMoney = MoneyBuyTimes;
	if (const ArenaSeasonCfg *season = VadoZavu::TableMgr().GetTableData<ArenaSeasonCfg>(ActiveCenterId))
		edition.Flames = EditionsData::FlamesHeld({season->ExpItem});
	return edition;
}

void ArenaSeasonPassData::TakeUp(const PassEdition &edition) {
	PassLedger<ArenaSeasonPassData, int>(*this).TakeUp(edition);
	SeasonFull = edition.IsFull;
	MoneyBuyTimes = edition.LevelsForMoney;
	// The day's count begins at 0 even for a season that was put aside earlier.
	TodayExpNum = 0;
}

}
