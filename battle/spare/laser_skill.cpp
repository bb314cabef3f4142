/*
 * Fixes the aim, runs the base cast, then Execute once more without a target, under a token that
 * OnDead can cancel.
 */
#include "battle/spare/laser_skill.h"

using engine::Ref;
using engine::Task;

namespace DOvid {
namespace {

constexpr int LaserHitsKey = 100001; // among the target's counters

}

Task<> LaserSkill::DoSkill(HitInfo hitInfo, Ref<CombatEntity> target) {
	// Asks the base class by name, since the override would answer with the previous cast's point.
	SkillPosition = CollisionSkill::AimPoint();
	OnBeginAttack();
	co_await CollisionSkill::DoSkill(hitInfo, target);
	co_await Execute({}, nullptr).With(_cancelHandler.Token());
}

void LaserSkill::OnDead(CombatEntity &target) {
	target.RemoveConditionParam(ID, LaserHitsKey);
	if (!FirstSkillTarget() || FirstSkillTarget() == &target)
		_cancelHandler.Cancel();
}

}
