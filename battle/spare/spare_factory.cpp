/*
 * Starts a task on the battle that waits a frame, then puts a footprint under the entities' root.
 */
#include "battle/spare/spare_factory.h"

#include "battle/effects/asset_cache_manager.h"
#include "battle/effects/path_config.h"
#include "battle/entities/entity_manager.h"
#include "battle/systems/base_battle.h"

namespace DOvid::EntityFactory {
namespace {

// Takes the callback by value, so that the coroutine owns it across the wait.
engine::Task<> LoadFootprint(BaseBattle &battle, std::function<void(engine::Node &)> onCreated) {
	co_await engine::NextFrame();
	// Without a node the callback is not called.
	if (engine::Node *print = battle.Assets().Instantiate(PathConfig::GetFootprintPath(), battle.Entities().Root()))
		onCreated(*print);
}

}

void CreateFootprint(BaseBattle &battle, std::function<void(engine::Node &)> onCreated) {
	battle.Start(LoadFootprint(battle, std::move(onCreated)));
}

}
