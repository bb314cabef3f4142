/*
 * Drives a hero's figure: its clips, the way it looks, its place in the drawing order and its
 * size. The constructor finds the figure below his node and remembers its scale and order, which
 * growing and reviving bring back later. Death and revival share one coroutine that waits for the
 * clip, while an attack answers its length at once. He turns in two independent ways, by a flip of
 * the figure alone or by mirroring his whole node.
 */
#include "battle/entities/hero/hero_animator_component.h"

#include "battle/entities/combat_entity.h"
#include "battle/entities/components/ui_component.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "engine/world/figure.h"

namespace DOvid {
namespace {

constexpr float LeastTurnDistance = 0.5f;
constexpr int OrderInFront = 40; // of all monsters: whoever threw himself upon him would hide his fall
constexpr double ShrinkSeconds = 0.3, GrowSeconds = 0.6;

void SetScaleX(engine::Node &node, float x) {
	node.SetLocalScale({x, node.LocalScale().y});
}

}

HeroAnimatorComponent::HeroAnimatorComponent(CombatEntity &entity)
	: ComponentOf(entity), _animator(entity.EntityObj->GetBelow<engine::Figure>(true)) {
	if (!_animator)
		return;
	_defaultScale = _animator->GetNode().LocalScale();
	_defaultOrder = _animator->drawOrder.order;
}

// Clips

void HeroAnimatorComponent::PlayBornAnim() {
	if (Enabled && _animator)
		_animator->PlayOnce("born");
}

void HeroAnimatorComponent::Loop(std::string_view clip) {
	if (_animator)
		_animator->Loop(clip);
}

void HeroAnimatorComponent::SetHit() {
	if (_animator)
		_animator->PlayOnce("hit");
}

void HeroAnimatorComponent::PlayThrow() {
	// A throw may restart its own clip, so quick throws don't wait for each other, but another
	// clip that is still busy plays on.
	if (_animator && (!_animator->IsBusy() || _animator->Current() == "attack"))
		_animator->PlayOnce("attack");
}

void HeroAnimatorComponent::SetStop() {
	if (Enabled && _animator && _animator->IsBusy())
		_animator->SetState(_animator->Current(), false);
}

// The callback runs right after the clip is started, not at its end, and also when the clip
// doesn't play; a disabled component or a missing figure skips it. Speed shapes only the answer: a
// clip of 0.5 seconds at speed 2 gives 250, and a speed of 0 or less gives 0 instead of a division
// by zero.
int HeroAnimatorComponent::PlayAttackAnim(int count, std::string_view animName, float speed,
										  const std::function<void()> &callback) {
	if (!Enabled || !_animator)
		return 0;
	const bool plays = count > 0 && _animator->PlayOnce(animName);
	if (callback)
		callback();
	return plays && speed > 0 ? static_cast<int>(_animator->Duration(animName) / speed * 1000) : 0;
}

engine::Task<> HeroAnimatorComponent::SetDie(std::function<void()> callback) {
	if (_animator)
		_animator->drawOrder.order = OrderInFront;
	return PlayThrough("die", std::move(callback));
}

engine::Task<> HeroAnimatorComponent::SetRelive(std::function<void()> callback) {
	if (_animator)
		_animator->drawOrder.order = _defaultOrder;
	return PlayThrough("born", std::move(callback));
}

engine::Task<> HeroAnimatorComponent::PlayThrough(std::string_view clip, std::function<void()> callback) {
	if (!_animator)
		co_return;
	// Figure and wait must share one clock, or the callback would miss the end of the clip. Scaled
	// time returns before the callback, so whatever that plays follows the battle's speed again.
	_animator->time = engine::TimeKind::Unscaled;
	_animator->PlayOnce(clip);
	co_await engine::Milliseconds(std::trunc(_animator->Duration(clip) * 1000), engine::TimeKind::Unscaled);
	_animator->time = engine::TimeKind::Scaled;
	if (callback)
		callback();
}

void HeroAnimatorComponent::SetAnimPlaySpeed(float speed) {
	if (_animator)
		_animator->speed = speed;
}

int HeroAnimatorComponent::GetJumpAnimLength() const {
	return _animator ? static_cast<int>(_animator->Duration("jump") * 1000) : 0;
}

// Where he looks

void HeroAnimatorComponent::SetAnimatorDir(Vec2 target) {
	// With him at x 3, a target at 2.5 flips the figure, while one at 2.75 is too near and leaves
	// it as it was.
	const float across = target.x - _entity.AnchorPosition().x;
	if (_animator && std::abs(across) >= LeastTurnDistance)
		_animator->isFlipped = across < 0;
}

void HeroAnimatorComponent::UpdateAnimatorDir(int direction) {
	if (!IsCanChangeDir)
		return;
	// The old sign is dropped first, so repeated calls don't toggle him: -0.5 with direction 1
	// becomes 0.5 and stays there.
	const float x = std::abs(_entity.EntityObj->LocalScale().x) * static_cast<float>(direction);
	SetScaleX(*_entity.EntityObj, x);
	if (engine::Node *bar = _entity.GetUIComponent().EnergyBar()) // turned twice, it still fills from the left
		SetScaleX(*bar, x);
}

void HeroAnimatorComponent::UpdateAnimatorDir() {
	UpdateAnimatorDir(_entity.Camp == ECamp::Player ? -1 : 1);
}

float HeroAnimatorComponent::ScaleX() const {
	return _animator && _animator->isFlipped ? -1 : 1;
}

// Going and coming

void HeroAnimatorComponent::AnimDisappear(std::function<void()> callback) {
	_changeSmallTweener.Kill();
	if (_animator)
		_changeSmallTweener = ScaleTo({0, 0}, ShrinkSeconds, engine::EaseType::QuartOut).OnDone(std::move(callback));
}

void HeroAnimatorComponent::AnimAppear(std::function<void()> callback) {
	_changeLargeTweener.Kill();
	if (_animator)
		_changeLargeTweener =
			ScaleTo(_defaultScale, GrowSeconds, engine::EaseType::QuartIn).OnDone(std::move(callback));
}

engine::Tween HeroAnimatorComponent::ScaleTo(Vec2 scale, double seconds, engine::EaseType ease) {
	engine::Node &node = _animator->GetNode();
	const auto set = [&node](Vec2 now) { node.SetLocalScale(now); };
	return _entity.Battle.GetEngine().tweens.Change(_entity, node.LocalScale(), scale, seconds, set, {.ease = ease});
}

}
