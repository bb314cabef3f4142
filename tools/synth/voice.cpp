#include "tools/synth/voice.h"

#include "tools/synth/filter.h"
#include "tools/synth/pitch.h"
#include "tools/synth/sources.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace synth {

namespace {

// Curves are looked up once for so many samples; levels glide in between.
constexpr size_t BlockSize = 32;
using Block = std::array<float, BlockSize>;

// Every layer ends with a short fade, so that none can click.
constexpr float LastFade = .006f;

struct Sides {
	float left;
	float right;
};

// Equal loudness wherever the sound stands.
Sides PanGains(float pan) {
	const float angle = (std::clamp(pan, -1.f, 1.f) + 1) * std::numbers::pi_v<float> / 4;
	return {std::cos(angle), std::sin(angle)};
}

class LayerVoice {
public:
	LayerVoice(const Layer &layer, const Stroke &stroke)
		: _layer(layer), _stroke(stroke), _hz(Hertz(stroke.pitch)), _seconds(layer.Seconds(stroke.seconds, _hz)) {
		Random random(stroke.seed);
		for (int i = 0; i < layer.voices; i++) {
			const float place = layer.voices > 1 ? 2.f * i / (layer.voices - 1) - 1 : 0;
			const float detune = place * layer.spread / 2 + (i % 2 ? .13f : 0) * layer.spread / layer.voices;
			// Neighbours in pitch stand on opposite sides, so that neither side sounds sharp.
			const float side = i % 2 ? -place : place;
			_players.push_back({MakeSource(layer, _hz * std::exp2(detune / Octave), stroke.loudness, random),
								std::exp2(detune / Octave), PanGains(stroke.pan + side * layer.width)});
		}
		for (const Filter &filter : layer.filters) {
			_leftFilters.emplace_back(filter);
			_rightFilters.emplace_back(filter);
		}
	}

	void Play(Stereo &mix) {
		const auto blocks = static_cast<size_t>(_seconds * SampleRate / BlockSize) + 1;
		float gain = 0;
		for (size_t block = 0; block < blocks; block++) {
			const float seconds = static_cast<float>(block * BlockSize) / SampleRate;
			Block left{}, right{};
			RenderBlock(seconds, left, right);
			const float nextGain = block + 1 < blocks ? GainAt(seconds + BlockSize / float(SampleRate)) : 0;
			Add(mix, _stroke.start + block * BlockSize, left, right, gain, nextGain);
			gain = nextGain;
		}
	}

private:
	struct Player {
		std::unique_ptr<Source> source;
		float detune;
		Sides gains;
	};

	void RenderBlock(float seconds, Block &left, Block &right) {
		const float bend = _layer.pitch.At(seconds) + VibratoAt(seconds);
		const float hz = _hz * (bend == 0 ? 1 : std::exp2(bend / Octave));
		Block samples;
		for (Player &player : _players) {
			player.source->Fill(samples, hz * player.detune);
			for (size_t i = 0; i < BlockSize; i++) {
				left[i] += samples[i] * player.gains.left;
				right[i] += samples[i] * player.gains.right;
			}
		}
		for (MovingFilter &filter : _leftFilters)
			filter.Process(left, seconds, hz);
		for (MovingFilter &filter : _rightFilters)
			filter.Process(right, seconds, hz);
	}

	float VibratoAt(float seconds) const {
		const Vibrato &vibrato = _layer.vibrato;
		if (vibrato.semitones == 0 || seconds < vibrato.after)
			return 0;
		const float swell = std::min(1.f, (seconds - vibrato.after) * 3);
		return vibrato.semitones * swell *
			   std::sin(2 * std::numbers::pi_v<float> * vibrato.perSecond * (seconds - vibrato.after));
	}

	float GainAt(float seconds) const {
		float gain = _layer.level.At(seconds) * _layer.gain * Amplitude(_stroke.loudness) /
					 std::sqrt(static_cast<float>(_layer.voices));
		if (_layer.release && seconds > _stroke.seconds) {
			const float left = std::max(0.f, 1 - (seconds - _stroke.seconds) / *_layer.release);
			gain *= left * left * left;
		}
		return gain * std::clamp((_seconds - seconds) / LastFade, 0.f, 1.f);
	}

	static void Add(Stereo &mix, size_t start, const Block &left, const Block &right, float gain, float nextGain) {
		const float step = (nextGain - gain) / BlockSize;
		for (size_t i = 0; i < BlockSize; i++, gain += step) {
			size_t at = start + i;
			if (at >= mix.Size()) {
				if (!mix.loops)
					return;
				at %= mix.Size();
			}
			mix.left[at] += left[i] * gain;
			mix.right[at] += right[i] * gain;
		}
	}

	const Layer &_layer;
	const Stroke &_stroke;
	float _hz;
	float _seconds;
	std::vector<Player> _players;
	std::vector<MovingFilter> _leftFilters;
	std::vector<MovingFilter> _rightFilters;
};

}

void Play(const Instrument &instrument, const Stroke &stroke, Stereo &mix) {
	Stroke own = stroke;
	for (const Layer &layer : instrument.layers) {
		own.seed = own.seed * 31 + 7;
		LayerVoice(layer, own).Play(mix);
	}
}

float SecondsHeard(const Instrument &instrument, const Stroke &stroke) {
	float longest = 0;
	for (const Layer &layer : instrument.layers)
		longest = std::max(longest, layer.Seconds(stroke.seconds, Hertz(stroke.pitch)));
	return longest;
}

}
