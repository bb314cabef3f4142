/*
 * Runs one shot in fixed order: attack begun, preparation, bullets, release effect.
 */
#include "battle/skills/kinds/shoot_skill.h"

using engine::Ref;
using engine::Task;

namespace DOvid {

Task<> ShootSkill::Execute(HitInfo, Ref<CombatEntity>) {
	OnBeginAttack();
	co_await Prepare();
	co_await Shoot();
	DoReleaseEffect();
}

}
