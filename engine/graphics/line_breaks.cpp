#include "engine/graphics/line_breaks.h"

#include <string_view>

namespace engine {
namespace {

// Chinese lines break between any two characters, but not before a closing mark or after an opening one.
bool IsWide(char32_t c) {
	return c >= 0x2E80;
}
bool NeverStartsLine(char32_t c) {
	constexpr std::u32string_view marks = U"，。！？、；：）》〉」』】〕”’…—～·％%,.!?;:)]";
	return marks.find(c) != marks.npos;
}
bool NeverEndsLine(char32_t c) {
	constexpr std::u32string_view marks = U"（《〈「『【〔“‘([￥$";
	return marks.find(c) != marks.npos;
}
bool IsLetter(char32_t c) {
	return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

}

bool CanBreakBetween(char32_t before, char32_t after) {
	if (after == ' ')
		return false;
	if (before == ' ' || (before == '-' && IsLetter(after)))
		return true;
	return (IsWide(before) || IsWide(after)) && !NeverStartsLine(after) && !NeverEndsLine(before);
}

}
