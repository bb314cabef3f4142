#include "engine/core/format_text.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

namespace engine {
namespace {

std::optional<size_t> ReadCount(std::string_view digits) {
	size_t count = 0;
	const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), count);
	return error == std::errc() && end == digits.data() + digits.size() ? std::optional(count) : std::nullopt;
}

// Halves go away from zero, as players expect of prices.
std::string Digits(double number, size_t leastWhole, size_t leastDecimals, size_t mostDecimals) {
	const double unit = std::pow(10.0, static_cast<double>(mostDecimals));
	const double rounded = std::round(std::abs(number) * unit) / unit;
	std::string text = fmt::format("{:.{}f}", rounded, mostDecimals);
	const size_t whole = std::min(text.find('.'), text.size());
	while (text.size() > whole + 1 + leastDecimals && text.back() == '0')
		text.pop_back();
	if (text.back() == '.')
		text.pop_back();
	text.insert(0, leastWhole - std::min(whole, leastWhole), '0');
	return number < 0 && rounded > 0 ? "-" + text : text;
}

std::string Shaped(double number, std::string_view shape) {
	constexpr size_t mostDigits = 20;
	const size_t count = std::min(ReadCount(shape.substr(1)).value_or(2), mostDigits);
	switch (shape.front()) {
		case 'D': return Digits(number, count, 0, 0);
		case 'F': return Digits(number, 1, count, count);
		case 'P': return Digits(number * 100, 1, count, count) + " %";
		default: {
			const size_t point = std::min(shape.find('.'), shape.size());
			const std::string_view decimals = shape.substr(std::min(point + 1, shape.size()));
			return Digits(number, point, static_cast<size_t>(std::ranges::count(decimals, '0')), decimals.size());
		}
	}
}

std::string Written(const TextValue &given, std::string_view shape) {
	return std::visit(
		[shape](auto value) {
			if constexpr (std::is_arithmetic_v<decltype(value)>)
				if (!shape.empty())
					return Shaped(static_cast<double>(value), shape);
			return fmt::format("{}", value);
		},
		given.value);
}

}

std::string FillPlaces(std::string_view pattern, std::initializer_list<TextValue> values) {
	std::string text;
	for (size_t at = 0; at < pattern.size(); ++at) {
		const size_t close = pattern[at] == '{' ? pattern.find('}', at) : pattern.npos;
		const std::string_view place = close == pattern.npos ? "" : pattern.substr(at + 1, close - at - 1);
		const size_t colon = place.find(':');
		const size_t index = ReadCount(place.substr(0, colon)).value_or(values.size());
		if (index >= values.size()) {
			text += pattern[at];
			continue;
		}
		text += Written(values.begin()[index], colon == place.npos ? "" : place.substr(colon + 1));
		at = close;
	}
	return text;
}

}
