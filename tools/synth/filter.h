#pragma once

#include "tools/synth/instrument.h"

#include <span>

namespace synth {

// A resonant filter that may move quickly without clicking.
class MovingFilter {
public:
	explicit MovingFilter(const Filter &filter) : _filter(filter) {}

	void Process(std::span<float> samples, float seconds, float hz);

private:
	const Filter &_filter;
	float _first = 0;
	float _second = 0;
};

}
