#include "battle/summons/summon_move_component.h"

#include "battle/summons/summon_entity.h"
#include "battle/systems/base_battle.h"
#include "data/tables/battle_rows.h"
#include "engine/app/engine.h"

namespace DOvid {

SummonMoveComponent::SummonMoveComponent(SummonEntity &summon) : MoveComponent(summon) {
	if (summon.Config.MoveType.size() > 1)
		_radius = static_cast<float>(summon.Config.MoveType[1]);
}

void SummonMoveComponent::SetCircleTarget(CombatEntity &target) {
	_targetEntity = target;
	_time = 0;
	CircleMove();
}

void SummonMoveComponent::OnUpdate() {
	if (!_targetEntity)
		return;
	_time += _entity.Battle.GetEngine().clock.Delta();
	CircleMove();
}

void SummonMoveComponent::CircleMove() {
	const float radians = _radius * _time * Speed() / 2;
	_entity.EntityObj->SetWorldPosition(_targetEntity->Position() +
										_radius * Vec2{std::cos(radians), std::sin(radians)});
}

}
