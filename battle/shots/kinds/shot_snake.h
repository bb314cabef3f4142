#pragma once

#include "battle/shots/base/shot_base_colorizable.h"

namespace DOvid {

// Weaves from side to side about a straight way.
class ShotSnake final : public ShotBaseColorizable {
public:
	float OffsetSpeed = 5;	// half waves a second
	float Amplitude = 0.5f; // the longest step aside, in one frame

private:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;

	Vec2 _perpendicular{0, 0};
	float _offset = 0;
};

}
