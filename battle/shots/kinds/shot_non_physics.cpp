#include "battle/shots/kinds/shot_non_physics.h"

#include "battle/shots/patterns/fire_base.h"
#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"

namespace DOvid {

void ShotNonPhysics::Read(Settings &read) {
	ShotBaseColorizable::Read(read);
	read("IsTowardsTargetsAlways", IsTowardsTargetsAlways);
	read("IsSetAdvance", IsSetAdvance);
}

void ShotNonPhysics::InitialSet() {
	ShotBaseColorizable::InitialSet();
	if ((IsSetAdvance || IsTowardsTargetsAlways) && TowardsTargetAlways && TowardsTargetAlways->IsActive())
		AimAt(*TowardsTargetAlways);
}

void ShotNonPhysics::AimAt(const CombatEntity &target) {
	const Vec2 point = target.Position();
	HeadFor(point, rotationSpeed <= 0);
	if (const CombatEntity *walker = Skill().Target.Get(); walker && walker->IsActive() && !walker->IsDead())
		HeadFor(point - Vec2{0, LeadOn(*walker, point.x - Position().x, Trajectory, ShotSpeed)}, false);
}

void ShotNonPhysics::Update(float seconds) {
	ShotBaseColorizable::Update(seconds);
	if (TowardsTarget && !HasEnded())
		DoTowardsTarget();
	Move(Trajectory * ScaledSpeed() * seconds);
}

// Arriving is no hit: only contacts are.
void ShotNonPhysics::DoTowardsTarget() {
	constexpr float arrived = 0.5f;
	const Vec2 point = TowardsTarget->AtkPoint();
	if (TowardsTarget->IsActive() && glm::distance(Position(), point) >= arrived)
		return HeadFor(point);
	TowardsTarget = nullptr;
	if (std::exchange(IsTowardsPlayer, false) && !PerformCatapultAction(true))
		RePoolOrDestroy();
}

}
