#include "tools/synth/room.h"

#include "tools/synth/sources.h"

#include <array>
#include <cmath>
#include <complex>
#include <numbers>

namespace synth {

namespace {

class DelayLine {
public:
	explicit DelayLine(size_t length) : _samples(length) {}

	float Oldest() const { return _samples[_position]; }

	// `back` samples after the oldest one, which may be a fraction.
	float After(float back) const {
		const auto whole = static_cast<size_t>(back);
		const float part = back - static_cast<float>(whole);
		const float near = _samples[(_position + whole) % _samples.size()];
		const float far = _samples[(_position + whole + 1) % _samples.size()];
		return near + (far - near) * part;
	}

	void Push(float sample) {
		_samples[_position] = sample;
		_position = (_position + 1) % _samples.size();
	}

private:
	std::vector<float> _samples;
	size_t _position = 0;
};

// Smears a sound in time without colouring it.
class Diffuser {
public:
	explicit Diffuser(size_t length) : _line(length) {}

	float Process(float sample) {
		constexpr float Amount = .62f;
		const float delayed = _line.Oldest();
		const float in = sample - Amount * delayed;
		_line.Push(in);
		return delayed + Amount * in;
	}

private:
	DelayLine _line;
};

// Eight echoes of different length that feed each other, each losing some brightness on its way.
class EchoNet {
public:
	EchoNet(const Room &room, size_t loopLength) {
		_drifts.fill(1);
		for (size_t i = 0; i < Lengths.size(); i++) {
			_lines.emplace_back(Lengths[i]);
			const float seconds = static_cast<float>(Lengths[i]) / SampleRate;
			_keeps[i] = std::pow(10.f, -3 * seconds / room.seconds);
			// Whole turns in a loop, or its end wouldn't fit its start.
			const float loopSeconds = static_cast<float>(loopLength) / SampleRate;
			const float turns = std::round((.31f + .07f * static_cast<float>(i)) * loopSeconds);
			_driftSteps[i] = std::polar(1., 2 * std::numbers::pi * turns / static_cast<double>(loopLength));
		}
		_damping = .75f * (1 - room.brightness);
	}

	void Process(float &left, float &right) {
		for (Diffuser &diffuser : _leftDiffusers)
			left = diffuser.Process(left);
		for (Diffuser &diffuser : _rightDiffusers)
			right = diffuser.Process(right);

		std::array<float, Count> echoes;
		float sum = 0;
		for (size_t i = 0; i < Count; i++) {
			const float drift = DriftReach * (1 + static_cast<float>(_drifts[i].imag()));
			_drifts[i] *= _driftSteps[i];
			_smoothed[i] += (1 - _damping) * (_lines[i].After(drift) * _keeps[i] - _smoothed[i]);
			echoes[i] = _smoothed[i];
			sum += echoes[i];
		}
		for (size_t i = 0; i < Count; i++)
			_lines[i].Push((i % 2 ? right : left) + echoes[i] - sum * 2 / Count);
		left = echoes[0] - echoes[2] + echoes[4] - echoes[6] + .3f * (echoes[1] - echoes[5]);
		right = echoes[1] - echoes[3] + echoes[5] - echoes[7] + .3f * (echoes[2] - echoes[6]);
	}

private:
	static constexpr size_t Count = 8;
	static constexpr std::array<size_t, Count> Lengths = {1327, 1481, 1657, 1801, 1999, 2203, 2393, 2617};
	static constexpr float DriftReach = 5; // samples; keeps long echoes from ringing like metal

	std::vector<DelayLine> _lines;
	std::array<float, Count> _keeps{};
	std::array<float, Count> _smoothed{};
	std::array<std::complex<double>, Count> _drifts; // points that circle slowly
	std::array<std::complex<double>, Count> _driftSteps;
	float _damping;
	std::array<Diffuser, 4> _leftDiffusers = {Diffuser(142), Diffuser(107), Diffuser(379), Diffuser(277)};
	std::array<Diffuser, 4> _rightDiffusers = {Diffuser(151), Diffuser(113), Diffuser(367), Diffuser(263)};
};

}

Stereo Reverberate(const Stereo &sound, const Room &room) {
	Stereo echoes = sound;
	if (room.seconds <= 0)
		return Stereo(sound.Size(), sound.loops);
	EchoNet net(room, sound.Size());
	// The first round of a loop only fills the room.
	for (int round = sound.loops ? 0 : 1; round < 2; round++) {
		for (size_t i = 0; i < sound.Size(); i++) {
			float left = sound.left[i];
			float right = sound.right[i];
			net.Process(left, right);
			echoes.left[i] = left;
			echoes.right[i] = right;
		}
	}
	return echoes;
}

}
