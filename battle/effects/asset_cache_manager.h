#pragma once

#include "battle/base_manager.h"
#include "battle/battle_config.h"
#include "engine/app/engine.h"

namespace DOvid {

class GameManager;

// TO BUILD
class AssetCacheManager final : public BaseManager {
public:
	explicit AssetCacheManager(GameManager &) {}
	engine::Task<> Init() { return {}; }
	// A template that isn't there is one error in the log, and nothing.
	engine::Node *Instantiate(std::string_view location, engine::Node &parent) {
		return &parent.GetWorld().GetEngine().templates.Instantiate(location, parent);
	}
};

}
