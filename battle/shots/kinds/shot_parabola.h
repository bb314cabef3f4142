#pragma once

#include "battle/shots/base/shot_base_colorizable.h"

namespace DOvid {

// Is lobbed to where its target stood: it climbs evenly for half its time, and sinks for the other half.
class ShotParabola final : public ShotBaseColorizable {
public:
	float YOffset = 1; // how far it rises over the higher end

private:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;

	Vec2 _startPos{0, 0}, _targetPos{0, 0};
	float _offsetY = 0;				   // its height over the straight way, at the top
	float _totleTime = 0, _timers = 0; // seconds
};

}
