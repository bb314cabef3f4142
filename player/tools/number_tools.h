// Numbers and versions as the player reads them, and sums that stop at the end of their range.
#pragma once

#include <algorithm>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

namespace Main {

// The nearest int towards zero. What is too large gives the largest, what is no number 0.
template <class Number> int SaturateToInt(Number value) {
	constexpr int lowest = std::numeric_limits<int>::min(), highest = std::numeric_limits<int>::max();
	if constexpr (std::floating_point<Number>)
		return std::isnan(value) ? 0 : static_cast<int>(std::clamp<double>(value, lowest, highest));
	else
		return static_cast<int>(std::clamp<int64_t>(value, lowest, highest));
}

inline int SaturatingAdd(int a, int b) {
	return SaturateToInt(int64_t{a} + b);
}

}

namespace Main::CommonTools {

struct NumberText {
	bool isAbbreviated = false;
	std::string text;
};

// "9999", "10K", "12.3K", "1.5B". Cut, never rounded: nobody is shown more than they have.
NumberText FormatNum(int64_t num);

// Throws std::invalid_argument for a text that is no whole number.
std::vector<std::vector<int>> String2Int(const std::vector<std::vector<std::string>> &texts);

std::string GetVersion(std::string_view fullVer); // "1.4.2" gives "1.4"
std::string GetMajorMinor();					  // the same of this game's version

// Asleep: the game calls none of these.

// ("1234567", 3, ",") gives "1,234,567".
std::string GetThreeFormat(std::string_view digits, int groupSize, std::string_view separator);

}

namespace Main::SimTools {

int GetCidTag(int cid); // the first three digits; a shorter id is logged and gives 0

}
