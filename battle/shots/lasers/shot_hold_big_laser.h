#pragma once

#include "battle/shots/base/shot_base.h"

namespace DOvid {

// Sweeps from one angle to another, and hits what its collider meets. A monster's is turned half round.
class ShotHoldBigLaser final : public ShotBase {
public:
	float LaserStartAngle = 45, LaserEndAngle = 135;
	float DurationAnglePerFrame = 1;

private:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;
	void Turn();

	float _swept = 0; // degrees
};

}
