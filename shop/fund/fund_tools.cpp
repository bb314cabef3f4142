#include "shop/fund/fund_tools.h"

#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/profile/player_manager.h"

using JXLite::VadoZavu;

namespace Main::FundTools {

int GetCurPassLv() {
	return VadoZavu::DBMgr().Load<LevelData>().CurrentLevel - 1;
}

std::vector<const ActivityFundCfg *> GetFundConfig(int type) {
	std::vector<const ActivityFundCfg *> rows;
	for (const ActivityFundCfg &row : VadoZavu::TableMgr().GetTable<ActivityFundCfg>())
		if (row.Type == type)
			rows.push_back(&row);
	return rows;
}

std::vector<int> GetConfigType() {
	std::vector<int> types;
	for (const ActivityFundCfg &row : VadoZavu::TableMgr().GetTable<ActivityFundCfg>())
		if (std::ranges::count(types, row.Type) == 0)
			types.push_back(row.Type);
	return types;
}

std::vector<int> GetUnlockConfigType() {
	std::vector<int> types = GetConfigType();
	std::erase_if(
		types, [](int type) { return PlayerManager::Ins().CheckFundBtnState(type) == SystemDefine::BtnState::Lock; });
	return types;
}

}
