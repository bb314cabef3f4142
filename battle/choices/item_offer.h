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
	// In place of the last one, from which it differs in one card at least. There must be another one.
	std::vector<int> DrawAnother(int fightLevel, const std::vector<int> &last) const;
	bool HasOthers(const std::vector<int> &last) const;

	std::vector<int> GetBallRandomPool() const;
	std::vector<int> GetPropRandomPool() const;
	int CheckHasEquipContainLv(int itemId) const;		 // the level from which a pick would raise it; 0: it is new
	std::vector<int> GetBallCarryList(int itemId) const; // the carried balls with which it would grow

private:
	struct Pools {
		std::vector<int> balls, props;
	};
	Pools GetPools(const std::vector<int> &without = {}) const;
	int TakeFrom(Pools &pools, int fightLevel) const;

	const SelectedSystem &_carried;
};

}
