#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Hits all its targets where they stand, or else raises an attribute of its ball. It is cast even with nobody to hit.
class SelectSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

	bool CanRelease() override { return CheckReleaseStateAndCD(); }

	// Asleep: the game calls none of these.
	void CheckAddBuff(CombatEntity &attacker, CombatEntity &target); // its buffs without a hit

private:
	engine::Task<> DoSkill(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	engine::Task<> ChargeUp();
	bool IsForBall() const;
};

}
