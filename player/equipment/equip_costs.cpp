/*
 * Works out upgrade prices from the level table and compares them with what the player holds.
 * GetUpgradeCost collects the rows that share the equipment's UpID, and the other functions on
 * equipment levels build on that map. Nothing is paid or changed here. The map is built anew on
 * each call by going through the whole table.
 */
#include "player/equipment/equip_costs.h"

#include "data/records/heroes/equip_system_data.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/equipment/equip_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/tools/number_tools.h"

namespace Main::EquipTool {
namespace {

// Adds up by item id, so each item stands once and can be compared with the stock as a whole.
// Amounts stop at the int limit instead of wrapping round.
std::vector<ItemsStruct> Sum(std::vector<ItemsStruct> total, const std::vector<ItemsStruct> &more) {
	for (const ItemsStruct &item : more)
		if (const auto known = std::ranges::find(total, item.Id, &ItemsStruct::Id); known != total.end())
			known->Num = SaturatingAdd(known->Num, item.Num);
		else
			total.push_back(item);
	return total;
}

}

std::vector<ItemsStruct> ItemsOf(const EquipLvCfg &step) {
	std::vector<ItemsStruct> items;
	for (const std::vector<int> &item : step.UpUse)
		if (item.size() >= 2)
			items.push_back({item[0], item[1], JXLite::VadoZavu::TableMgr().GetTable<ItemsCfg>().Find(item[0])});
	return items;
}

std::map<int, std::vector<ItemsStruct>> GetUpgradeCost(const EquipCfg &cfg) {
	std::map<int, std::vector<ItemsStruct>> costs;
	for (const EquipLvCfg &row : JXLite::VadoZavu::TableMgr().GetTable<EquipLvCfg>())
		if (row.UpID == cfg.UpID)
			costs[row.Level] = ItemsOf(row);
	return costs;
}

bool IsMaxLv(const EquipCfg &cfg, int lv) {
	// The number of priced levels is taken as the highest level. With rows for levels 1 to 10, a
	// piece at 9 can still rise and one at 10 can't.
	return lv >= std::ssize(GetUpgradeCost(cfg));
}

bool CheckEquipCanUpgrade(const EquipData &piece) {
	const EquipCfg *cfg = piece.Config();
	if (!cfg || IsMaxLv(*cfg, piece.Lv))
		return false;
	const auto costs = GetUpgradeCost(*cfg);
	// A gap in the table's levels counts as no upgrade; at() would throw there.
	return costs.contains(piece.Lv) && SimDataManager::Ins().CanAfford(costs.at(piece.Lv));
}

Reach GetUpgradeCostForMaxLevel(const EquipCfg &cfg, int lv) {
	const auto costs = GetUpgradeCost(cfg);
	Reach reach{.level = lv};
	while (reach.level < std::ssize(costs) && costs.contains(reach.level)) {
		// The whole sum is checked, not the single step, because all steps draw on the same stock.
		// With 100 coins and steps of 60 and 50 from level 3, the first fits but 110 doesn't, so
		// the result is level 4 for 60. If even the first step is too dear, the level stays and
		// the cost is empty.
		std::vector<ItemsStruct> total = Sum(reach.cost, costs.at(reach.level));
		if (!SimDataManager::Ins().CanAfford(total))
			break;
		reach = {std::move(total), reach.level + 1};
	}
	return reach;
}

std::vector<ItemsStruct> GetEquipUpgradeResource(const std::string &uid) {
	std::vector<ItemsStruct> total;
	if (const EquipData *piece = EquipSystemManager::Ins().GetEquip(uid); piece && piece->Config())
		for (const auto &[level, cost] : GetUpgradeCost(*piece->Config()))
			if (level < piece->Lv)
				total = Sum(std::move(total), cost);
	return total;
}

}
