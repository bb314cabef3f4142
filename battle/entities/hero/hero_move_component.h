#pragma once

#include "battle/entities/components/move_component.h"
#include "engine/core/living.h"

namespace DOvid {

class HeroEntity;

// For battles of hero against hero: during his turn he walks up to the nearest enemy, and stops a little inside his
// range. The campaign's hero stands still and doesn't have it.
class HeroMoveComponent final : public MoveComponent {
public:
	enum class TraceState { None, FindingTarget, MovingToTarget, InAttackRange };

	explicit HeroMoveComponent(HeroEntity &hero);

	void MoveToPoint(Vec2 targetPos, std::function<void()> callback = {}) override;
	void OnUpdate() override;
	void OnRelease() override { ResetTraceState(); }
	void ResetTraceState();
	TraceState State() const { return _currentTraceState; }

	// Asleep: the game calls none of these.
	void OnTurnStart();
	void OnTurnEnd() { ResetTraceState(); }

private:
	void TurnTo(int direction) override;
	void FindTarget();
	void Approach();
	void StayInRange();
	bool HasLivingTarget() const;
	void Rest(TraceState state);

	HeroEntity &_hero;
	TraceState _currentTraceState = TraceState::None;
	engine::Ref<HeroEntity> _currentTarget;
	float _targetSearchTimer = 0; // seconds for which he keeps a living target
	float _randomOffset = 0;	  // how far inside his range this approach ends
};

}
