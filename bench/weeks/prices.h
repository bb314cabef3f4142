// What the keeper thinks of a price. The next level of the hero who fights is the measure of all prices in gold.
#pragma once

#include <vector>

#include "data/items_struct.h"

namespace Main {
struct EquipLvCfg;
struct HeroCfg;
}

namespace weeks {

int Held(int item);
const Main::EquipLvCfg *StepFrom(const Main::HeroCfg &hero, int level); // none from the last level
int CountIn(const std::vector<Main::ItemsStruct> &cost, int item);
int GoldOf(const Main::EquipLvCfg *step); // 0 without one
bool IsWorth(int gold, double share);	  // at most that share of the measure, or there is gold to spare

}
