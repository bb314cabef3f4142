#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// A hero's charge. It does nothing of its own, and lasts for as long as he moves.
class ChargeSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

private:
	engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
};

}
