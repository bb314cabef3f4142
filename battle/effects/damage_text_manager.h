#pragma once

#include "battle/base_manager.h"
#include "battle/battle_config.h"

namespace DOvid {

class GameManager;

// TO BUILD
class DamageTextManager final : public BaseManager {
public:
	explicit DamageTextManager(GameManager &) {}
};

}
