#pragma once

#include "battle/entities/components/move_component.h"

namespace DOvid {

class SummonEntity;

// Takes a summon round and round another fighter. The second number of its row's MoveType is the radius.
class SummonMoveComponent final : public MoveComponent {
public:
	explicit SummonMoveComponent(SummonEntity &summon);

	void SetCircleTarget(CombatEntity &target);
	void OnUpdate() override;
	void OnRelease() override { _targetEntity = nullptr; }

private:
	void CircleMove();

	float _radius = 1, _time = 0;
	engine::Ref<CombatEntity> _targetEntity;
};

}
