#pragma once

#include "tools/synth/stereo.h"

namespace synth {

struct Measures {
	float peak = 0;		 // dB below full scale
	float loudest = 0;	 // of any fifth of a second, in LUFS: how loud a short sound is
	float overall = 0;	 // the mean of all that isn't near silence, in LUFS: how loud music is
	float offset = 0;	 // the mean height, which should be 0
	float firstStep = 0; // what would be heard as a click: the height of the first sample, of the last one,
	float lastStep = 0;	 // and for a loop the jump from the last sample to the first, compared with its neighbours
	float seam = 0;
	float centre = 0; // Hz; the middle of the spectrum: how bright it is
};

Measures Measure(const Stereo &sound);

// The loudness by which a sound is balanced against others: `overall` for music, `loudest` for anything short.
float Loudness(const Stereo &sound);

}
