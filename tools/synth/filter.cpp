/*
 * Filters a block of samples in place, with a cutoff read from its curve once per call. Two state
 * values carry over between calls, so the blocks of one signal must come in order.
 */
#include "tools/synth/filter.h"

#include "tools/synth/sources.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace synth {

void MovingFilter::Process(std::span<float> samples, float seconds, float hz) {
	const float wanted = _filter.cutoff.At(seconds) * (_filter.followsPitch ? hz : 1);
	// The tangent below runs off to infinity at half the sample rate, so the cutoff stays under
	// it.
	const float cutoff = std::clamp(wanted, 15.f, .46f * SampleRate);
	const float g = std::tan(std::numbers::pi_v<float> * cutoff / SampleRate);
	const float k = 1 / _filter.resonance;
	const float a1 = 1 / (1 + g * (g + k));
	const float a2 = g * a1;
	const float a3 = g * a2;
	for (float &sample : samples) {
		const float rest = sample - _second;
		const float band = a1 * _first + a2 * rest;
		const float low = _second + a2 * _first + a3 * rest;
		_first = 2 * band - _first;
		_second = 2 * low - _second;
		switch (_filter.kind) {
			case Filter::Kind::Lowpass: sample = low; break;
			case Filter::Kind::Highpass: sample = sample - k * band - low; break;
			case Filter::Kind::Bandpass: sample = k * band; break;
		}
	}
}

}
