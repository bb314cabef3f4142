#include "battle/summons/summon_states.h"

#include "battle/entities/entity_manager.h"
#include "battle/summons/summon_animator_component.h"
#include "battle/summons/summon_entity.h"
#include "battle/summons/summon_move_component.h"
#include "battle/summons/summon_registry.h"
#include "battle/systems/base_battle.h"

namespace DOvid {

void SummonIdleState::OnEnter(JxState *) {
	const SummonEntity &summon = *Parent()->Env<SummonEntity>();
	summon.GetSummonAnimatorComponent().SetIdle();
	summon.MoveCom().SetMoveActive(false);
}

void SummonMoveState::OnEnter(JxState *) {
	Parent()->Env<SummonEntity>()->GetSummonAnimatorComponent().SetWalk();
}

void SummonMoveState::OnExit(JxState *) {
	const SummonEntity &summon = *Parent()->Env<SummonEntity>();
	summon.MoveCom().SetMoveActive(false);
	summon.GetSummonAnimatorComponent().SetAnimPlaySpeed(1);
}

SummonStateComponent::SummonStateComponent(CombatEntity &summon) : StateComponent(summon) {
	_idle.AddTransition(_idle2Death);
	AddToMachine(StateType::Idle, _idle);
	AddToMachine(StateType::Death, _death);
}

void SummonDeathComponent::DoDeath(bool) {
	_summon.Battle.Entities().Summons().ReleaseSummon(_summon);
}

}
