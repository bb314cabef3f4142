#pragma once

#include "battle/entities/components/base_component.h"
#include "engine/core/living.h"

namespace DOvid {

class CombatEntity;

// Only what was killed by damage leaves experience and drops.
enum class DeathType { ALIVE = 0, NormalKilled = 1, Suicide = 2, SystemKilled = 3 };

// Lets its entity die, once a life.
class DeathComponent : public BaseComponent {
public:
	DeathType Type = DeathType::ALIVE;
	engine::Ref<CombatEntity> Murderer;

	void OnActive() override { Type = DeathType::ALIVE; }
	void OnRelease() override { Murderer = nullptr; }

	void Death(DeathType type, bool isUnscaleTime = false) {
		if (Type != DeathType::ALIVE)
			return;
		Type = type;
		DoDeath(isUnscaleTime);
	}

private:
	virtual void DoDeath(bool isUnscaleTime) = 0;
};

}
