/*
 * Makes the hero's aim line from a template under the entities' root, hands it the configured
 * number of reflections, and wakes it or lays it to sleep as he enters and leaves play.
 */
#include "battle/balls/ray_line_component.h"

#include "battle/balls/ray_line.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/systems/base_battle.h"
#include "engine/world/node.h"
#include "player/data_manager.h"
#include "player/tools/effect_tools.h"

namespace DOvid {

RayLineComponent::RayLineComponent(HeroEntity &hero) : ComponentOf(hero) {
	const std::string location = Main::CommonTools::BattlePrefabPath("Balls/RayLine");
	if (const engine::Node *node = hero.Battle.Assets().Instantiate(location, hero.Battle.Entities().Root()))
		_rayLine = node->Get<RayLine>();
	// A template that fails to load, or has no RayLine to give, leaves the pointer null, so the
	// methods below ask first.
	if (_rayLine)
		_rayLine->reflectCount = Main::GlobalInt(Main::GameConfig::GlobalConfig::Q7AimAssistRefraction);
}

Vec2 RayLineComponent::GetRayDir() const {
	return _rayLine ? _rayLine->GetRayDir() : Vec2{0, 1};
}

// The line refers to him, and would keep him in the pool for good.
void RayLineComponent::SetAiming(bool isAiming) {
	if (!_rayLine)
		return;
	_rayLine->Launcher = isAiming ? &_entity : nullptr;
	_rayLine->GetNode().SetActive(isAiming);
}

}
