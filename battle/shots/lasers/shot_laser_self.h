#pragma once

#include "battle/shots/base/shot_base_colorizable.h"

namespace DOvid {

// A beam that stands where it was put, unseen and harmless until its delay is over. Its particles may warn meanwhile.
class ShotLaserSelf final : public ShotBaseColorizable {
public:
	float DelayTime = 1; // seconds

private:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;
	void SetShowed(bool isShowed);

	float _timer = 0;
	bool _isShowed = false;
};

}
