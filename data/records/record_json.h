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
concept Map = requires { typename T::mapped_type; };
template <class T>
concept List = !std::is_same_v<T, std::string> && requires(T list) { list.pop_back(); };
template <class T>
concept Optional = requires(T value) { value.has_value(); };
template <class T>
concept Shared = requires(T pointer) { pointer.use_count(); };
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

// All that the templates below do to JSON. It is compiled once: done in place, it would cost seconds in every source
// that sees a record.
namespace json_step {
void Put(Json &json, bool value);
void Put(Json &json, int64_t value);
void Put(Json &json, double value);
void Put(Json &json, float value); // with its own shortest digits
void Put(Json &json, std::string_view value);
void MakeObject(Json &json);
void MakeList(Json &json);
Json &AddMember(Json &object, std::string_view name);
Json &AddElement(Json &list);

bool IsNull(const Json &json);
bool AsBool(const Json &json);
int64_t AsInteger(const Json &json);
int AsEnum(const Json &json);
double AsReal(const Json &json);
const std::string &AsText(const Json &json);
size_t MemberCount(const Json &object);
size_t ElementCount(const Json &list);
const Json &ValueAt(const Json &json, size_t place); // of an object or a list
const std::string &KeyAt(const Json &object, size_t place);
int64_t NumberKeyAt(const Json &object, size_t place);
const Json *FindMember(const Json &object, std::string_view name);
}

// Into a value that is still null.
template <class T> void WriteJson(Json &json, const T &value) {
	using namespace json_step;
	if constexpr (std::is_same_v<T, Json>) {
		json = value;
	} else if constexpr (std::is_enum_v<T>) {
		Put(AddMember(json, "value__"), static_cast<int64_t>(value));
	} else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) {
		Put(json, static_cast<int64_t>(value));
	} else if constexpr (std::is_arithmetic_v<T>) {
		Put(json, value);
	} else if constexpr (std::is_convertible_v<T, std::string_view>) {
		Put(json, std::string_view(value));
	} else if constexpr (json_kind::Optional<T> || json_kind::Shared<T>) {
		if (value)
			WriteJson(json, *value);
	} else if constexpr (json_kind::Map<T>) {
		MakeObject(json);
		for (const auto &[key, element] : value)
			if constexpr (std::is_integral_v<typename T::key_type>)
				WriteJson(AddMember(json, std::to_string(key)), element);
			else
				WriteJson(AddMember(json, key), element);
	} else if constexpr (json_kind::List<T>) {
		MakeList(json);
		for (const typename T::value_type &element : value)
			WriteJson(AddElement(json), element);
	} else if constexpr (!json_kind::Described<T>) {
		json = value; // it brings its own to_json
	} else {
		MakeObject(json);
		json_kind::ForEachMember<T>(
			[&](auto member) { WriteJson(AddMember(json, member.name), value.*member.pointer); });
	}
}

template <class T> Json ToJson(const T &value) {
	Json json;
	WriteJson(json, value);
	return json;
}

void ExpectKind(bool isRightKind, const char *kind, const Json &json);

// Null makes a value empty, or zero.
template <class T> void FromJson(const Json &json, T &value) {
	using namespace json_step;
	if constexpr (std::is_same_v<T, Json>) {
		value = json;
	} else if (IsNull(json)) {
		value = T{};
	} else if constexpr (std::is_enum_v<T>) {
		value = static_cast<T>(AsEnum(json));
	} else if constexpr (std::is_same_v<T, bool>) {
		value = AsBool(json);
	} else if constexpr (std::is_integral_v<T>) {
		value = static_cast<T>(AsInteger(json));
	} else if constexpr (std::is_floating_point_v<T>) {
		value = static_cast<T>(AsReal(json));
	} else if constexpr (std::is_same_v<T, std::string>) {
		value = AsText(json);
	} else if constexpr (json_kind::Optional<T>) {
		FromJson(json, value.emplace());
	} else if constexpr (json_kind::Shared<T>) {
		value = std::make_shared<typename T::element_type>();
		FromJson(json, *value);
	} else if constexpr (json_kind::Map<T>) {
		value.clear();
		for (size_t place = 0; place < MemberCount(json); ++place)
			if constexpr (std::is_integral_v<typename T::key_type>)
				FromJson(ValueAt(json, place), value[static_cast<typename T::key_type>(NumberKeyAt(json, place))]);
			else
				FromJson(ValueAt(json, place), value[KeyAt(json, place)]);
	} else if constexpr (json_kind::List<T>) {
		value.clear();
		for (size_t place = 0; place < ElementCount(json); ++place) {
			typename T::value_type element{};
			FromJson(ValueAt(json, place), element);
			value.push_back(std::move(element));
		}
	} else if constexpr (!json_kind::Described<T>) {
		json.get_to(value);
	} else {
		json_kind::ForEachMember<T>([&](auto member) {
			if (const Json *stored = FindMember(json, member.name))
				FromJson(*stored, value.*member.pointer);
		});
	}
}

// Compact. Bytes that are no UTF-8 are replaced, so that one odd name can't keep a record from being saved.
std::string ToText(const Json &json);

}
