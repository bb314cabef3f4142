#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Fires one bullet group at somebody who lives, and looks for another when its target is gone.
class TargetSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

	// Asleep: the game calls none of these.
	Vec2 GetTargetVector() const;

private:
	engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	bool FindLivingTarget();
};

}
