/*
 * Fires at the given target or, without one, at the first of the skill's own; if that one is dead
 * or missing, it searches for a living one before it charges up.
 */
#include "battle/skills/kinds/target_skill.h"

#include "battle/skills/target_factory.h"
#include "battle/systems/base_battle.h"

using engine::Ref;
using engine::Task;

namespace DOvid {

Task<> TargetSkill::Execute(HitInfo, Ref<CombatEntity> target) {
	OnBeginAttack();
	if (!target)
		target = FirstSkillTarget();
	// If nobody living is found, the cast ends with neither charge-up nor shot.
	if (!target || target->IsDead()) {
		if (!FindLivingTarget())
			co_return;
		target = nullptr; // whoever is the first of its targets after the charge-up
	}
	co_await Prepare();
	co_await Shoot(target.Get());
	DoReleaseEffect();
}

Vec2 TargetSkill::GetTargetVector() const {
	return FirstSkillTarget() ? FirstSkillTarget()->HitPoint() - Owner->AtkPoint() : Vec2{0, 0};
}

bool TargetSkill::FindLivingTarget() {
	// The bound ends the loop when every search turns up someone dead.
	for (int search = 0; search < MaxTargetSearches && Battle.Targets().GetTargetCount(*Owner) > 0; ++search)
		if (CheckReleaseTargets() && !FirstSkillTarget()->IsDead())
			return true;
	return false;
}

}
