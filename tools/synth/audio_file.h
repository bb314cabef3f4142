#pragma once

#include "tools/synth/stereo.h"

#include <string>

namespace synth {

// Short sounds are kept plain and in one channel: quick to load and to start.
std::string ToWav(const Stereo &sound);

// Music is kept as Ogg Vorbis, in stereo, a tenth of the size.
std::string ToOgg(const Stereo &sound);

}
