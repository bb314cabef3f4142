/*
 * Walks a hero up to his nearest enemy with a small state machine that takes one step per update.
 * A turn begins in FindingTarget; a found enemy leads to MovingToTarget and, once near enough, to
 * InAttackRange, from where he follows again if the distance grows. A target that dies or vanishes
 * sends him back to searching, and with no enemy left he rests in None until the next turn starts.
 */
#include "battle/entities/hero/hero_move_component.h"

#include <glm/geometric.hpp>

#include "battle/entities/hero/hero_animator_component.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/game_manager.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"

namespace DOvid {
namespace {

constexpr float TargetSearchInterval = 0.2f;						 // seconds
constexpr float LeastOffset = 0.2f, MostOffset = 0.6f, Slack = 0.1f; // world units

}

using enum HeroMoveComponent::TraceState;

HeroMoveComponent::HeroMoveComponent(HeroEntity &hero) : MoveComponent(hero), _hero(hero) {}

void HeroMoveComponent::MoveToPoint(Vec2 targetPos, std::function<void()> callback) {
	_hero.GetAnimator().SetWalk();
	// Idle is set before the callback, so a callback that starts another walk keeps its walking
	// clip.
	MoveComponent::MoveToPoint(targetPos, [this, callback = std::move(callback)] {
		_hero.GetAnimator().SetIdle();
		if (callback)
			callback();
	});
}

void HeroMoveComponent::TurnTo(int direction) {
	_hero.GetAnimator().UpdateAnimatorDir(direction);
}

void HeroMoveComponent::OnTurnStart() {
	_currentTraceState = FindingTarget;
	_targetSearchTimer = 0;
}

void HeroMoveComponent::ResetTraceState() {
	_currentTarget = nullptr;
	_currentTraceState = None;
	_targetSearchTimer = 0;
}

void HeroMoveComponent::OnUpdate() {
	const bool isPaused = _hero.Battle.Game().GetCurTimeSpeedState() == TimeSpeedState::Pause;
	if (_currentTraceState == None || _hero.IsDead() || isPaused)
		return;
	if (_currentTraceState == FindingTarget)
		FindTarget();
	else if (!HasLivingTarget())
		_currentTraceState = FindingTarget;
	else if (_currentTraceState == MovingToTarget)
		Approach();
	else
		StayInRange();
	_targetSearchTimer -= _hero.Battle.GetEngine().clock.Delta();
}

void HeroMoveComponent::FindTarget() {
	if (_targetSearchTimer <= 0 || !HasLivingTarget()) {
		_targetSearchTimer = TargetSearchInterval;
		_currentTarget = _hero.GetNearestAttackTarget();
	}
	if (_currentTarget)
		_currentTraceState = MovingToTarget;
	else
		Rest(None);
}

void HeroMoveComponent::Approach() {
	// Zero means not drawn yet. The offset is drawn once and kept, so the stopping point doesn't
	// jump between updates: with a range of 3 and an offset of 0.4 he walks until he is within
	// 2.6.
	if (_randomOffset == 0)
		_randomOffset = _hero.Battle.GetEngine().random.Real(LeastOffset, MostOffset);
	const Vec2 way = _currentTarget->Position() - _hero.Position();
	if (glm::length(way) > _hero.GetAttackRange() - _randomOffset) {
		_hero.GetAnimator().SetWalk();
		return StepAlong(way);
	}
	_randomOffset = 0;
	Rest(InAttackRange);
}

void HeroMoveComponent::StayInRange() {
	// He stops inside his range but follows only beyond its edge, at more than 3.1 for a range of
	// 3, so small shifts don't make him flicker between walking and idling.
	if (glm::distance(_currentTarget->Position(), _hero.Position()) > _hero.GetAttackRange() + Slack)
		_currentTraceState = MovingToTarget;
}

bool HeroMoveComponent::HasLivingTarget() const {
	return _currentTarget && !_currentTarget->IsDead();
}

void HeroMoveComponent::Rest(TraceState state) {
	_currentTraceState = state;
	_hero.GetAnimator().SetIdle();
}

}
