#pragma once

#include "tools/synth/instrument.h"
#include "tools/synth/random.h"

#include <memory>
#include <span>

namespace synth {

constexpr int SampleRate = 44100;

// The raw tone of one voice, before filters and fades. Nothing in it lies above half the sample rate, so it never
// sounds harsh from aliasing.
class Source {
public:
	virtual ~Source() = default;

	// Fills the next samples, at the given pitch.
	virtual void Fill(std::span<float> samples, float hz) = 0;
};

// `firmness` in decibels above a normal touch: a string or a bell that is hit harder sounds brighter.
std::unique_ptr<Source> MakeSource(const Layer &layer, float hz, float firmness, Random &random);

}
