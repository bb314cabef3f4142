/*
 * Prepares, shoots and plays the release effect in that order, ignoring the target it is given.
 */
#include "battle/spare/trap_skill.h"

#include "battle/skills/damage_system.h"
#include "battle/systems/base_battle.h"

using engine::Ref;
using engine::Task;

namespace DOvid {

Task<> TrapSkill::Execute(HitInfo, Ref<CombatEntity>) {
	co_await Prepare();
	co_await Shoot();
	DoReleaseEffect();
}

void TrapSkill::OnHit(const DamageArgs &args) {
	if (const DamageResult result = TDamageSystem::Process(args); result.Damage > 0)
		DoDamage(*args.Target, result.Damage, result.HurtType);
	AddBuff(*args.Attacker, *args.Target);
}

void TrapSkill::OnRemove() {
	CollisionSkill::OnRemove();
	// Sent once the base has done its own removal; InsID tells which trap it was.
	Battle.TrapFinished.Send(InsID);
}

}
