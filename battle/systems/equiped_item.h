#pragma once

#include "data/tables/battle_enums.h"

#include <memory>
#include <vector>

namespace DOvid {

// A ball or prop that the hero holds. The list of held items, its ball and the record of a fusion all share it.
struct EquipedItem {
	int BattleItemId = 0;
	int Level = 1;
	int SelectInsId = 0; // what tells two of one kind apart
	EBattleItemType ItemType = EBattleItemType::MiniBall;
	std::vector<int> SkillInsIDs{}; // of a prop: the skills that it gives the hero now
	int ShootNum = 0, Damage = 0;	// of a ball, in this battle

	bool operator==(const EquipedItem &other) const { return SelectInsId == other.SelectInsId; }
};

using EquipedItemPtr = std::shared_ptr<EquipedItem>;
using EquipedItems = std::vector<EquipedItemPtr>;

}
