#pragma once

#include "data/records/purchases/treasure_chest_data.h"
#include "framework/base_manager.h"

namespace Main {

// The slots for chests that are won in a day. No drop bag gives one, and nothing opens them.
class TreasureChestManager : public BaseManager<TreasureChestManager> {
public:
	TreasureChestManager() : BaseManager(10) {}

	void Init() override;
	void CheckDailyChange(); // a new day empties the slots

	int GetMaxBoxNum() const;
	const OrderedMap<int, TreasureChest> &GetChests() const; // by slot, from 1
	bool IsTreasureChestFull() const { return std::ssize(GetChests()) >= GetMaxBoxNum(); }

	void CreateTreasureChest(int rewardId); // also beyond the last slot
	void OpenTreasureChest();				// marks all as opened
	void RefreshBoxViewShow();
	bool CheckFunc() const { return false; } // whether they greet the player in the city

	// Asleep: the game calls none of these.
	bool CheckTreasureChest() const; // one is still closed
};

}
