#pragma once

#include "tools/synth/sound.h"
#include "tools/synth/stereo.h"

namespace synth {

// Plays the whole sound, ready for the game. Variants differ a little in pitch and touch.
Stereo Render(const Sound &sound, int variant = 0);

// One track as it stands in the mix, without the room: for whoever balances the tracks against each other.
Stereo RenderTrack(const Sound &sound, size_t track);

}
