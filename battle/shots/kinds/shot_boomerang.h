#pragma once

#include "battle/shots/base/shot_base_colorizable.h"

namespace DOvid {

// Flies out for a time and then back to its emitter.
class ShotBoomerang : public ShotBaseColorizable {
public:
	float returnLimit = 0;				 // frames of the way out
	bool ReturnLimitAutoScale = false;	 // times themselves, over its speed
	bool IsStayAtTheTargetPoint = false; // it waits in its first target's row until they are over
	float ReturnSpeed = 1.2f;			 // against that of the way out

private:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;
	void FlyOut(float seconds);
	void FlyBack(float seconds);

	Timer _returnTimer;
	bool _isCanMove = true;
};

// One that also tells its skill whom it has left behind.
class ShotBoomerangDerive final : public ShotBoomerang {
	void OnTriggerExit(engine::Node &other) override;
};

}
