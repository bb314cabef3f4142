#pragma once

#include <span>
#include <vector>

#include "battle/systems/system_base.h"
#include "framework/utility/pools.h"

namespace engine {
class Node;
}

namespace Main {
struct RewardShow;
}

namespace DOvid {

class CollectShow;
class DropItem;

// What killed monsters leave on the field, and what it gives when it is collected.
class DropItemSystem final : public SystemBase {
public:
	explicit DropItemSystem(BaseBattle &battle);

	void Add2AllDropItems(std::span<const Main::RewardShow> rewards, Vec2 pos);
	void GetDropItem(const DropItem &dropItem); // silver is paid, a twin flame opens the fusion
	void RemoveDropItem(DropItem &dropItem);	// back into the pool
	void OnBattleEnd(EBattleState) override;

	const std::vector<DropItem *> &AllDropItems() const { return _allDropItems; }

	// Asleep: the game calls none of these.
	CollectShow *ShowEarnFloating(std::string_view icon, Vec2 pos);
	void ReleaseEarnFloating(CollectShow &label);

private:
	engine::Node &_root;
	std::vector<DropItem *> _allDropItems; // the world's
	JXLite::ObjectPool<DropItem *> _pool{"DropItem"};
	JXLite::ObjectPool<CollectShow *> _earnFloatingPool{"EarnFloating"};
};

}
