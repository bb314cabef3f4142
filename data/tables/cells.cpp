/*
 * Turns the text of one cell into a whole number, a float or a string. Numbers are trimmed of
 * blanks and must use up all the text that is left. The result is stored only once the whole cell
 * was read, so a failed read leaves 0. Strings are taken as they stand, blanks included.
 */
#include "data/tables/cells.h"

#include <charconv>
#include <cmath>
#include <cstdint>

namespace JXLite {
namespace {

std::string_view Trimmed(std::string_view text) {
	constexpr std::string_view blanks = " \t\n\v\f\r";
	const size_t first = text.find_first_not_of(blanks);
	if (first == std::string_view::npos)
		return {};
	return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

// "+5" is a number; "+-5" isn't.
std::string_view WithoutPlus(std::string_view text) {
	return text.size() > 1 && text[0] == '+' && text[1] != '-' ? text.substr(1) : text;
}

template <class T, class... Format> bool ReadWhole(std::string_view text, T &value, Format... format) {
	const char *end = text.data() + text.size();
	const auto [rest, error] = std::from_chars(text.data(), end, value, format...);
	return error == std::errc{} && rest == end;
}

}

bool ReadCell(std::string_view cell, int &value) {
	value = 0;
	cell = Trimmed(cell);
	int read = 0;
	// from_chars knows no prefix for base 16, so it is cut off first: "#FF" and "0xFF" both give
	// 255.
	if (const size_t prefix = cell.starts_with('#') ? 1 : cell.starts_with("0x") || cell.starts_with("0X") ? 2 : 0) {
		uint32_t bits = 0; // all 32 of them can be written: 0xFFFFFFFF is -1
		if (!ReadWhole(cell.substr(prefix), bits, 16))
			return false;
		read = static_cast<int>(bits);
	} else if (!ReadWhole(WithoutPlus(cell), read)) {
		return false;
	}
	value = read;
	return true;
}

bool ReadCell(std::string_view cell, float &value) {
	value = 0;
	float read = 0;
	// from_chars also reads "inf" and "nan", so being finite is asked separately.
	if (!ReadWhole(WithoutPlus(Trimmed(cell)), read) || !std::isfinite(read))
		return false;
	value = read;
	return true;
}

bool ReadCell(std::string_view cell, std::string &value) {
	value = cell;
	return true;
}

}
