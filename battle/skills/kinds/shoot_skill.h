#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Fires one bullet group, and counts as an attack.
class ShootSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

private:
	engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
};

}
