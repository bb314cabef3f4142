// What the trials came to, printed as tables that can go into bench/README.md.
#pragma once

#include <span>

#include "bench/campaign/trial.h"

namespace campaign {

// What the report needs to know of the tables.
struct Catalogue {
	int levels = 0;
	std::vector<int> balls, props, madeBalls; // those that can be offered at once; the grown and the fused
};

void PrintLevels(std::span<const Trial> trials); // which are in the order of their levels
void PrintItems(std::span<const Trial> trials, const Catalogue &catalogue);
int PrintFaults(std::span<const Trial> trials); // how many crashed, never ended or logged an error

}
