// What it costs to raise a piece of equipment.
#pragma once

#include "data/items_struct.h"

#include <map>
#include <vector>

namespace Main {
struct EquipCfg;
struct EquipData;
}

namespace Main::EquipTool {

std::map<int, std::vector<ItemsStruct>> GetUpgradeCost(const EquipCfg &cfg); // by the level that is left
bool IsMaxLv(const EquipCfg &cfg, int lv);
bool CheckEquipCanUpgrade(const EquipData &piece); // there is a next level, and the player can pay for it

}
