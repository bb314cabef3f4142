#pragma once

#include <boost/describe/enum_from_string.hpp>
#include <boost/describe/enum_to_string.hpp>

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The described enumerations and the texts that tables and messages use for them.
namespace Main {

// The value's name, or nothing when the enumeration doesn't have the value.
template <class Enum> std::string_view NameOf(Enum value) {
	return boost::describe::enum_to_string(value, "");
}

template <class Enum> std::optional<Enum> FromName(std::string_view name) {
	Enum value{};
	if (!boost::describe::enum_from_string(std::string(name).c_str(), value))
		return std::nullopt;
	return value;
}

template <class Enum> std::vector<std::string_view> AllNames() {
	std::vector<std::string_view> names;
	boost::mp11::mp_for_each<boost::describe::describe_enumerators<Enum>>(
		[&](auto value) { names.push_back(value.name); });
	return names;
}

}
