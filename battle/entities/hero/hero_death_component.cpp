/*
 * Keeps a hero's collider in step with his life, on when he becomes active and off when he dies,
 * and has the battle check for defeat after his death.
 */
#include "battle/entities/hero/hero_death_component.h"

#include "battle/buffs/buff_component.h"
#include "battle/entities/combat_entity.h"
#include "battle/systems/base_battle.h"
#include "engine/physics/collider.h"

namespace DOvid {

void HeroDeathComponent::OnActive() {
	DeathComponent::OnActive();
	if (engine::Collider *collider = _hero.Collider2D())
		collider->SetActive(true);
}

void HeroDeathComponent::DoDeath(bool) {
	_hero.GetBuffComponent().ClearDeathBuffs();
	if (engine::Collider *collider = _hero.Collider2D())
		collider->SetActive(false);
	_hero.Battle.CheckBattleFail();
}

}
