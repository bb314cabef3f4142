// Bars on which rewards stand evenly apart, whatever each of them asks for.
#pragma once

#include <functional>

namespace Main {

// How far `value` has come, measured in stages: 1.5 is half-way from the first to the second. The thresholds rise.
template <class Stages, class Threshold> double StagesReached(const Stages &stages, Threshold thresholdOf, int value) {
	int reached = 0, from = 0;
	for (const auto &stage : stages) {
		const int threshold = std::invoke(thresholdOf, stage);
		if (value < threshold)
			return reached + static_cast<double>(value - from) / (threshold - from);
		from = threshold;
		++reached;
	}
	return reached;
}

}
