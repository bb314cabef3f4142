#pragma once

#include "battle/base_manager.h"
#include "battle/battle_config.h"

namespace DOvid {

class GameManager;

// TO BUILD
class HeroStatisticsManager final : public BaseManager {
public:
	explicit HeroStatisticsManager(GameManager &) {}
	void UpdateDamage(int /* id */, int /* damage */, ECamp) {}
};

}
