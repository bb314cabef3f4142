#include "battle/shots/kinds/shot_gravitational.h"

#include "battle/shots/new_bullet_group.h"
#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"
#include "engine/physics/rigid_body.h"

namespace DOvid {

void ShotGravitational::Read(Settings &read) {
	ShotPhysics::Read(read);
	read("IsUseCustomParabola", IsUseCustomParabola);
	read("ParabolicSpeed", ParabolicSpeed);
	read("GravityScale", GravityScale);
	read("CenterMassPivot", CenterMassPivot);
	read("PivotRotationSpeed", PivotRotationSpeed);
}

void ShotGravitational::Movement() {
	constexpr float height = 2, worldGravity = 9.81f;
	constexpr Vec2 toss{8, 5};
	if (!IsUseCustomParabola) {
		Body().SetKinematic(false);
		Body().SetGravityScale(GravityScale / worldGravity);
		Body().SetVelocity(Trajectory * ShotSpeed + Vec2{Trajectory.x < 0 ? -toss.x : toss.x, toss.y});
		return;
	}
	if (!BulletGroup()->TargetPos)
		return EndWithoutTarget();
	_targetPos = *BulletGroup()->TargetPos;
	_arc = Arc(Owner().AtkPoint(), ParabolicSpeed, height);
	GetNode().SetWorldPosition(Owner().AtkPoint());
}

void ShotGravitational::Step(float seconds) {
	constexpr float arrived = 0.2f;
	const Vec2 before = Position();
	if (IsUseCustomParabola)
		GetNode().SetWorldPosition(_arc.Step(_targetPos, seconds));
	if (CenterMassPivot) {
		const Vec2 way = IsUseCustomParabola ? Position() - before : Body().Velocity();
		GetNode().SetWorldRotation(
			CalcObject::VectorToRotationSlerp(GetNode().WorldRotation(), way, PivotRotationSpeed * seconds));
	}
	if (IsUseCustomParabola && glm::distance(Position(), _targetPos) < arrived)
		RePoolOrDestroy();
}

}
