#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// A monster calls others to cells around it, where they fit. `TypeParams`: monster; columns; rows, for each of them.
class Q7SummonSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

	bool CanRelease() override { return CheckCD(); }
	void OnEndAttack() override {} // it isn't one

private:
	engine::Task<> DoSkill(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	void Summon(std::span<const float> params);
};

}
