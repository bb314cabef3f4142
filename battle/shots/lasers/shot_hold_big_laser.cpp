#include "battle/shots/lasers/shot_hold_big_laser.h"

#include "battle/skills/base_skill.h"
#include "battle/systems/base_battle.h"

namespace DOvid {

void ShotHoldBigLaser::Read(Settings &read) {
	ShotBase::Read(read);
	read("LaserStartAngle", LaserStartAngle);
	read("LaserEndAngle", LaserEndAngle);
	read("DurationAnglePerFrame", DurationAnglePerFrame);
}

void ShotHoldBigLaser::InitialSet() {
	ShotBase::InitialSet();
	_swept = 0;
	Turn();
}

void ShotHoldBigLaser::Update(float) {
	if (!Skill().Battle.InBattle())
		return;
	_swept += DurationAnglePerFrame;
	Turn();
	if (_swept >= std::abs(LaserEndAngle - LaserStartAngle))
		RePoolOrDestroy();
}

void ShotHoldBigLaser::Turn() {
	const float start = LaserStartAngle + (Owner().Camp == ECamp::Player ? 0.0f : 180);
	GetNode().SetWorldRotation(start + std::copysign(_swept, LaserEndAngle - LaserStartAngle));
}

}
