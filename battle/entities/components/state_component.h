#pragma once

#include "battle/entities/components/base_component.h"

namespace DOvid {

enum class StateType { Perpare = 0, Idle = 1, Move = 2, Force = 3, Death = 4, Waiting = 5, Hit = 6, Sleep = 7 };

// TO BUILD
class StateComponent : public BaseComponent {
public:
	virtual StateType GetStateType() const = 0;
	virtual void SetState(StateType type) = 0;
};

}
