// How a summon rests, walks and dies.
#pragma once

#include "battle/entities/components/death_component.h"
#include "battle/entities/components/state_component.h"

namespace DOvid {

class SummonEntity;

class SummonIdleState final : public JXLite::JxState {
public:
	SummonIdleState() : JxState("SummonIdleState") {}

private:
	void OnEnter(JxState *previous) override;
};

// No summon has this state, and no transition would lead to it.
class SummonMoveState final : public JXLite::JxState {
public:
	SummonMoveState() : JxState("SummonMoveState") {}

private:
	void OnEnter(JxState *previous) override;
	void OnExit(JxState *next) override;
};

class SummonStateComponent final : public StateComponent {
public:
	explicit SummonStateComponent(CombatEntity &summon); // after its movement and its animator

private:
	SummonIdleState _idle;
	DeathState _death{"SummonDeathState"};
	Idle2Death _idle2Death{_idle, _death, "SummonIdle2Death"};
};

// It goes straight back to its pool.
class SummonDeathComponent final : public DeathComponent {
public:
	explicit SummonDeathComponent(SummonEntity &summon) : _summon(summon) {}

private:
	void DoDeath(bool isUnscaleTime) override;

	SummonEntity &_summon;
};

}
