#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Never casts itself. It is there to be triggered, which hands out its buffs and starts its follow-up.
class GainBuff final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

	bool CanRelease() override { return false; }
};

}
