#pragma once

#include "tools/synth/sound.h"

namespace synth {

// Tones a semitone (or an octave more) apart that sound together as a bar begins: nearly always a slip of the pen.
// Each is told as a line for the composer.
std::vector<std::string> FindClashes(const Sound &sound);

}
