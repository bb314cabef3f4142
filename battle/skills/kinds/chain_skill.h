#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Strikes several, and draws a line to each: the first of its `SkillEffect`. `FilterCondition` says how many.
class ChainSkill : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

	void DoSkillEffect() override {} // only the links play it

protected:
	static constexpr int LinkInterval = 100; // milliseconds

	int ChainLength() const;
	void PlayEffect(Vec2 from, Vec2 to);
	CombatEntity *FindNextTarget(Vec2 from, ECamp camp) const; // who lives, and isn't linked yet

	Targets _chosenList; // of the latest cast: an older chain that still runs goes on with it
};

}
