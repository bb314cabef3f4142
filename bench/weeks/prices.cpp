/*
 * Weighs prices in gold against what the next level of the fighting hero costs, so that the limits
 * grow with the player.
 */
#include "bench/weeks/prices.h"

#include "data/records/heroes/hero_system_data.h"
#include "data/tables/hero_rows.h"
#include "heroes/display/hero_tool.h"
#include "player/equipment/equip_costs.h"
#include "player/items/sim_data_manager.h"

using namespace Main;

namespace weeks {

int Held(int item) {
	return SimDataManager::Ins().GetResItemNum(item);
}

const EquipLvCfg *StepFrom(const HeroCfg &hero, int level) {
	return level < hero.HeroLv ? HeroTool::GetHeroCost(hero, level) : nullptr;
}

int CountIn(const std::vector<ItemsStruct> &cost, int item) {
	const auto found = std::ranges::find(cost, item, &ItemsStruct::Id);
	// Only the first entry of an item counts.
	return found == cost.end() ? 0 : found->Num;
}

int GoldOf(const EquipLvCfg *step) {
	return step ? CountIn(EquipTool::ItemsOf(*step), GameConfig::Gold) : 0;
}

// Whatever the price, gold beyond twice the measure is there to be spent.
bool IsWorth(int gold, double share) {
	const HeroData &fighter = *HeroTool::GetFighter();
	const int measure = GoldOf(StepFrom(*fighter.Config(), fighter.Lv)), held = Held(GameConfig::Gold);
	// With a measure of 1000, a share of 0.4 and 2500 held, 400 passes by its share and 500
	// because 2000 remain; 600 fails. At the last level the measure is 0, and whatever can be paid
	// is worth it.
	return gold <= held && (gold <= share * measure || held - gold >= 2 * measure);
}

}
