#pragma once

#include "battle/shots/base/shot_base_rotatable.h"

namespace DOvid {

// A shot that may run through colours, and fade until it ends. All moving kinds derive from it.
class ShotBaseColorizable : public ShotBaseRotatable {
public:
	std::vector<engine::Color> ColorShift; // there and back again
	int colorShiftSpeed = 0;			   // 8: a colour a second
	bool steppedShift = false, randomStartColor = false;
	float Opacity = 1;
	int DissipateDelay = 0; // frames; 0: it never fades
	int DissipateSpeed = 0; // 8: in a second

protected:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;

private:
	engine::Color ShiftedColor(float seconds);
	float FadedAlpha(float seconds);

	Timer _dissipateTimer;
	float _faded = 0, _shifted = 0; // 0 to 1
	int _shiftIndex = 0, _shiftDir = 1;
};

}
