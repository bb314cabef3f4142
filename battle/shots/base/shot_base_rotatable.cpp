/*
 * Gives a shot its spin: InitialSet picks the starting turn and one signed speed, and Update adds
 * that speed to the local rotation frame by frame. Each override runs its ShotBaseScalable
 * counterpart first.
 */
#include "battle/shots/base/shot_base_rotatable.h"

#include "battle/shots/patterns/fire_base.h"
#include "engine/app/engine.h"

namespace DOvid {

void ShotBaseRotatable::Read(Settings &read) {
	ShotBaseScalable::Read(read);
	read("RandomStartRotation", RandomStartRotation);
	read("rotationSpeed", rotationSpeed);
	read("rotationSpeedRange", rotationSpeedRange);
	read("RotationDirection", RotationDirection);
}

void ShotBaseRotatable::InitialSet() {
	ShotBaseScalable::InitialSet();
	engine::Random &random = GetEngine().random; // its turn decides how it rebounds and what a box touches
	_rotationTimer.Reset();
	if (RandomStartRotation)
		GetNode().SetWorldRotation(static_cast<float>(random.Int(0, 360)));
	else if (!InheritStartRotation && Emitter()->ParentToEmitter == ParentType::never)
		GetNode().SetWorldRotation(0);

	// The spread is drawn once per launch: speed 4 with range 1 gives a spin between 3 and 5.
	_rotation = rotationSpeed + (rotationSpeedRange == 0 ? 0 : random.Real(-rotationSpeedRange, rotationSpeedRange));
	// A positive spin is counter-clockwise, so only `counter` keeps the sign for certain; `random`
	// flips it half the time.
	if (RotationDirection == RotationDir::random ? random.Int(0, 2) == 0 : RotationDirection != RotationDir::counter)
		_rotation = -_rotation;
}

void ShotBaseRotatable::Update(float seconds) {
	constexpr float framesUntilItsWayIsKnown = 2;
	ShotBaseScalable::Update(seconds);
	if (_rotation == 0)
		return;
	// Until the timer flags, the shot keeps the negative spin from InitialSet.
	if (RotationDirection == RotationDir::directional) {
		_rotationTimer.Run(framesUntilItsWayIsKnown, seconds);
		if (_rotationTimer.Flag)
			_rotation = -std::abs(_rotation) * Direction().x;
	}
	GetNode().SetLocalRotation(GetNode().LocalRotation() + _rotation * seconds * Timer::FramesPerSecond * Scale());
}

}
