/*
 * Plays clips on the figure of the entity's own node. Has stands before each of them, so a
 * disabled component, a missing figure or an unknown clip ends the call without its callback.
 * Birth and death share PlayThrough, which waits for the clip's length.
 */
#include "battle/spare/sprite_animator_component.h"

#include "battle/entities/combat_entity.h"
#include "engine/async/scheduler.h"
#include "engine/core/on_exit.h"
#include "engine/world/figure.h"
#include "engine/world/node.h"
#include "framework/jxlite_log.h"

namespace DOvid {

SpriteAnimatorComponent::SpriteAnimatorComponent(CombatEntity &entity)
	: ComponentOf(entity), _animator(entity.EntityObj->Get<engine::Figure>()) {}

void SpriteAnimatorComponent::UpdateAnimatorDir(int direction) {
	// Dropping the old sign first keeps repeated calls from turning him back: -2 with direction 1
	// becomes 2, and stays 2.
	const Vec2 scale = _entity.EntityObj->LocalScale();
	if (IsCanChangeDir)
		_entity.EntityObj->SetLocalScale({std::abs(scale.x) * static_cast<float>(direction), scale.y});
}

bool SpriteAnimatorComponent::Has(std::string_view clip) const {
	return Enabled && _animator && _animator->Has(clip);
}

void SpriteAnimatorComponent::SetIdle() {
	if (Has("idle"))
		_animator->Loop("idle");
}

void SpriteAnimatorComponent::SetWalk() {
	if (Has("walk") && _entity.CanWalk())
		_animator->Loop("walk");
}

int SpriteAnimatorComponent::PlayAttackAnim(int count, float speed, const std::function<void()> &callback) {
	if (!Has("attack"))
		return 0;
	if (count > 0)
		_animator->PlayOnce("attack");
	if (callback)
		callback();
	// Half a second at speed 2 answers 250.
	return count > 0 && speed > 0 ? static_cast<int>(_animator->Duration("attack") / speed * 1000) : 0;
}

engine::Task<> SpriteAnimatorComponent::PlayBornAnim(std::function<void()> callback) {
	bool isOver = false;
	// Runs whenever the coroutine's frame goes, so a task dropped during the wait is logged, while
	// one that got through is not.
	const engine::OnExit tell([&isOver] {
		if (!isOver)
			JXLite::JXLiteLog::LogError("出生动画被取消");
	});
	co_await PlayThrough("born", std::move(callback));
	isOver = true;
}

engine::Task<> SpriteAnimatorComponent::SetDie(std::function<void()> callback) {
	return PlayThrough("die", std::move(callback));
}

// Holds only a view of the name across the wait, so pass text that outlives it, such as a literal.
engine::Task<> SpriteAnimatorComponent::PlayThrough(std::string_view clip, std::function<void()> callback) {
	if (!Has(clip))
		co_return;
	_animator->PlayOnce(clip);
	co_await engine::Milliseconds(std::trunc(_animator->Duration(clip) * 1000));
	if (callback)
		callback();
}

}
