#include "battle/shots/kinds/shot_bezier.h"

#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"

namespace DOvid {

void ShotBezier::Read(Settings &read) {
	ShotBaseColorizable::Read(read);
	read("TargetType", TargetType);
}

void ShotBezier::InitialSet() {
	ShotBaseColorizable::InitialSet();
	IsIgnoreObstacle = true;
	_target = TowardsTargetAlways;
	if (!_target)
		return EndWithoutTarget();
	_targetPos = _target->Position();
}

void ShotBezier::Update(float seconds) {
	constexpr float arrived = 0.05f, sharpness = 0.5f;
	if (TargetType == Aim::Target && _target->IsActive())
		_targetPos = _target->Position();
	const Vec2 way = _targetPos - Position();
	if (const float distance = glm::length(way); distance >= arrived) {
		const float up = CalcObject::VectorToRotationSlerp(GetNode().WorldRotation() + 90, way, sharpness / distance);
		GetNode().SetWorldRotation(up - 90);
		Move(GetNode().Up() * std::min(ScaledSpeed() * seconds, distance));
	}
	if (glm::distance(Position(), _targetPos) < arrived)
		RePoolOrDestroy();
}

void ShotBezier::Forget() {
	ShotBaseColorizable::Forget();
	_target = nullptr;
}

}
