#pragma once

#include <cstdint>
#include <random>

namespace engine {

// The game's one source of chance. A seeded run repeats itself.
class Random {
public:
	explicit Random(uint64_t seed = 1) : _source(seed) {}

	// From `low` up to, but not including, `high`; `low` when the range is empty.
	int Int(int low, int high) {
		if (high <= low)
			return low;
		const auto span = static_cast<uint64_t>(static_cast<int64_t>(high) - low);
		return static_cast<int>(low + static_cast<int64_t>(_source() % span));
	}

	// Both ends included.
	float Real(float low, float high) {
		const double part = static_cast<double>(_source() >> 11) / static_cast<double>((uint64_t{1} << 53) - 1);
		return static_cast<float>(low + part * (static_cast<double>(high) - low));
	}

private:
	std::mt19937_64 _source;
};

}
