#include "player/equipment/equip_costs.h"

#include "data/records/heroes/equip_system_data.h"
#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"

namespace Main::EquipTool {

std::map<int, std::vector<ItemsStruct>> GetUpgradeCost(const EquipCfg &cfg) {
	std::map<int, std::vector<ItemsStruct>> costs;
	for (const EquipLvCfg &row : JXLite::VadoZavu::TableMgr().GetTable<EquipLvCfg>()) {
		if (row.UpID != cfg.UpID)
			continue;
		std::vector<ItemsStruct> &cost = costs[row.Level];
		cost.clear();
		for (const std::vector<int> &item : row.UpUse)
			if (item.size() >= 2)
				cost.push_back({item[0], item[1]});
	}
	return costs;
}

bool IsMaxLv(const EquipCfg &cfg, int lv) {
	return lv >= std::ssize(GetUpgradeCost(cfg));
}

bool CheckEquipCanUpgrade(const EquipData &piece) {
	const EquipCfg *cfg = piece.Config();
	if (!cfg || IsMaxLv(*cfg, piece.Lv))
		return false;
	const auto costs = GetUpgradeCost(*cfg);
	return costs.contains(piece.Lv) && SimDataManager::Ins().CanAfford(costs.at(piece.Lv));
}

}
