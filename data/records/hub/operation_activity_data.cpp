#include "data/records/hub/operation_activity_data.h"

#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/va_dozavu.h"
#include "player/profile/player_manager.h"

namespace Main {

void ActiveSeasonPassData::ResetData() {
	AllBuy = {};
	AllReceiveRewards = {};
	SeasonCurLv = 1;
}

void EndlessGiftData::ResetEndlessData(int activeCenterId) {
	Stall = 1;
	JXLite::TableManager &tables = JXLite::VadoZavu::TableMgr();
	const ActiveCenterCfg *activity = tables.GetTableData<ActiveCenterCfg>(activeCenterId);
	if (!activity)
		return;
	for (const ShopGiftPackCfg &pack : tables.GetTable<ShopGiftPackCfg>())
		if (pack.Part == activity->RoundID)
			PlayerManager::Ins().UpdateGiftTimes(pack.ID, 0);
}

}
