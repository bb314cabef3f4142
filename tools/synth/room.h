#pragma once

#include "tools/synth/stereo.h"

namespace synth {

// The sound of the space the music is played in.
struct Room {
	float seconds = 0; // until an echo has faded by 60 dB; 0 is open air, without any
	float brightness = .5f;
};

// What comes back from the walls. For a piece that loops, the end still rings in the beginning.
Stereo Reverberate(const Stereo &sound, const Room &room);

}
