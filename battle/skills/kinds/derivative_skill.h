#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Leaves a thing on the field, at its target's feet or on it. Every monster that touches the thing is hit.
class DerivativeSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

	void DOExecute(CombatEntity &toucher) override;

private:
	engine::Task<> DoSkill(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	engine::Task<> HitToucher(engine::Ref<CombatEntity> toucher);
};

}
