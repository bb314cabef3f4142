#pragma once

#include <cstdint>

namespace synth {

// Small, fast, and the same on every machine, so that a sound is always rendered to the same bytes.
class Random {
public:
	explicit Random(uint64_t seed) : _state(seed * 0x9E3779B97F4A7C15u + 0x1234567) { Next(); }

	uint32_t Next() {
		_state = _state * 6364136223846793005u + 1442695040888963407u;
		return static_cast<uint32_t>(_state >> 33) ^ static_cast<uint32_t>(_state >> 45);
	}
	float Unit() { return static_cast<float>(Next() & 0xFFFFFF) / 0x1000000; }
	float Around(float reach) { return (Unit() * 2 - 1) * reach; }

private:
	uint64_t _state;
};

}
