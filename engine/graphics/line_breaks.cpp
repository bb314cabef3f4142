#include "engine/graphics/line_breaks.h"

#include <string_view>

namespace engine {
namespace {

// Chinese lines break between any two characters, but not before a closing mark, after an opening one, or between a
// number and its unit: "每4秒", "第3关".
bool IsWide(char32_t c) {
	return c >= 0x2E80;
}
bool NeverStartsLine(char32_t c) {
	constexpr std::u32string_view marks = U"，。！？、；：）》〉」』】〕”’…—～·％%,.!?;:)]";
	return marks.find(c) != marks.npos;
}
bool NeverEndsLine(char32_t c) {
	constexpr std::u32string_view marks = U"（《〈「『【〔“‘([￥$第";
	return marks.find(c) != marks.npos;
}
bool IsLetter(char32_t c) {
	return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}
bool IsDigit(char32_t c) {
	return c >= '0' && c <= '9';
}
bool IsNumeral(char32_t c) {
	return c == 'I' || c == 'V' || c == 'X';
}

}

bool SticksTo(char32_t before, const std::array<char32_t, 3> &next) {
	constexpr char32_t times = U'×';
	const auto [first, second, third] = next;
	if (before == times || (IsDigit(before) && first == times))
		return true;
	if (IsDigit(before))
		return IsWide(first) || (IsLetter(first) && !(IsLetter(second) && IsLetter(third))); // a short word is a unit
	return IsLetter(before) && IsNumeral(first) && (IsNumeral(second) || !IsLetter(second)) &&
		   (IsNumeral(third) || !IsLetter(third));
}

bool CanBreakBetween(char32_t before, char32_t after) {
	if (after == ' ' || (after == Image && before != ' ')) // a picture belongs to the word that it follows
		return false;
	if (before == ' ' || (before == '-' && IsLetter(after)))
		return true;
	return (IsWide(before) || IsWide(after)) && !IsDigit(before) && !NeverStartsLine(after) && !NeverEndsLine(before);
}

}
