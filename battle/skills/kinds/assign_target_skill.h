#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Fires nothing: it lands one hit on whomever it is handed. A ball's damage and a monster's bite are of this kind.
class AssignTargetSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

private:
	engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
};

}
