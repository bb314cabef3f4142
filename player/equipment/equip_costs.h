// What it costs to raise a piece of equipment.
#pragma once

#include "data/items_struct.h"

#include <map>
#include <string>
#include <vector>

namespace Main {
struct EquipCfg;
struct EquipData;
struct EquipLvCfg;
}

namespace Main::EquipTool {

std::vector<ItemsStruct> ItemsOf(const EquipLvCfg &step);					 // heroes are priced by the same table
std::map<int, std::vector<ItemsStruct>> GetUpgradeCost(const EquipCfg &cfg); // by the level that is left
bool IsMaxLv(const EquipCfg &cfg, int lv);
bool CheckEquipCanUpgrade(const EquipData &piece); // there is a next level, and the player can pay for it

// The highest level that the player can pay for, and what all the steps up to it cost together.
struct Reach {
	std::vector<ItemsStruct> cost;
	int level = 0;
};
Reach GetUpgradeCostForMaxLevel(const EquipCfg &cfg, int lv);

// Asleep: the game calls none of these.
std::vector<ItemsStruct> GetEquipUpgradeResource(const std::string &uid); // what has gone into the piece so far

}
