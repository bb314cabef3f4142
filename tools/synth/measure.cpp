/*
 * Puts numbers to a sound: its peak, loudness, offset, the steps at its ends and its brightness.
 * For loudness, each side runs through the two weighting filters and its squares are gathered in
 * twentieths of a second. LoudestWindow and MeanAbove both work from that one table, for short
 * sounds and for music. Loudness measures everything and picks one of the two by whether the sound
 * loops.
 */
#include "tools/synth/measure.h"

#include "tools/synth/pitch.h"
#include "tools/synth/sources.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>

namespace synth {

namespace {

constexpr double Pi = std::numbers::pi;

// A second-order filter, fed with one sample at a time.
struct Biquad {
	// HeadShelf and LowCut fill these by position, already divided by a0, so their order matters.
	double b0, b1, b2, a1, a2;
	// What the filter remembers of earlier samples; each side therefore needs filters of its own.
	double z1 = 0;
	double z2 = 0;

	double Process(double x) {
		const double y = b0 * x + z1;
		z1 = b1 * x - a1 * y + z2;
		z2 = b2 * x - a2 * y;
		return y;
	}
};

// The ear's weighting of ITU-R BS.1770: the head lifts high tones, and low ones count less.
Biquad HeadShelf() {
	const double k = std::tan(Pi * 1681.974 / SampleRate);
	const double high = std::pow(10, 3.99984 / 20);
	const double band = std::pow(high, .49966);
	const double q = .70718;
	const double a0 = 1 + k / q + k * k;
	return {(high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / q + k * k) / a0,
			2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
}

Biquad LowCut() {
	const double k = std::tan(Pi * 38.1355 / SampleRate);
	const double q = .50033;
	const double a0 = 1 + k / q + k * k;
	return {1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
}

constexpr size_t Hop = SampleRate / 20;
constexpr size_t HopsPerWindow = 4;

// The weighted energy of each twentieth of a second, both sides added.
std::vector<double> WeightedEnergy(const Stereo &sound) {
	// The extra place takes the incomplete twentieth at the end.
	std::vector<double> energy(sound.Size() / Hop + 1);
	for (const std::vector<float> *side : {&sound.left, &sound.right}) {
		Biquad shelf = HeadShelf();
		Biquad cut = LowCut();
		for (size_t i = 0; i < side->size(); i++) {
			const double weighted = cut.Process(shelf.Process((*side)[i]));
			energy[i / Hop] += weighted * weighted / Hop;
		}
	}
	return energy;
}

float ToLufs(double energy) {
	// The lower bound keeps silence from reaching the logarithm of 0; it comes out as -100.691.
	return static_cast<float>(-.691 + 10 * std::log10(std::max(energy, 1e-10)));
}

float LoudestWindow(const std::vector<double> &energy) {
	double loudest = 0;
	for (size_t i = 0; i < energy.size(); i++) {
		const auto start = energy.begin() + static_cast<std::ptrdiff_t>(i);
		// Near the end fewer hops remain, but the sum is still divided by four, as if silence
		// followed. A single hop of energy .04 counts as .01.
		const auto length = static_cast<std::ptrdiff_t>(std::min(HopsPerWindow, energy.size() - i));
		loudest = std::max(loudest, std::accumulate(start, start + length, 0.) / HopsPerWindow);
	}
	return ToLufs(loudest);
}

double MeanAbove(const std::vector<double> &energy, double floor) {
	double sum = 0;
	int count = 0;
	for (double each : energy) {
		if (each > floor) {
			sum += each;
			count++;
		}
	}
	return count ? sum / count : 0;
}

float Mean(const std::vector<float> &samples) {
	return static_cast<float>(std::accumulate(samples.begin(), samples.end(), 0.) /
							  std::max<double>(1, static_cast<double>(samples.size())));
}

// How far the loop's jump back to its start goes beyond where the curve was heading.
float Seam(const std::vector<float> &samples) {
	const size_t size = samples.size();
	if (size < 4)
		return 0;
	// Carries the last two samples on in a straight line: after .2 and .3 it expects .4, so a loop
	// starting at 0 has a seam of .4.
	const float heading = 2 * samples[size - 1] - samples[size - 2];
	return std::abs(samples[0] - heading);
}

// From how fast the wave changes compared with its height.
float SpectrumCentre(const std::vector<float> &samples) {
	// Not quite 0, so that silence doesn't divide by zero.
	double height = 1e-12;
	double change = 0;
	for (size_t i = 1; i < samples.size(); i++) {
		height += samples[i] * samples[i];
		change += std::pow(samples[i] - samples[i - 1], 2);
	}
	// For a steady sine the root of change over height is twice the sine of pi * frequency /
	// SampleRate, and this solves it for the frequency. The minimum keeps the arcsine within its
	// range.
	return static_cast<float>(std::asin(std::min(1., std::sqrt(change / height) / 2)) * SampleRate / Pi);
}

}

Measures Measure(const Stereo &sound) {
	Measures measures;
	// The ends are read below with front() and back(), which need at least one sample.
	if (sound.Size() == 0)
		return measures;
	float peak = 0;
	for (size_t i = 0; i < sound.Size(); i++)
		peak = std::max({peak, std::abs(sound.left[i]), std::abs(sound.right[i])});
	const std::vector<double> energy = WeightedEnergy(sound);
	measures.peak = Decibels(peak);
	measures.loudest = LoudestWindow(energy);
	// The inner mean leaves out what is below about -70.7 LUFS. The outer one then counts only
	// what is above a tenth of that mean, 10 dB lower, so that pauses don't pull music down.
	measures.overall = ToLufs(MeanAbove(energy, MeanAbove(energy, 1e-7) / 10));
	measures.offset = std::max(std::abs(Mean(sound.left)), std::abs(Mean(sound.right)));
	measures.firstStep = std::max(std::abs(sound.left.front()), std::abs(sound.right.front()));
	measures.lastStep = std::max(std::abs(sound.left.back()), std::abs(sound.right.back()));
	measures.seam = std::max(Seam(sound.left), Seam(sound.right));
	measures.centre = SpectrumCentre(sound.left);
	return measures;
}

float Loudness(const Stereo &sound) {
	const Measures measures = Measure(sound);
	return sound.loops ? measures.overall : measures.loudest;
}

}
