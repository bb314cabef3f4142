#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

// A text or a number that takes a place in a pattern.
struct TextValue {
	TextValue(std::integral auto number) : value(static_cast<int64_t>(number)) {}
	TextValue(float number) : value(number) {}
	TextValue(double number) : value(number) {}
	TextValue(const std::convertible_to<std::string_view> auto &text) : value(std::string_view(text)) {}

	std::variant<int64_t, float, double, std::string_view> value;
};

std::string FillPlaces(std::string_view pattern, std::initializer_list<TextValue> values);

// Fills the places of a text that comes from a table, whatever the machine's locale. Braces that name no value stay.
//
//	{0}  as it is     {0:D2}, {0:00}  at least two digits     {0:F2}  two decimals
//	{0:0.##}  at most two decimals                            {0:P1}  percent, one decimal
template <class... Values> std::string FormatText(std::string_view pattern, const Values &...values) {
	return FillPlaces(pattern, {TextValue(values)...});
}

}
