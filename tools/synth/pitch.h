#pragma once

#include "tools/synth/text.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace synth {

constexpr int Octave = 12;

inline float Hertz(float pitch) {
	return 440 * std::exp2((pitch - 69) / Octave);
}
inline float Amplitude(float decibels) {
	return std::pow(10.f, decibels / 20);
}
inline float Decibels(float amplitude) {
	return 20 * std::log10(std::max(amplitude, 1e-6f));
}

// Takes a note's name ("F", "Bb", "C#") from the front of the text and gives the semitones above C.
std::optional<int> TakeNoteName(std::string_view &text);

// "A4" is 69; C4 the middle C.
int ReadPitch(const Line &line, std::string_view word);

}
