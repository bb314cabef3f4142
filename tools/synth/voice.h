#pragma once

#include "tools/synth/instrument.h"
#include "tools/synth/stereo.h"

namespace synth {

// One note as it is to be played.
struct Stroke {
	size_t start = 0; // in samples
	float seconds = 0;
	float pitch = 60;
	float loudness = 0; // in decibels
	float pan = 0;		// -1 left to 1 right
	uint64_t seed = 0;
};

// Adds the note to the mix.
void Play(const Instrument &instrument, const Stroke &stroke, Stereo &mix);

// When the instrument is silent again, seconds after the note's start.
float SecondsHeard(const Instrument &instrument, const Stroke &stroke);

}
