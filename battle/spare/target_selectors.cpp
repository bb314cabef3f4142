/*
 * Chooses a skill's heroes in two steps. HeroesInSight gathers the living ones within range and in
 * plain view, and each selector then narrows them by distance, health or chance to the number from
 * CountOf.
 */
#include "battle/spare/target_selectors.h"

#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/layers.h"
#include "battle/skills/base_skill.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"

namespace DOvid {
namespace {

TargetList HeroesInSight(const BaseSkill &skill) {
	const engine::Physics &physics = skill.Battle.GetEngine().physics;
	constexpr engine::LayerMask obstacles = LayerUtility::MaskOf(LayerUtility::ObstacleLayer);
	const Vec2 eye = skill.Owner->Position();
	TargetList heroes;
	for (HeroEntity *hero : skill.Battle.Entities().Heros()) {
		const Vec2 way = hero->Position() - eye;
		const float distance = glm::length(way);
		// A hero on the owner's very spot counts as seen, which also avoids dividing by zero. The
		// ray ends at the hero, so a wall 5 away doesn't hide one at 3.
		const bool isHidden = distance > 0 && physics.CastRay(eye, way / distance, distance, obstacles);
		if (!hero->IsDead() && distance <= skill.GetAttRange() && !isHidden)
			heroes.emplace_back(hero);
	}
	return heroes;
}

int CountOf(const BaseSkill &skill) {
	// Without a filter condition the selectors are asked for 0 heroes.
	return skill.GetFilterConditiontCfg().empty() ? 0 : skill.GetFilterConditiontCfg()[0];
}

}

TargetList MinDistanceSelector(const BaseSkill &skill) {
	return LowestBy(HeroesInSight(skill), CountOf(skill),
					[&](const CombatEntity &hero) { return glm::distance(skill.Owner->Position(), hero.Position()); });
}

TargetList MinHpSelector(const BaseSkill &skill) {
	return LowestBy(HeroesInSight(skill), CountOf(skill), [](const CombatEntity &hero) { return hero.CurrHP; });
}

TargetList RandomSelector(const BaseSkill &skill) {
	return GetRandomEntity(HeroesInSight(skill), CountOf(skill), skill.Battle.GetEngine().random);
}

}
