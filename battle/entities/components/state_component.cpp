/*
 * Steers a fighter's state machine by StateType and runs it in both of the entity's ticks, with
 * the fighter as the environment that states and transitions read.
 */
#include "battle/entities/components/state_component.h"

#include "battle/entities/combat_entity.h"
#include "battle/entities/components/death_component.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"

namespace DOvid {

StateComponent::StateComponent(CombatEntity &entity) : _entity(entity), _stateMachine("EntityStateMachine", &entity) {}

void StateComponent::AddToMachine(StateType type, JXLite::JxState &state) {
	_stateMachine.AddState(state);
	_states.emplace_back(type, &state);
}

StateType StateComponent::GetStateType() const {
	// Types are found by comparing state addresses, so a state must be registered here to be
	// reported.
	for (const auto &[type, state] : _states)
		if (state == _stateMachine.CurState())
			return type;
	return StateType::Idle;
}

void StateComponent::SetState(StateType type) {
	for (const auto &[own, state] : _states)
		if (own == type)
			_stateMachine.SwitchState(*state);
}

void StateComponent::OnFixedUpdate() {
	_stateMachine.OnFixedUpdate(engine::Clock::FixedStep);
}

void StateComponent::OnUpdate() {
	_stateMachine.OnUpdate(_entity.Battle.GetEngine().clock.Delta());
}

void DeathState::OnEnter(JxState *) {
	// Death acts only once a life, so an earlier SystemKilled isn't overwritten. The fighter must
	// have a death component.
	Parent()->Env<CombatEntity>()->GetDeathComponent()->Death(DeathType::NormalKilled);
}

bool Idle2Death::OnCheck() {
	return FromState().Parent()->Env<CombatEntity>()->GetAttValue(AttrType::HP) < 1;
}

}
