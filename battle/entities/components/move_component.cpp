/*
 * Walks a fighter in a straight line to a point: MoveToPoint starts a flow that takes one step a
 * frame, each measured afresh from the anchor point, until the target is near or the component is
 * disabled.
 */
#include "battle/entities/components/move_component.h"

#include <glm/geometric.hpp>

#include "battle/buffs/buff_component.h"
#include "battle/entities/combat_entity.h"
#include "battle/systems/base_battle.h"
#include "data/game_config.h"
#include "engine/app/engine.h"

namespace DOvid {

float MoveComponent::Speed() const {
	return static_cast<float>(_entity.GetAttValue(AttrType::Speed)) / Main::GameConfig::PERCENT_W;
}

void MoveComponent::MoveToPoint(Vec2 targetPos, std::function<void()> callback) {
	_entity.Start(Walk(targetPos, std::move(callback)));
}

void MoveComponent::SetMoveActive(bool isActive) {
	Enabled = isActive;
	if (!isActive)
		_entity.GetBuffComponent().CheckRemove(EBuffRemoveType::MonsterExitState);
}

engine::Task<> MoveComponent::Walk(Vec2 targetPos, std::function<void()> callback) {
	while (Enabled && glm::distance(_entity.AnchorPosition(), targetPos) > ArriveDistance) {
		StepAlong(targetPos - _entity.AnchorPosition());
		co_await engine::NextFrame();
	}
	if (callback)
		callback();
}

void MoveComponent::TurnTo(int direction) {
	const Vec2 scale = _entity.EntityObj->LocalScale();
	// The old sign is dropped first, so turning twice the same way changes nothing: a width of
	// -1.5 turned to 1 becomes 1.5.
	_entity.EntityObj->SetLocalScale({std::abs(scale.x) * static_cast<float>(direction), scale.y});
}

// Never beyond the way's end: a quick walker would swing round it for ever.
void MoveComponent::StepAlong(Vec2 way) {
	const float distance = glm::length(way), step = Speed() * _entity.Battle.GetEngine().clock.Delta();
	TurnTo(way.x > 0 ? 1 : -1);
	// With a step of 0.5 and 2 left, a quarter of the way is added. A way of length 0 is added
	// whole, so nothing is divided by zero.
	_entity.EntityObj->SetWorldPosition(_entity.Position() + (step < distance ? way * (step / distance) : way));
}

}
