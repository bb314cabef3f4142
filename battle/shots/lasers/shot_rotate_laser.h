#pragma once

#include "battle/shots/base/shot_base_colorizable.h"
#include "battle/shots/warnings/laser_parts.h"

namespace DOvid {

// A beam of three parts that grows to its length, and then turns about its start. It ages with frames and with fixed
// steps, so it lasts half of the time to grow plus RotateTime.
class ShotRotateLaser final : public ShotBaseColorizable {
public:
	float TargetLength = 5, IncreaseSpeed = 0.1f;
	float RotateSpeed = 30, RotateTime = 4; // degrees a second; seconds

private:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;
	void OnOutBounds(float seconds) override { Age(seconds); }
	void SetLength(float length);

	LaserParts _parts;
};

}
