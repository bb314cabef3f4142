/*
 * When a ball strikes, hits the monsters that stand first in the entity manager's list, whatever
 * their distance. Each line starts at the ball's hit point, not at the previous monster.
 */
#include "battle/skills/kinds/lightning_skill.h"

#include "battle/balls/base_ball_entity.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/skills/damage_args.h"
#include "battle/systems/base_battle.h"
#include "framework/jxlite_log.h"

using engine::Ref;
using engine::Task;

namespace DOvid {

Task<> LightningSkill::DoSkill(HitInfo hitInfo, Ref<CombatEntity>) {
	if (!hitInfo.Ball) {
		JXLite::JXLiteLog::LogWarning("Skill ", ID, " starts where a ball hits, and none has");
		return {};
	}
	// FirstMonsters answers with a list of its own, so a hit that alters the manager's list
	// doesn't disturb this loop.
	for (const Ref<CombatEntity> &target : FirstMonsters()) {
		PlayEffect(hitInfo.HitPoint, target->HitPoint());
		OnCollisionEnter({.Attacker = Owner, .Target = target});
	}
	return {};
}

BaseSkill::Targets LightningSkill::FirstMonsters() const {
	const std::vector<MonsterEntity *> &monsters = Battle.Entities().Monsters();
	const int wanted = Config.FilterCondition.size() > 1 ? Config.FilterCondition[1] : 0;
	// Wanting 5 of 3 monsters gives 3; a missing or negative number gives none.
	return {monsters.begin(), monsters.begin() + std::clamp<ptrdiff_t>(wanted, 0, std::ssize(monsters))};
}

}
