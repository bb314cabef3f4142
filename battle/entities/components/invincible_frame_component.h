#pragma once

#include "battle/entities/combat_entity.h"
#include "engine/core/clock.h"

namespace DOvid {

// Keeps its entity from being hurt for a while.
class InvincibleFrameComponent final : public ComponentOf<CombatEntity> {
public:
	using ComponentOf::ComponentOf;

	void SetInvinciblee(bool isInvincible) {
		_entity.AttrComponent.SetValue(AttrType::Unbeatable, {.Add = isInvincible ? 1.f : -1.f});
	}

	void OnActive() override { _time = 0; }
	void OnFixedUpdate() override {
		if (_time > 0 && (_time -= engine::Clock::FixedStep) <= 0)
			SetInvinciblee(false);
	}

	// Asleep: the game calls none of these.

	// While it lasts, this only sets the time anew.
	void SetInvincibleeForTime(float millisecond) {
		const bool wasRunning = _time > 0;
		_time = millisecond / 1000;
		if (wasRunning != (_time > 0))
			SetInvinciblee(!wasRunning);
	}

private:
	double _time = 0; // seconds left
};

}
