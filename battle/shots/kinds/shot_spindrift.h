#pragma once

#include "battle/shots/base/shot_base_colorizable.h"

namespace DOvid {

// Drifts straight on, and is never aimed.
class ShotSpindrift final : public ShotBaseColorizable {
	void Update(float seconds) override {
		ShotBaseColorizable::Update(seconds);
		Move(Trajectory * ScaledSpeed() * seconds);
	}
};

}
