#pragma once

#include <utility>
#include <vector>

#include "battle/entities/components/base_component.h"
#include "framework/utility/state_machine.h"

namespace DOvid {

class CombatEntity;

enum class StateType { Perpare = 0, Idle = 1, Move = 2, Force = 3, Death = 4, Waiting = 5, Hit = 6, Sleep = 7 };

// The state machine of a fighter, steered by type. Each kind of fighter owns its states and says which type each has.
class StateComponent : public BaseComponent {
public:
	StateType GetStateType() const; // Idle while it is in none
	void SetState(StateType type);	// the present one is entered anew; a type without a state changes nothing

	void OnActive() override { SetState(StateType::Idle); }
	void OnFixedUpdate() override;
	void OnUpdate() override;

protected:
	explicit StateComponent(CombatEntity &entity);
	void AddToMachine(StateType type, JXLite::JxState &state);

private:
	CombatEntity &_entity;
	JXLite::JxStateMachine _stateMachine;
	std::vector<std::pair<StateType, JXLite::JxState *>> _states;
};

// Whoever enters it has been killed. Only a new life leads out of it.
class DeathState final : public JXLite::JxState {
public:
	using JxState::JxState;

private:
	void OnEnter(JxState *previous) override;
};

// Notices health that has run out without a hit.
class Idle2Death : public JXLite::JxTransition {
public:
	using JxTransition::JxTransition;
	bool OnCheck() override;
};

}
