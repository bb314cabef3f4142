#pragma once

#include "engine/world/component.h"

namespace engine {

// Draws with fewer pixels while frames take longer than they may, and with more of them again once there is time to
// spare. It works for as long as its node has it; without one, everything is drawn in full.
class DynamicResolution final : public Component {
public:
	explicit DynamicResolution(double desiredFrameRate = 60) : _desiredFrameTime(1000 / desiredFrameRate) {}

	void OnFrame() override;
	void OnDestroyed() override;

	// The rule alone: how long the last frame's work took, in milliseconds. From 0, the coarsest, to 1.
	double Judge(double frameTime);

private:
	void Change(double by);

	double _desiredFrameTime;
	double _frameTime = 0; // of the frame before
	double _currentScaleFactor = 1;
	int _scaleRaiseCounter = 0; // grows in frames that leave time to spare
};

}
