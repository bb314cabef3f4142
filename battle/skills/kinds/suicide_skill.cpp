/*
 * Deals the owner damage equal to its own health and reports the death.
 */
#include "battle/skills/kinds/suicide_skill.h"

#include "battle/skills/skill_condition_logic.h"
#include "battle/systems/base_battle.h"

using engine::Ref;
using engine::Task;

namespace DOvid {

Task<> SuicideSkill::Execute(HitInfo, Ref<CombatEntity>) {
	// Rounded up, so 12.3 health takes 13 damage.
	Owner->TakeHurt(Owner.Get(), static_cast<int>(std::ceil(Owner->GetAttValueF(AttrType::HP))));
	// The exchange sets the flag as it reads it, so a death already reported isn't reported again.
	if (Owner->IsDead() && !std::exchange(Owner->IsTriggerDead, true))
		Battle.Conditions().OnDead(Owner.Get(), *Owner);
	return {};
}

}
