#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Lays out its bullet group without needing a target. Its hits are plain damage and always give their buffs, and its
// areas end when it is taken away. No `SkillType` leads here yet.
class TrapSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

	bool CanRelease() override { return CheckReleaseStateAndCD(); }
	void OnRemove() override;

private:
	engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	void OnHit(const DamageArgs &args) override;
};

}
