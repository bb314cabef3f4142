// How the values of saved records are written as JSON, and read back. Numbers, texts, lists and maps are what one
// expects; an enumeration is {"value__": 3}; a struct is described once and becomes an object of its members:
//
//	struct Mail { int Id = 0; std::string Text; };
//	BOOST_DESCRIBE_STRUCT(Mail, (), (Id, Text))
//
// Reading throws at a value of the wrong kind. Members that the JSON lacks keep what they had.
#pragma once

#include "engine/core/ordered_map.h"

#include <boost/describe/class.hpp>
#include <boost/describe/members.hpp>
#include <boost/mp11/algorithm.hpp>
#include <nlohmann/json.hpp>

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

namespace JXLite {

using Json = nlohmann::ordered_json;

namespace json_kind {
template <class T>
concept Map = requires {
	typename T::mapped_type;
};
template <class T>
concept List = !std::is_same_v<T, std::string> && requires(T list) {
	list.pop_back();
};
template <class T>
concept Optional = requires(T value) {
	value.has_value();
};
template <class T>
concept Shared = requires(T pointer) {
	pointer.use_count();
};
template <class T>
concept Described = boost::describe::has_describe_members<T>::value;

// A derived struct's own members come before those of its base.
template <class T, class Visitor> void ForEachMember(Visitor visit) {
	using namespace boost::describe;
	boost::mp11::mp_for_each<describe_members<T, mod_public>>(visit);
	boost::mp11::mp_for_each<describe_bases<T, mod_public>>(
		[&](auto base) { ForEachMember<typename decltype(base)::type>(visit); });
}
}

template <class T> Json ToJson(const T &value) {
	if constexpr (std::is_enum_v<T>) {
		return Json{{"value__", static_cast<int>(value)}};
	} else if constexpr (json_kind::Optional<T> || json_kind::Shared<T>) {
		return value ? ToJson(*value) : Json();
	} else if constexpr (json_kind::Map<T>) {
		Json object = Json::object();
		for (const auto &[key, element] : value)
			if constexpr (std::is_integral_v<typename T::key_type>)
				object[std::to_string(key)] = ToJson(element);
			else
				object[key] = ToJson(element);
		return object;
	} else if constexpr (json_kind::List<T>) {
		Json array = Json::array();
		for (const typename T::value_type &element : value)
			array.push_back(ToJson(element));
		return array;
	} else if constexpr (json_kind::Described<T>) {
		Json object = Json::object();
		json_kind::ForEachMember<T>([&](auto member) { object[member.name] = ToJson(value.*member.pointer); });
		return object;
	} else {
		return value;
	}
}

// Throws unless the whole text is a number.
int64_t KeyFromText(const std::string &text);
void ExpectKind(bool isRightKind, const char *kind, const Json &json);

// Null makes a value empty, or zero.
template <class T> void FromJson(const Json &json, T &value) {
	if (json.is_null()) {
		value = T{};
	} else if constexpr (std::is_enum_v<T>) {
		value = static_cast<T>((json.is_object() ? json.at("value__") : json).template get<int>());
	} else if constexpr (json_kind::Optional<T>) {
		FromJson(json, value.emplace());
	} else if constexpr (json_kind::Shared<T>) {
		value = std::make_shared<typename T::element_type>();
		FromJson(json, *value);
	} else if constexpr (json_kind::Map<T>) {
		ExpectKind(json.is_object(), "an object", json);
		value.clear();
		for (const auto &[key, element] : json.items())
			if constexpr (std::is_integral_v<typename T::key_type>)
				FromJson(element, value[static_cast<typename T::key_type>(KeyFromText(key))]);
			else
				FromJson(element, value[key]);
	} else if constexpr (json_kind::List<T>) {
		ExpectKind(json.is_array(), "a list", json);
		value.clear();
		for (const Json &stored : json) {
			typename T::value_type element{};
			FromJson(stored, element);
			value.push_back(std::move(element));
		}
	} else if constexpr (json_kind::Described<T>) {
		ExpectKind(json.is_object(), "an object", json);
		json_kind::ForEachMember<T>([&](auto member) {
			if (const auto stored = json.find(member.name); stored != json.end())
				FromJson(*stored, value.*member.pointer);
		});
	} else {
		json.get_to(value);
	}
}

// Compact. Bytes that are no UTF-8 are replaced, so that one odd name can't keep a record from being saved.
std::string ToText(const Json &json);

}
