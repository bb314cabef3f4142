/*
 * Fills a hero's state machine and ties its states to his figure, which they reach through the
 * machine's Env. Of the four states added here, idle alone is given a transition, the one to
 * death.
 */
#include "battle/entities/hero/hero_state_component.h"

#include "battle/entities/hero/hero_animator_component.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/systems/base_battle.h"
#include "engine/world/node.h"

namespace DOvid {

HeroStateComponent::HeroStateComponent(CombatEntity &hero) : StateComponent(hero) {
	_idle.AddTransition(_idle2Death);
	AddToMachine(StateType::Idle, _idle);
	AddToMachine(StateType::Death, _death);
	AddToMachine(StateType::Perpare, _perpare);
	AddToMachine(StateType::Waiting, _waiting);
}

void HeroStateComponent::HeroIdleState::OnEnter(JxState *) {
	Parent()->Env<HeroEntity>()->GetAnimator().SetIdle();
}

bool HeroStateComponent::HeroIdle2Death::OnCheck() {
	const BaseBattle &battle = FromState().Parent()->Env<CombatEntity>()->Battle;
	// This way into death opens only while the battle is in Prepare; in other battle states the
	// base check isn't even asked.
	return battle.GetBattleState() == EBattleState::Prepare && Idle2Death::OnCheck();
}

void HeroSleepState::OnEnter(JxState *) {
	const HeroEntity &hero = *Parent()->Env<HeroEntity>();
	hero.GetAnimator().SetPose();
	if (engine::Node *effect = hero.EntityObj->Child("Effect"))
		effect->SetActive(true);
}

void HeroSleepState::OnExit(JxState *) {
	const HeroEntity &hero = *Parent()->Env<HeroEntity>();
	hero.GetAnimator().SetIdle();
	// Turning is allowed again on leaving, whatever it was before. The Effect child is optional,
	// here as on entering.
	hero.GetAnimator().IsCanChangeDir = true;
	if (engine::Node *effect = hero.EntityObj->Child("Effect"))
		effect->SetActive(false);
}

}
