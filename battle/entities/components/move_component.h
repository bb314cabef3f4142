#pragma once

#include <functional>

#include "battle/battle_config.h"
#include "battle/entities/components/base_component.h"
#include "engine/async/task.h"

namespace DOvid {

class CombatEntity;

// Moves a fighter freely over the field. Monsters don't have it: they go down their columns.
class MoveComponent : public ComponentOf<CombatEntity> {
public:
	using ComponentOf::ComponentOf;

	static constexpr float ArriveDistance = 0.1f;

	float Speed() const; // world units a second
	// Calls back when he is there, or when movement is switched off.
	virtual void MoveToPoint(Vec2 targetPos, std::function<void()> callback = {});
	void SetMoveActive(bool isActive);

protected:
	virtual void TurnTo(int direction); // 1 looks to the right, -1 to the left
	void StepAlong(Vec2 way);			// as far as this frame takes him

private:
	engine::Task<> Walk(Vec2 targetPos, std::function<void()> callback);
};

}
