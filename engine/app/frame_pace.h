#pragma once

namespace engine {

// When frames begin, so that each stays for the same whole number of the display's pictures: as many as leave the game
// about its wanted rate, or more. All times are seconds.
class FramePace {
public:
	// After a frame that was shown now, for which the game may have waited or not
	double NextBegin(double shown, double picturesPerSecond, double framesPerSecond);

private:
	double _begun = 0, _shown = 0; // the last frame
};

}
