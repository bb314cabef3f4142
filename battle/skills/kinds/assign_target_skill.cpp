/*
 * After Prepare, makes the given target the only one, plays the effects and lands the hit, in that
 * order and without further waiting.
 */
#include "battle/skills/kinds/assign_target_skill.h"

#include "battle/skills/damage_args.h"

using engine::Ref;
using engine::Task;

namespace DOvid {

Task<> AssignTargetSkill::Execute(HitInfo hitInfo, Ref<CombatEntity> target) {
	co_await Prepare();
	SkillTargets = {target};
	DoReleaseEffect();
	DoPerpareEffect();
	OnCollisionEnter({.Attacker = Owner, .Target = target, .Ball = hitInfo.Ball, .HitDirection = hitInfo.HitDirection});
}

}
