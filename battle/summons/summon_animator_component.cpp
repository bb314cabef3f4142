/*
 * Drives the figure below an entity's node. Walking and dying are states, set together, while hits
 * and attacks are single clips. One PlayAttackAnim is a task that waits after each clip; the other
 * plays at most one and returns its length for the caller to wait.
 */
#include "battle/summons/summon_animator_component.h"

#include "battle/entities/combat_entity.h"
#include "engine/async/scheduler.h"
#include "engine/world/figure.h"
#include "engine/world/node.h"

namespace DOvid {
namespace {

int ToMilliseconds(float seconds) {
	return static_cast<int>(seconds * 1000);
}

}

FigureAnimator::FigureAnimator(CombatEntity &entity)
	: ComponentOf(entity), _animator(entity.EntityObj->GetBelow<engine::Figure>(true)) {}

void FigureAnimator::SetAnimPlaySpeed(float speed) {
	if (_animator)
		_animator->speed = speed;
}

float FigureAnimator::GetAnimPlaySpeed() const {
	return _animator ? _animator->speed : 1;
}

float FigureAnimator::GetAnimDuration(std::string_view clip) const {
	return _animator ? _animator->Duration(clip) : 0;
}

void FigureAnimator::PlayOnce(std::string_view clip) {
	if (Enabled && _animator)
		_animator->PlayOnce(clip);
}

void SummonAnimatorComponent::SetStates(bool walks, bool dies) {
	if (!Enabled || !_animator)
		return;
	// Both are written each time, so entering one state leaves the other.
	_animator->SetState("walk", walks);
	_animator->SetState("die", dies);
}

void SummonAnimatorComponent::SetAttack(int count) {
	if (Enabled)
		_entity.Start(PlayAttackAnim(count));
}

engine::Task<> SummonAnimatorComponent::PlayAttackAnim(int count) {
	for (; count > 0; --count) {
		PlayOnce("attack");
		co_await engine::Milliseconds(ToMilliseconds(GetAnimDuration("attack")));
	}
}

int SummonAnimatorComponent::PlayAttackAnim(int count, std::string_view clip, float speed,
											const std::function<void()> &callback) {
	// Nothing is called back in these cases; the speed is also a divisor below.
	if (!Enabled || !_animator || speed <= 0)
		return 0;
	SetAnimPlaySpeed(speed);
	if (count > 0)
		PlayOnce(clip);
	if (callback)
		callback();
	// Other clips are played too, but answer 0. An attack of one second at speed 2 answers 500.
	const bool isAttack = clip == "Attack" || clip.starts_with("SpecialAttack");
	return isAttack ? ToMilliseconds(GetAnimDuration(clip) / speed) : 0;
}

engine::Task<> SummonAnimatorComponent::SetDie(std::function<void()> callback) {
	constexpr int early = 100; // milliseconds
	if (!Enabled)
		co_return;
	SetStates(false, true);
	// A clip of 500 milliseconds calls back after 400, and one under 100 without a negative wait.
	// With no figure the length is 0, so the callback still comes.
	co_await engine::Milliseconds(std::max(ToMilliseconds(GetAnimDuration("die")) - early, 0));
	if (callback)
		callback();
}

void SummonAnimatorComponent::SetAnimatorDir(Vec2 direction) {
	// A zero direction keeps the present facing.
	if (IsCanChangeDir && _animator && direction != Vec2{0, 0})
		_animator->isFlipped = direction.x > 0;
}

}
