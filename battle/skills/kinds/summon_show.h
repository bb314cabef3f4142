#pragma once

#include <array>

#include "battle/skills/collision_skill.h"

namespace DOvid {

// The show of a summoning, without a telegraph. Nobody comes of it: that is `Q7SummonSkill`'s work.
class SummonShow : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

	bool CanRelease() override { return CheckReleaseStateAndCD(); }

	// Asleep: the game calls none of these.
	std::array<float, 2> GetAttrRate() const; // of health and attack, for whoever would be summoned

protected:
	engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	virtual void DoSummon() = 0;

	bool HasParams(size_t count) const; // so many in the first row of `TypeParams`; an error if not
	int WholeParam(size_t index) const; // halves go to the even neighbour

private:
	void DoEarlyWarning() override {}
};

}
