#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Gives the buffs that `TypeParams` names to the heroes of the other side within its range.
class AreaBuff final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

private:
	engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
};

}
