/*
 * Charges up, then either raises an attribute of the ball that carries this skill or hits all
 * targets at once. The target type decides between the two, and for a ball no targets are
 * searched. Each victim is passed to OnCollisionEnter directly, with no bullet in between.
 */
#include "battle/skills/kinds/select_skill.h"

#include "battle/balls/base_ball_entity.h"
#include "battle/entities/components/state_component.h"
#include "battle/entities/entity_manager.h"
#include "battle/skills/damage_args.h"
#include "battle/skills/target_factory.h"
#include "battle/systems/base_battle.h"

using engine::Ref;
using engine::Task;

namespace DOvid {

Task<> SelectSkill::DoSkill(HitInfo hitInfo, Ref<CombatEntity> target) {
	BeginCast(hitInfo, target.Get());
	co_await ChargeUp();
	DoReleaseEffect();
	DoPerpareEffect();
	if (IsForBall()) {
		if (BaseBallEntity *ball = Battle.Entities().GetBallBySkillInsId(InsID))
			ball->AddAttValue(Config.AttrDamage);
		co_return;
	}
	// Searched after the charge-up, so the hits go to those found now, not when the cast began.
	UpdateTarget();
	// The loop walks a copy, since a new start could change SkillTargets beneath it.
	for (const Ref<CombatEntity> &victim : Targets(SkillTargets)) // a hit may start this skill anew
		OnCollisionEnter({.Attacker = Owner, .Target = victim});
}

// Without tint and sound; a hero returns to the state in which he began it.
Task<> SelectSkill::ChargeUp() {
	StateComponent &state = *Owner->GetStateComponent();
	const StateType before = state.GetStateType();
	co_await AccumulationCount();
	if (Owner->Type == EntityType::Hero && !Owner->IsDead())
		state.SetState(before);
}

void SelectSkill::CheckAddBuff(CombatEntity &attacker, CombatEntity &target) {
	// A skill for oneself makes the owner both giver and receiver, whatever pair was passed in.
	const bool isForSelf = EAttackTargetType{Config.TargetType} == EAttackTargetType::Self;
	AddBuff(isForSelf ? *Owner : attacker, isForSelf ? *Owner : target);
}

bool SelectSkill::IsForBall() const {
	const EAttackTargetType type{Config.TargetType};
	return type == EAttackTargetType::Ball || type == EAttackTargetType::MiniBall ||
		   type == EAttackTargetType::NormalBall;
}

}
