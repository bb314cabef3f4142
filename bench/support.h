#pragma once

#include "engine/app/engine.h"

#include <algorithm>
#include <chrono>

// An engine without display and sound, on the game's own assets.
inline engine::EngineSettings Hidden() {
	engine::EngineSettings settings;
	settings.assets = BENCH_PROGRAMS "/assets";
	settings.screen.isVisible = false;
	settings.hasSound = false;
	settings.seed = 1;
	return settings;
}

double Seconds(const auto &work) {
	const auto start = std::chrono::steady_clock::now();
	work();
	return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

long AllocationsSoFar();

long Allocations(const auto &work) {
	const long before = AllocationsSoFar();
	work();
	return AllocationsSoFar() - before;
}

// What a busy machine disturbs least.
inline double Median(std::vector<double> values) {
	const auto middle = values.begin() + std::ssize(values) / 2;
	std::nth_element(values.begin(), middle, values.end());
	return *middle;
}
