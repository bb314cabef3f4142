#pragma once

#include <vector>

namespace DOvid {

class SelectedSystem;

// Draws what a level-up offers, from what can still be taken or raised. An offer is a list of rows of BattleItems,
// filled up with the id of silver.
class ItemOffer {
public:
	explicit ItemOffer(const SelectedSystem &carried) : _carried(carried) {}

	// `scripted` comes first, as far as it can be had; what is drawn beside it may repeat it.
	std::vector<int> Draw(int fightLevel, const std::vector<int> &scripted = {}) const;

	std::vector<int> GetBallRandomPool() const;
	std::vector<int> GetPropRandomPool() const;
	int CheckHasEquipContainLv(int itemId) const;		 // the level from which a pick would raise it; 0: it is new
	std::vector<int> GetBallCarryList(int itemId) const; // the carried balls with which it would grow

private:
	int TakeFrom(std::vector<int> &pool) const;

	const SelectedSystem &_carried;
};

}
