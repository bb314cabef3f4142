/*
 * Builds a list such as "1 Diamond, 2 Gold" one choice per call, with a comma before each but the
 * first.
 */
#include "data/tables/rules.h"

namespace JXLite {

void AddChoice(std::string &choices, int value, std::string_view name) {
	choices += fmt::format("{}{} {}", choices.empty() ? "" : ", ", value, name);
}

}
