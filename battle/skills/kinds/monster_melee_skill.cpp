/*
 * Makes a monster that has stopped to attack hit the first hero with its own body. DoSkill awaits
 * the inherited cast, looks at the owner again and only then lunges. The lunge hands Strike to the
 * animation as a callback, so the damage falls within the animation and not after it.
 */
#include "battle/skills/kinds/monster_melee_skill.h"

#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/monster/monster_animator_component.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/entities/monster/monster_move_component.h"
#include "battle/skills/damage_system.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/systems/base_battle.h"
#include "framework/jxlite_log.h"

using engine::Ref;
using engine::Task;
using JXLite::JXLiteLog;

namespace DOvid {

bool MonsterMeleeSkill::CanRelease() {
	const auto *monster = dynamic_cast<const MonsterEntity *>(Owner.Get());
	// For an owner that is no monster the cast yields null, and the skill is not ready.
	return CheckCD() && monster && monster->GetMoveComponent().IsAttacking();
}

Task<> MonsterMeleeSkill::DoSkill(HitInfo hitInfo, Ref<CombatEntity> target) {
	co_await CollisionSkill::DoSkill(hitInfo, target);
	auto *monster = dynamic_cast<MonsterEntity *>(Owner.Get());
	if (!monster || AttackType{monster->Config.AttackType} != AttackType::ReturnToOrigin)
		JXLiteLog::LogError("怪物", Owner->ID, "配置的攻击方式与技能$", ID, "不匹配，技能无法执行");
	else if (!monster->IsDead() && monster->CanAttack())	 // it may have frozen as it charged
		co_await Lunge(*monster).With(monster->LifeToken()); // a monster that dies on the way never comes back
}

Task<> MonsterMeleeSkill::Lunge(MonsterEntity &monster) {
	co_await monster.GetMonsterAnimatorComponent().PlayAttackAnim(AttackType::ReturnToOrigin, [this] { Strike(); });
}

// Only the charge-up and its effects belong here; the hit is left to Strike.
Task<> MonsterMeleeSkill::Execute(HitInfo, Ref<CombatEntity>) {
	co_await Prepare();
	DoReleaseEffect();
	DoPerpareEffect();
}

void MonsterMeleeSkill::Strike() {
	// Raised before the hit, and even when no hero is left to take it.
	Battle.Conditions().OnMonsterReachedBottom(*Owner);
	const bool isCrit = TDamageSystem::IsCrit(*Owner, {0, 0}, nullptr);
	if (HeroEntity *hero = Battle.Entities().FirstHero())
		OnHit({.Skill = this,
			   .Attacker = Owner,
			   .Target = hero,
			   .CritType = isCrit ? ESkillCrit::Crit : ESkillCrit::NoCrit});
	else
		JXLiteLog::LogWarning("Skill ", ID, " finds no hero to strike");
}

}
