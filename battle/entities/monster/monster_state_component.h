#pragma once

#include "battle/entities/components/state_component.h"

namespace DOvid {

// A monster is idle until it is dead: walking and attacking are its movement's business.
class MonsterStateComponent final : public StateComponent {
public:
	explicit MonsterStateComponent(CombatEntity &monster) : StateComponent(monster) {
		_idle.AddTransition(_idle2Death);
		AddToMachine(StateType::Idle, _idle);
		AddToMachine(StateType::Death, _death);
	}

private:
	JXLite::JxState _idle{"MonsterIdleState"};
	DeathState _death{"MonsterDeathState"};
	Idle2Death _idle2Death{_idle, _death, "MonsterIdle2Death"};
};

}
