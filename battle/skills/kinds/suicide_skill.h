#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Its owner kills itself, without charge-up or effects.
class SuicideSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

private:
	engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
};

}
