#pragma once

#include "tools/synth/stereo.h"

namespace synth {

constexpr float HighestPeak = -3; // dB below full scale, for every sound

// Brings the mix to its loudness, holds its peaks down and cuts away the silence around it.
void Master(Stereo &mix, float loudness);

}
