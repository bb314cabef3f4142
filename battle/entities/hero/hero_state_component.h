#pragma once

#include "battle/entities/components/state_component.h"

namespace DOvid {

// A hero is idle until it is dead. It could also prepare and wait, as a battle in rounds would have it.
class HeroStateComponent final : public StateComponent {
public:
	explicit HeroStateComponent(CombatEntity &hero); // after its animator

private:
	// Brings the figure back to rest, as after a skill's charge.
	class HeroIdleState final : public JXLite::JxState {
	public:
		using JxState::JxState;

	private:
		void OnEnter(JxState *previous) override;
	};
	// Only while the battle is being played.
	struct HeroIdle2Death final : Idle2Death {
		using Idle2Death::Idle2Death;
		bool OnCheck() override;
	};

	HeroIdleState _idle{"HeroIdleState"};
	DeathState _death{"HeroDeathState"};
	JXLite::JxState _perpare{"HeroPerpareState"}, _waiting{"HeroWaitingState"};
	HeroIdle2Death _idle2Death{_idle, _death, "HeroIdle2Death"};
};

// He holds his pose and shows his template's child "Effect". No hero of the campaign has this state.
class HeroSleepState final : public JXLite::JxState {
public:
	using JxState::JxState;

private:
	void OnEnter(JxState *previous) override;
	void OnExit(JxState *next) override;
};

}
