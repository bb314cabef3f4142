/*
 * Compares the work time of each frame with the time it may take and sets the screen's detail
 * accordingly. Too long a frame lowers the factor at once, while a rise has to wait for a counter
 * to fill, so detail goes quickly and returns slowly.
 */
#include "engine/spare/dynamic_resolution.h"

#include <algorithm>
#include <cmath>

#include "engine/app/engine.h"

namespace engine {
namespace {

constexpr double MinScaleFactor = 0.5; // of the pixels on either side

// Shares of the time that a frame may take
constexpr double DeltaThreshold = 0.035, HeadroomThreshold = 0.06;
constexpr double ScaleHeadroomClampMin = 0.1, ScaleHeadroomClampMax = 0.5;

constexpr int ScaleRaiseCounterLimit = 360, ScaleRaiseCounterSmallIncrement = 3, ScaleRaiseCounterBigIncrement = 10;
constexpr double ScaleIncreaseBasis = 0.035, ScaleIncreaseSmallFactor = 0.25, ScaleIncreaseBigFactor = 1;

}

double DynamicResolution::Judge(double frameTime) {
	const double delta = _frameTime > 0 ? frameTime - _frameTime : 0;
	const double headroom = _desiredFrameTime - frameTime;
	_frameTime = frameTime;
	if (headroom < 0) {
		// Lowers the factor by the share of the overrun: with 16 ms allowed, a frame of 20 ms
		// takes away 4 / 16 = 0.25.
		Change(headroom / _desiredFrameTime);
	} else if (delta > headroom) { // one more like this would be too much
		Change(-delta / _desiredFrameTime);
	} else {
		if (delta < 0)
			_scaleRaiseCounter += ScaleRaiseCounterBigIncrement;
		else if (headroom > HeadroomThreshold * _desiredFrameTime && delta < DeltaThreshold * _desiredFrameTime)
			_scaleRaiseCounter += ScaleRaiseCounterSmallIncrement;
		// Steady frames with time to spare get here after 360 / 3 = 120 frames, ever faster ones
		// after 36. Change empties the counter, so every drop starts the wait anew.
		if (_scaleRaiseCounter >= ScaleRaiseCounterLimit) {
			// More headroom makes a bigger step: at 30 % the ease is (0.3 - 0.1) / 0.4 = 0.5, and
			// the factor rises by 0.035 * 0.625, about 0.022.
			const double ease = std::clamp((headroom / _desiredFrameTime - ScaleHeadroomClampMin) /
											   (ScaleHeadroomClampMax - ScaleHeadroomClampMin),
										   0.0, 1.0);
			Change(ScaleIncreaseBasis * std::lerp(ScaleIncreaseSmallFactor, ScaleIncreaseBigFactor, ease));
		}
	}
	return _currentScaleFactor;
}

void DynamicResolution::Change(double by) {
	_scaleRaiseCounter = 0;
	_currentScaleFactor = std::clamp(_currentScaleFactor + by, 0.0, 1.0);
}

void DynamicResolution::OnFrame() {
	const double factor = Judge(GetEngine().WorkTime() * 1000);
	GetEngine().screen.SetDetail(static_cast<float>(MinScaleFactor + (1 - MinScaleFactor) * factor));
}

void DynamicResolution::OnDestroyed() {
	GetEngine().screen.SetDetail(1);
}

}
