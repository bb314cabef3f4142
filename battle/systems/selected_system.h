#pragma once

#include <array>
#include <map>

#include "battle/systems/equiped_item.h"
#include "battle/systems/system_base.h"

namespace Main {
struct BattleItemsCfg;
}

namespace DOvid {

class BallComponent;

// The balls and props that the hero holds, and what went into each fused ball. It keeps the hero's ball entities in
// step with them. Their skills follow when the choice ends, so every change stands between the battle's
// SelectSkillBegin and SelectSkillEnd. How many may be held is the offers' business.
class SelectedSystem final : public SystemBase {
public:
	using SystemBase::SystemBase;

	EquipedItems SelectedBalls, SelectedProps; // in the order of picking

	// A pick raises the first such item below the top level, or else adds one. Answers the level it has now.
	int AddBattleItemCfg(const Main::BattleItemsCfg &row);
	void SelectItemUpgrade(EquipedItems &items, int index); // of one of the two lists, whatever its level
	void CreatNewSelectItem(int cid, int lv, int insId, EBattleItemType itemType);
	void AddBattleItem(EquipedItemPtr item);

	// Fusion
	EquipedItemPtr GetBallEquipedItemWithId(int ballId, int lv) const;
	void RemoveBalls(std::array<int, 2> removeIds); // two at the top level, or none
	void AddMergeRecord(EquipedItemPtr consume1, EquipedItemPtr consume2, const EquipedItemPtr &result);
	// The item and what it was made of, two fusions deep: 1, 3, 5 or 7 entries. A part that was fused itself comes
	// before a plain one, and its own parts right behind it.
	EquipedItems GetEquipCount(const EquipedItemPtr &equip) const;

private:
	using Parts = std::array<EquipedItemPtr, 2>;

	EquipedItems &ListFor(const Main::BattleItemsCfg &row);
	const Parts *PartsOf(const EquipedItemPtr &item) const;
	BallComponent *Balls() const;

	std::map<int, Parts> _allMergeRecord; // by the result's SelectInsId
};

}
