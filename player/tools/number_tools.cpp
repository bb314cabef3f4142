/*
 * Shortens large amounts, groups digits and parses whole numbers and version texts. Parsing is
 * strict and shared through ParseInt, while formatting uses integer division only, so no digit is
 * ever rounded up.
 */
#include "player/tools/number_tools.h"

#include <charconv>
#include <stdexcept>

#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

namespace Main {
namespace {

struct Unit {
	int64_t from, size;
	char letter;
};
// Ordered from the largest, because FormatNum takes the first unit that fits. K starts at ten
// times its size, which leaves four-digit amounts written out.
constexpr Unit Units[] = {{1'000'000'000'000, 1'000'000'000'000, 'T'},
						  {1'000'000'000, 1'000'000'000, 'B'},
						  {1'000'000, 1'000'000, 'M'},
						  {10'000, 1'000, 'K'}};

int ParseInt(std::string_view text) {
	int value = 0;
	const char *end = text.data() + text.size();
	// from_chars stops quietly at the first foreign character, so "12a" is caught only by
	// comparing the stop with the end. Empty and overflowing texts come back as errors.
	if (const auto [stop, error] = std::from_chars(text.data(), end, value); error != std::errc() || stop != end)
		throw std::invalid_argument(fmt::format("\"{}\" is no whole number", text));
	return value;
}

}

CommonTools::NumberText CommonTools::FormatNum(int64_t num) {
	for (const Unit &unit : Units) {
		if (num < unit.from)
			continue;
		// 12345 gives 12 and 123 % 10 = 3, so "12.3K"; 999999 stays "999.9K". Negative amounts
		// reach no unit and are written in full.
		const int64_t whole = num / unit.size, tenth = num / (unit.size / 10) % 10;
		return {true, tenth == 0 ? fmt::format("{}{}", whole, unit.letter)
								 : fmt::format("{}.{}{}", whole, tenth, unit.letter)};
	}
	return {false, std::to_string(num)};
}

std::string CommonTools::GetThreeFormat(std::string_view digits, int groupSize, std::string_view separator) {
	std::string text(digits);
	// Works from the right, so an insertion doesn't move the places still to come: "1234567" is
	// split at 4, then at 1. Stopping above 0 avoids a leading separator.
	for (int at = static_cast<int>(digits.size()) - groupSize; groupSize > 0 && at > 0; at -= groupSize)
		text.insert(static_cast<size_t>(at), separator);
	return text;
}

std::vector<std::vector<int>> CommonTools::String2Int(const std::vector<std::vector<std::string>> &texts) {
	std::vector<std::vector<int>> numbers;
	for (const std::vector<std::string> &row : texts)
		std::ranges::transform(row, std::back_inserter(numbers.emplace_back()), ParseInt);
	return numbers;
}

std::string CommonTools::GetVersion(std::string_view fullVer) {
	const size_t firstDot = fullVer.find('.');
	// Without a second dot find gives npos, and substr then keeps the whole text.
	return std::string(firstDot == fullVer.npos ? fullVer : fullVer.substr(0, fullVer.find('.', firstDot + 1)));
}

std::string CommonTools::GetMajorMinor() {
	return GetVersion(JXLite::VadoZavu::Settings().AppVer);
}

int SimTools::GetCidTag(int cid) {
	constexpr size_t tagLength = 3;
	const std::string text = std::to_string(cid);
	if (text.size() >= tagLength)
		return ParseInt(std::string_view(text).substr(0, tagLength));
	JXLite::JXLiteLog::LogError("cid＜3位");
	return 0;
}

}
