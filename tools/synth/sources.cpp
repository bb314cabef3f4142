#include "tools/synth/sources.h"

#include "tools/synth/pitch.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <numeric>

namespace synth {

namespace {

constexpr float Tau = 2 * std::numbers::pi_v<float>;
constexpr float HighestHz = .45f * SampleRate;

// How far a ring time's fade goes: 60 dB, as a natural logarithm.
constexpr float FadeExponent = 6.9078f;

// One cycle of a wave made of a limited number of overtones.
class WaveTable {
public:
	WaveTable(SourceKind kind, int overtones) : _samples(Size + 3) {
		for (int n = 1; n <= overtones; n++) {
			const float amplitude = Overtone(kind, n) * Taper(n, overtones);
			if (amplitude == 0)
				continue;
			for (int i = 0; i < Size; i++)
				_samples[i + 1] += amplitude * Sine(static_cast<int64_t>(n) * i);
		}
		_samples[0] = _samples[Size];
		_samples[Size + 1] = _samples[1];
		_samples[Size + 2] = _samples[2];
	}

	// Cubic interpolation; `phase` runs from 0 to 1.
	float At(float phase) const {
		const float position = phase * Size;
		const int index = static_cast<int>(position);
		const float t = position - static_cast<float>(index);
		const float *s = &_samples[index];
		const float c1 = .5f * (s[2] - s[0]);
		const float c2 = s[0] - 2.5f * s[1] + 2 * s[2] - .5f * s[3];
		const float c3 = .5f * (s[3] - s[0]) + 1.5f * (s[1] - s[2]);
		return ((c3 * t + c2) * t + c1) * t + s[1];
	}

private:
	static constexpr int Size = 2048;

	static float Sine(int64_t step) {
		static const std::vector<float> table = [] {
			std::vector<float> cycle(Size);
			for (int i = 0; i < Size; i++)
				cycle[i] = std::sin(Tau * static_cast<float>(i) / Size);
			return cycle;
		}();
		return table[step % Size];
	}

	static float Overtone(SourceKind kind, int n) {
		const auto order = static_cast<float>(n);
		switch (kind) {
			case SourceKind::Saw: return .6f / order;
			case SourceKind::Square: return n % 2 ? .9f / order : 0;
			case SourceKind::Triangle: return n % 2 ? (n % 4 == 1 ? .9f : -.9f) / (order * order) : 0;
			default: return n == 1 ? 1.f : 0;
		}
	}

	// Lets the highest overtones fade out instead of ending at once, which would ring.
	static float Taper(int n, int overtones) {
		const float x = std::numbers::pi_v<float> * static_cast<float>(n) / static_cast<float>(overtones + 1);
		return std::sin(x) / x;
	}

	std::vector<float> _samples;
};

const WaveTable &TableFor(SourceKind kind, float highestHz) {
	static constexpr std::array Overtones = {1, 2, 3, 5, 7, 10, 14, 20, 28, 40, 56, 80, 112, 160, 224, 320, 448};
	static const std::map<SourceKind, std::vector<WaveTable>> tables = [] {
		std::map<SourceKind, std::vector<WaveTable>> all;
		for (SourceKind each : {SourceKind::Sine, SourceKind::Triangle, SourceKind::Saw, SourceKind::Square}) {
			for (int overtones : Overtones)
				all[each].emplace_back(each, overtones);
		}
		return all;
	}();
	const auto tooMany = std::upper_bound(Overtones.begin(), Overtones.end(), HighestHz / highestHz);
	return tables.at(kind)[std::max<std::ptrdiff_t>(tooMany - Overtones.begin() - 1, 0)];
}

class WaveSource : public Source {
public:
	WaveSource(const Layer &layer, float hz, Random &random)
		: _table(TableFor(layer.kind, hz * std::exp2(layer.pitch.Highest() / Octave))),
		  _phase(layer.voices > 1 ? random.Unit() : 0) {}

	void Fill(std::span<float> samples, float hz) override {
		const float step = hz / SampleRate;
		for (float &sample : samples) {
			sample = _table.At(_phase);
			_phase += step;
			if (_phase >= 1)
				_phase -= 1;
		}
	}

private:
	const WaveTable &_table;
	float _phase;
};

// A sine whose phase is shaken by a second one: bells, growls and hollow pipes from two numbers.
class ModulatedSource : public Source {
public:
	explicit ModulatedSource(const Layer &layer) : _layer(layer) {}

	void Fill(std::span<float> samples, float hz) override {
		const float depth = _layer.modulation.At(_seconds);
		const float step = hz / SampleRate;
		for (float &sample : samples) {
			sample = std::sin(Tau * _phase + depth * std::sin(Tau * _modulatorPhase));
			_phase += step;
			_phase -= std::floor(_phase);
			_modulatorPhase += step * _layer.modulatorRatio;
			_modulatorPhase -= std::floor(_modulatorPhase);
		}
		_seconds += static_cast<float>(samples.size()) / SampleRate;
	}

private:
	const Layer &_layer;
	float _phase = 0;
	float _modulatorPhase = 0;
	float _seconds = 0;
};

class NoiseSource : public Source {
public:
	explicit NoiseSource(Random &random) : _random(random.Next()) {}

	void Fill(std::span<float> samples, float) override {
		for (float &sample : samples)
			sample = _random.Around(1);
	}

private:
	Random _random;
};

// Single grains at random moments: embers, glitter, gravel.
class DustSource : public Source {
public:
	DustSource(float density, Random &random) : _chance(density / SampleRate), _random(random.Next()) {}

	void Fill(std::span<float> samples, float) override {
		for (float &sample : samples)
			sample = _random.Unit() < _chance ? _random.Around(1) * GrainHeight : 0;
	}

private:
	static constexpr float GrainHeight = 8; // a grain is one sample long and loses most of its height in the filters

	float _chance;
	Random _random;
};

// A struck bar, bell, glass or drum skin: a few tones that fade, each in its own time.
class ModeSource : public Source {
public:
	ModeSource(const Layer &layer, float hz, float firmness, Random &random) {
		const float ringFactor = RingFactor(hz);
		float order = 0;
		for (const Mode &mode : layer.modes) {
			const float brightness = Amplitude(firmness * .25f * order++);
			const float level = mode.level * brightness * (1 + random.Around(.08f));
			const float fade = std::exp(-FadeExponent / (mode.ring * ringFactor * SampleRate));
			_tones.push_back({mode.ratio, fade, 0, level, 0, 0});
		}
	}

	void Fill(std::span<float> samples, float hz) override {
		std::fill(samples.begin(), samples.end(), 0.f);
		if (hz != _hz)
			Tune(hz);
		for (Tone &tone : _tones) {
			const bool faded = std::abs(tone.x) + std::abs(tone.y) < 1e-5f;
			if (faded || tone.ratio * hz > HighestHz)
				continue;
			for (float &sample : samples) {
				sample += tone.y;
				const float x = tone.x * tone.cosine - tone.y * tone.sine;
				tone.y = tone.x * tone.sine + tone.y * tone.cosine;
				tone.x = x;
			}
		}
	}

private:
	// A point that circles inwards; its height is the tone.
	struct Tone {
		float ratio;
		float fade;
		float y;
		float x;
		float cosine;
		float sine;
	};

	void Tune(float hz) {
		_hz = hz;
		for (Tone &tone : _tones) {
			const float angle = Tau * tone.ratio * hz / SampleRate;
			tone.cosine = std::cos(angle) * tone.fade;
			tone.sine = std::sin(angle) * tone.fade;
		}
	}

	float _hz = 0;
	std::vector<Tone> _tones;
};

// A string: its shape runs round in a loop as long as one cycle and loses a little, first the brightness, each time.
class PluckSource : public Source {
public:
	PluckSource(const Layer &layer, float hz, float firmness, Random &random) {
		const float cycle = SampleRate / hz;
		const float angle = Tau / cycle;
		const float brightness = std::clamp(layer.brightness + firmness * .02f, .05f, .98f);
		_damping = .55f * (1 - brightness) * std::min(1.f, cycle / 60);

		// The smoothing delays the wave a little; the rest of the cycle is the line plus a fraction of a sample.
		const float smoothingDelay = std::atan2(_damping * std::sin(angle), 1 - _damping * std::cos(angle)) / angle;
		const float delay = cycle - smoothingDelay;
		const auto whole = static_cast<size_t>(delay - .3f);
		const float part = delay - static_cast<float>(whole);
		_tuning = (1 - part) / (1 + part);

		const float fade = std::exp(-FadeExponent * cycle / (layer.ring * RingFactor(hz) * SampleRate));
		const float lostToSmoothing =
			(1 - _damping) / std::sqrt(1 - 2 * _damping * std::cos(angle) + _damping * _damping);
		_keep = std::min(fade / lostToSmoothing, .9998f);

		_line.resize(whole);
		Bend(cycle, layer.pluckedAt + random.Around(.015f), brightness, random);
	}

	void Fill(std::span<float> samples, float) override {
		for (float &sample : samples) {
			const float out = _line[_position];
			_smoothed = out * (1 - _damping) + _smoothed * _damping;
			const float tuned = _tuning * (_smoothed - _tunedBefore) + _smoothedBefore;
			_smoothedBefore = _smoothed;
			_tunedBefore = tuned;
			_line[_position] = tuned * _keep;
			_position = (_position + 1) % _line.size();
			sample = out;
		}
	}

private:
	// Pulls the string aside at one point: overtones with a node there stay silent.
	void Bend(float cycle, float at, float brightness, Random &random) {
		const int overtones = std::min(static_cast<int>(HighestHz / SampleRate * cycle), 160);
		const float slope = 1.9f - 1.3f * brightness;
		for (int n = 1; n <= overtones; n++) {
			const auto order = static_cast<float>(n);
			const float amplitude = std::sin(std::numbers::pi_v<float> * order * at) / std::pow(order, slope);
			const float phase = random.Around(.6f);
			for (size_t i = 0; i < _line.size(); i++)
				_line[i] += amplitude * std::sin(Tau * order * static_cast<float>(i) / cycle + phase);
		}
		const float middle = std::accumulate(_line.begin(), _line.end(), 0.f) / static_cast<float>(_line.size());
		for (float &height : _line)
			height -= middle;
	}

	std::vector<float> _line;
	size_t _position = 0;
	float _damping = 0;
	float _tuning = 0;
	float _keep = 0;
	float _smoothed = 0;
	float _smoothedBefore = 0;
	float _tunedBefore = 0;
};

}

std::unique_ptr<Source> MakeSource(const Layer &layer, float hz, float firmness, Random &random) {
	switch (layer.kind) {
		case SourceKind::Noise: return std::make_unique<NoiseSource>(random);
		case SourceKind::Dust: return std::make_unique<DustSource>(layer.density, random);
		case SourceKind::Modes: return std::make_unique<ModeSource>(layer, hz, firmness, random);
		case SourceKind::Pluck: return std::make_unique<PluckSource>(layer, hz, firmness, random);
		case SourceKind::Sine:
			if (layer.modulation.Highest() > 0)
				return std::make_unique<ModulatedSource>(layer);
			[[fallthrough]];
		default: return std::make_unique<WaveSource>(layer, hz, random);
	}
}

}
