#pragma once

#include <cstddef>
#include <vector>

namespace synth {

// A piece of sound. One that loops goes on at its start when it has reached its end, also for whatever writes into it.
struct Stereo {
	std::vector<float> left;
	std::vector<float> right;
	bool loops = false;

	Stereo(size_t samples, bool loop) : left(samples), right(samples), loops(loop) {}
	size_t Size() const { return left.size(); }
};

}
