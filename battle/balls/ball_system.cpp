/*
 * Sorts a ball's contacts into wall hits and entity hits, passes them to the battle and, for
 * entities, on to the skill conditions, and gives throws and rebounds their sound.
 */
#include "battle/balls/ball_system.h"

#include "battle/balls/hit_info.h"
#include "battle/effects/effect_manager.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/systems/base_battle.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/world/node.h"
#include "player/sound/sound_manager.h"

namespace DOvid {

bool BallSystem::IsMonster(const engine::Hit &hit) {
	return hit.collider->GetNode().Layer() == LayerUtility::MonsterLayer;
}

bool BallSystem::IsRecycleWall(const engine::Hit &hit) {
	// Goes by name, so the wall's node must bear exactly this one.
	return hit.collider->GetNode().name == "RecycleWall";
}

// Level 0 asks for no experience: this is the free first pick.
void BallSystem::OnBattleBegin() {
	Battle.Entities().Player().ChangeUpgradeExp(0);
}

void BallSystem::OnBallShoot(BaseBallEntity &) {
	Main::SoundManager::Ins().PlaySkill("ball-throw");
}

void BallSystem::OnBallHitWall(const HitInfo &hitInfo) {
	constexpr int wallSpark = 115; // a row of the effects
	// A ball that meets the recycle wall isn't reflected, so it starts home without spark or
	// sound.
	if (!hitInfo.IsReflect)
		return;
	Battle.Effects().ShowEffect(wallSpark, hitInfo.HitPoint);
	Main::SoundManager::Ins().PlaySkill("ball-wall");
}

void BallSystem::BallHit(const HitInfo &hitInfo, CombatEntity *entity) {
	if (!entity)
		return Battle.BallHitWall(hitInfo);
	// The battle hears of the hit before the conditions do.
	Battle.BallHitCombatEntity(hitInfo, *entity);
	Battle.Conditions().OnWhenHitEnemy(hitInfo, *entity);
}

}
