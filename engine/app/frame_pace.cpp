#include "engine/app/frame_pace.h"

#include <algorithm>
#include <cmath>

namespace engine {

double FramePace::NextBegin(double shown, double picturesPerSecond, double framesPerSecond) {
	constexpr double enough = 0.9; // of the wanted rate: 55 frames a second on a display of 165 Hz, not 45 on one of 90
	const double picture = 1 / picturesPerSecond;
	const double pictures = std::floor(picturesPerSecond / (enough * framesPerSecond));
	const double stayed = shown - _shown;
	_shown = shown;
	if (pictures <= 1) {
		// The display sets the pace. Whoever slept to the end would wake a little late, and miss a picture now and
		// then.
		_begun += 0.9 * picture;
	} else {
		_begun += pictures * picture;
		if (std::abs(stayed - pictures * picture) > picture / 2) // it is ready just when a picture changes
			_begun += picture / 4;
	}
	return _begun = std::max(_begun, shown);
}

}
