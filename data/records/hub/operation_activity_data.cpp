/*
 * Moves the player's progress between the live record of an activity and the editions that
 * EditionsData keeps aside. Opening takes the edition out and loads it into the record; closing
 * gathers it, puts it aside under the activity's id and resets the progress.
 */
#include "data/records/hub/operation_activity_data.h"

#include "data/records/local_data_manager.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/va_dozavu.h"
#include "player/profile/player_manager.h"
#include "player/rewards/pass_ledger.h"

using JXLite::VadoZavu;

namespace Main {
namespace {

EditionsData &Aside() {
	return VadoZavu::DBMgr().Load<EditionsData>();
}

// Packs belong to an activity through its RoundID; without the activity's row the list is empty
// and no purchase counts are moved.
std::vector<int> PacksOf(int activeCfgId) {
	std::vector<int> ids;
	if (const ActiveCenterCfg *activity = VadoZavu::TableMgr().GetTableData<ActiveCenterCfg>(activeCfgId))
		for (const ShopGiftPackCfg &pack : VadoZavu::TableMgr().GetTable<ShopGiftPackCfg>())
			if (pack.Part == activity->RoundID)
				ids.push_back(pack.ID);
	return ids;
}

}

void ActiveSeasonPassData::OnActivityOpen(EActivityType, int activeCfgId) {
	const PassEdition edition = Aside().SeasonPasses.TakeAway(activeCfgId);
	ActiveCenterId = activeCfgId;
	PassLedger<ActiveSeasonPassData, int>(*this).TakeUp(edition);
	EditionsData::GiveBack(edition.Flames);
}

void ActiveSeasonPassData::OnActivityClose(EActivityType, int activeCfgId) {
	const PassLedger<ActiveSeasonPassData, int> ledger(*this);
	// Read before TakeUp({}) below puts an empty edition in its place, or the progress would be
	// lost.
	PassEdition edition = ledger.Edition();
	if (const ActiveCenterCfg *activity = VadoZavu::TableMgr().GetTableData<ActiveCenterCfg>(activeCfgId))
		edition.Flames = EditionsData::FlamesHeld(activity->EndDeleteItem);
	Aside().SeasonPasses.PutAside(activeCfgId, std::move(edition));
	ledger.TakeUp({});
}

// ActiveCenterId outlives the close, so an edition lying aside under it is the sign that it is no
// longer open.
int ActiveSeasonPassData::OpenEdition() const {
	return Aside().SeasonPasses.Has(ActiveCenterId) ? 0 : ActiveCenterId;
}

void EndlessGiftData::OnActivityOpen(EActivityType, int activeCfgId) {
	ChainEdition edition = Aside().LampChains.TakeAway(activeCfgId);
	ActiveCenterId = activeCfgId;
	Stall = edition.Step;
	for (const int pack : PacksOf(activeCfgId))
		PlayerManager::Ins().UpdateGiftTimes(pack, edition.Sold[pack]);
}

void EndlessGiftData::OnActivityClose(EActivityType, int activeCfgId) {
	ChainEdition edition{Stall};
	// The purchase counts live in PlayerManager, so they are copied pack by pack here and written
	// back on opening.
	for (const int pack : PacksOf(activeCfgId))
		edition.Sold[pack] = PlayerManager::Ins().GetGiftTimes(pack);
	Aside().LampChains.PutAside(activeCfgId, std::move(edition));
	Stall = 1;
}

int EndlessGiftData::OpenEdition() const {
	return Aside().LampChains.Has(ActiveCenterId) ? 0 : ActiveCenterId;
}

}
