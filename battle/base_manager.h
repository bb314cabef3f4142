#pragma once

#include "engine/core/living.h"

namespace DOvid {

// A service that shows or counts what happens in a battle. The game manager makes them before the battle, and ends them
// after it.
class BaseManager : public engine::Living {
public:
	virtual void InitBattle() {}
	virtual void EnterBattle() {}
	virtual void OnFixedUpdate() {}
	virtual void OnUpdate() {}
	virtual void PauseBattle() {}
	virtual void UnPauseBattle() {}
	virtual void ExitBattle() {}
};

}
