#include "battle/shots/kinds/shot_gravitational_bullet.h"

#include "battle/shots/new_bullet_group.h"
#include "battle/shots/patterns/fire_base.h"
#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"

namespace DOvid {

void ShotGravitationalBullet::Read(Settings &read) {
	ShotPhysics::Read(read);
	read("ParabolicSpeed", ParabolicSpeed);
	read("ParabolaCoefficientY", ParabolaCoefficientY);
	read("IsTrace", IsTrace);
	read("IsBulletDirectionAligned", IsBulletDirectionAligned);
}

void ShotGravitationalBullet::Movement() {
	_target = ChooseTarget();
	if (!_target && !BulletGroup()->TargetPos)
		return EndWithoutTarget();
	_aimPoint = _target ? _target->Position() : *BulletGroup()->TargetPos;
	GetNode().SetWorldPosition(Emitter()->GetNode().WorldPosition());
	_arc = Arc(Position(), ParabolicSpeed, ParabolaCoefficientY);
}

CombatEntity *ShotGravitationalBullet::ChooseTarget() const {
	if (TowardsTargetAlways && TowardsTargetAlways->IsActive())
		return TowardsTargetAlways.Get();
	CombatEntity *traced = IsTrace ? Skill().Target.Get() : nullptr;
	return traced && !traced->IsDead() && traced->CanBeAttacked() ? traced : nullptr;
}

void ShotGravitationalBullet::Update(float seconds) {
	if (_target && _target->IsActive())
		_aimPoint = _target->Position();
	const Vec2 before = Position();
	GetNode().SetWorldPosition(_arc.Step(_aimPoint, seconds));
	if (IsBulletDirectionAligned)
		GetNode().SetWorldRotation(CalcObject::AngleBetweenVectors(before, Position()));
	if (!_arc.HasPassed(glm::distance(Position(), _aimPoint)))
		return;
	Finished();
	if (_target)
		OnHit(*_target->EntityObj, 0);
	RePoolOrDestroy();
}

void ShotGravitationalBullet::Forget() {
	ShotPhysics::Forget();
	_target = nullptr;
}

}
