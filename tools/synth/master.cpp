/*
 * Finishes a mix in place, in a fixed order. Rumble goes first, so that it doesn't count in the
 * loudness that is measured next; peaks are held after scaling, when their final heights are
 * known. A sound that doesn't loop is then trimmed and faded, in that order, because the fades
 * belong on the samples that remain. A loop keeps its length, so that its end still meets its
 * start.
 */
#include "tools/synth/master.h"

#include "tools/synth/measure.h"
#include "tools/synth/pitch.h"
#include "tools/synth/sources.h"

#include <algorithm>
#include <cmath>

namespace synth {

namespace {

constexpr float SilenceLevel = -66; // dB; quieter than this at its ends, a sound is cut off

void Scale(Stereo &mix, float gain) {
	for (std::vector<float> *side : {&mix.left, &mix.right}) {
		for (float &sample : *side)
			sample *= gain;
	}
}

// Takes away what is too low to be heard and would only push the wave off its middle.
void CutRumble(Stereo &mix) {
	constexpr float Keep = .9965f; // about 25 Hz
	for (std::vector<float> *side : {&mix.left, &mix.right}) {
		float before = 0;
		float high = 0;
		// A loop is run through twice. The first round writes nothing and only brings the filter
		// to the state it has at the end, so that the start carries on from there without a jump.
		for (int round = mix.loops ? 0 : 1; round < 2; round++) {
			const std::vector<float> raw = *side;
			std::vector<float> &out = *side;
			for (size_t i = 0; i < raw.size(); i++) {
				high = Keep * (high + raw[i] - before);
				before = raw[i];
				if (round == 1)
					out[i] = high;
			}
		}
	}
}

size_t Wrapped(size_t position, std::ptrdiff_t offset, size_t size) {
	const auto length = static_cast<std::ptrdiff_t>(size);
	// The remainder of a negative number is negative in C++, hence the second one: position 0 with
	// offset -1 in a size of 10 gives -1, then 9.
	return static_cast<size_t>(((static_cast<std::ptrdiff_t>(position) + offset) % length + length) % length);
}

// A hundredth of a second to either side.
constexpr std::ptrdiff_t Reach = SampleRate / 100;

// The lowest gain within reach before and after each one. Nearly all gains are 1, only the others are looked at.
std::vector<float> LowestAround(const std::vector<float> &gains) {
	std::vector<float> lowest(gains.size(), 1);
	for (size_t i = 0; i < gains.size(); i++) {
		for (std::ptrdiff_t offset = -Reach; offset <= Reach && gains[i] < 1; offset++) {
			float &each = lowest[Wrapped(i, offset, gains.size())];
			each = std::min(each, gains[i]);
		}
	}
	return lowest;
}

std::vector<float> MeanAround(const std::vector<float> &gains) {
	std::vector<float> means(gains.size());
	double sum = 0;
	for (std::ptrdiff_t offset = -Reach; offset <= Reach; offset++)
		sum += gains[Wrapped(0, offset, gains.size())];
	for (size_t i = 0; i < gains.size(); i++) {
		means[i] = static_cast<float>(sum / (2 * Reach + 1));
		// The sum slides along: the gain entering ahead is added and the one falling out behind is
		// taken off, which saves adding up the whole window for each sample.
		sum += gains[Wrapped(i, Reach + 1, gains.size())] - gains[Wrapped(i, -Reach, gains.size())];
	}
	return means;
}

// Turns the sound down a little around its highest peaks, smoothly and beforehand.
void HoldPeaks(Stereo &mix, float ceiling) {
	std::vector<float> gains(mix.Size());
	for (size_t i = 0; i < mix.Size(); i++)
		gains[i] = ceiling / std::max({ceiling, std::abs(mix.left[i]), std::abs(mix.right[i])});
	// Both steps must use the same reach. A peak at twice the ceiling needs a gain of .5;
	// LowestAround spreads that over the whole window which MeanAround averages there, so the
	// smoothed gain at the peak is no higher than .5.
	gains = MeanAround(LowestAround(gains));
	for (size_t i = 0; i < mix.Size(); i++) {
		mix.left[i] *= gains[i];
		mix.right[i] *= gains[i];
	}
}

void CutSilence(Stereo &mix) {
	const float silence = Amplitude(SilenceLevel);
	const auto isHeard = [&](size_t i) { return std::max(std::abs(mix.left[i]), std::abs(mix.right[i])) > silence; };
	// A sound that is silent throughout ends up empty, which FadeEnds can take.
	size_t end = mix.Size();
	while (end > 1 && !isHeard(end - 1))
		end--;
	size_t start = 0;
	while (start < end && !isHeard(start))
		start++;
	for (std::vector<float> *side : {&mix.left, &mix.right}) {
		side->resize(end);
		side->erase(side->begin(), side->begin() + static_cast<std::ptrdiff_t>(start));
	}
}

void FadeEnds(Stereo &mix) {
	constexpr size_t FadeIn = SampleRate / 2000;
	// The fade out lasts 20 ms, or half of what is left if that is shorter.
	const size_t fadeOut = std::min<size_t>(SampleRate / 50, mix.Size() / 2);
	for (std::vector<float> *side : {&mix.left, &mix.right}) {
		std::vector<float> &samples = *side;
		for (size_t i = 0; i < std::min(FadeIn, samples.size()); i++)
			samples[i] *= static_cast<float>(i) / FadeIn;
		for (size_t i = 0; i < fadeOut; i++)
			samples[samples.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(fadeOut);
	}
}

}

void Master(Stereo &mix, float loudness) {
	CutRumble(mix);
	// A mix measured at -20 that should be at -14 is raised by 6 dB.
	Scale(mix, Amplitude(loudness - Loudness(mix)));
	HoldPeaks(mix, Amplitude(HighestPeak));
	if (!mix.loops) {
		CutSilence(mix);
		FadeEnds(mix);
	}
}

}
