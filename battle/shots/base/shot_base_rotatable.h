#pragma once

#include "battle/shots/base/shot_base_scalable.h"

namespace DOvid {

// `directional` rolls like a wheel, the way the shot flies.
BOOST_DEFINE_ENUM_CLASS(RotationDir, counter, clockwise, random, directional)

// A shot that may spin.
class ShotBaseRotatable : public ShotBaseScalable {
public:
	bool RandomStartRotation = false;
	float rotationSpeed = 0, rotationSpeedRange = 0; // degrees a frame, and by how much more or less
	RotationDir RotationDirection = RotationDir::counter;

protected:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;

private:
	float _rotation = 0;
	Timer _rotationTimer;
};

}
