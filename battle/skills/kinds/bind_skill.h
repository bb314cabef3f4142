#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Ties a hero to his first target by the line that `SkillEffect` names, and gives that its buffs. His cast lasts as
// long as the longest of them, or until the target dies.
class BindSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

	void DoSkillEffect() override {} // it is the bond

private:
	engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	int GiveBuffs(CombatEntity &target); // answers the seconds to hold on
};

}
