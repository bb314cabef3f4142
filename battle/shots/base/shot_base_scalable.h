#pragma once

#include "battle/shots/base/shot_base_animatable.h"

namespace DOvid {

// A shot that may pulse, in steps of a tenth.
class ShotBaseScalable : public ShotBaseAnimatable {
public:
	bool EnableScaling = false;
	int ScaleSpeed = 12; // 1 to 15
	float XFrom = 0.9f, XTo = 1.1f, YFrom = 0.9f, YTo = 1.1f;

protected:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;

private:
	struct Pulse {
		int tenths = 10, direction = 1;

		float Step(float from, float to);
	};

	Pulse _x, _y;
	int _counter = 0; // frames
};

}
