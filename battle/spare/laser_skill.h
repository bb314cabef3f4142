#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Shoots twice at where its target stood as the cast began. No `SkillType` leads here yet.
class LaserSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

	std::optional<Vec2> SkillPosition;

	std::optional<Vec2> AimPoint() const override { return SkillPosition; }
	void OnDead(CombatEntity &target); // its own target's death cuts the second shot short

private:
	engine::Task<> DoSkill(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;

	engine::CancelGroup _cancelHandler;
};

}
