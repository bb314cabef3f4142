/*
 * Waits for Prepare, then gives buffs to each enemy hero in range and plays the release effect,
 * even when nobody was reached.
 */
#include "battle/skills/kinds/area_buff.h"

#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/systems/base_battle.h"

using engine::Ref;
using engine::Task;

namespace DOvid {

Task<> AreaBuff::Execute(HitInfo, Ref<CombatEntity>) {
	co_await Prepare();
	const auto &params = GetTypeParamsCfg();
	// Without a row of buff ids the loop does nothing.
	for (HeroEntity *hero : Battle.Entities().GetHerosByCamp(EnemyCamp()))
		if (!params.empty() && glm::distance(Owner->AtkPoint(), hero->HitPoint()) <= Config.AttRange)
			for (const float buffID : params[0])
				hero->AddBuff(static_cast<int>(buffID), Owner.Get(), InsID, ID);
	DoReleaseEffect();
}

}
