/*
 * Does the actual JSON work for WriteJson and FromJson, which only choose the steps for a type.
 * Writing fills a null value from the outside in. Reading asks for the count first, which also
 * checks the kind, and then for the key and value at each place.
 */
#include "data/records/record_json.h"

#include <fmt/format.h>

#include <charconv>

namespace JXLite {

namespace json_step {

void Put(Json &json, bool value) {
	json = value;
}
void Put(Json &json, int64_t value) {
	json = value;
}
void Put(Json &json, double value) {
	json = value;
}
void Put(Json &json, float value) {
	// Going through the float's own digits keeps 0.1f as 0.1, where plain widening to double would
	// store 0.10000000149011612. Infinity and NaN have no JSON form and become null, which reads
	// back as 0.
	json = std::isfinite(value) ? Json(Json::parse(fmt::format("{}", value)).get<double>()) : Json();
}
void Put(Json &json, std::string_view value) {
	json = value;
}
void MakeObject(Json &json) {
	json = Json::object();
}
void MakeList(Json &json) {
	json = Json::array();
}
Json &AddMember(Json &object, std::string_view name) {
	// Turns a null value into an object, which the writing of an enumeration relies on. The
	// reference lasts until the next member is added.
	return object[std::string(name)];
}
Json &AddElement(Json &list) {
	return list.emplace_back();
}

bool IsNull(const Json &json) {
	return json.is_null();
}
bool AsBool(const Json &json) {
	return json.get<bool>();
}
int64_t AsInteger(const Json &json) {
	return json.get<int64_t>();
}
int AsEnum(const Json &json) {
	return (json.is_object() ? json.at("value__") : json).get<int>();
}
double AsReal(const Json &json) {
	return json.get<double>();
}
const std::string &AsText(const Json &json) {
	return json.get_ref<const std::string &>();
}

size_t MemberCount(const Json &object) {
	ExpectKind(object.is_object(), "an object", object);
	return object.size();
}

size_t ElementCount(const Json &list) {
	ExpectKind(list.is_array(), "a list", list);
	return list.size();
}

const Json &ValueAt(const Json &json, size_t place) {
	// An ordered object keeps its members in a vector, so a place is reached directly. The place
	// isn't checked and must be below the count.
	return json.is_array() ? json[place] : json.get_ref<const Json::object_t &>().data()[place].second;
}

const std::string &KeyAt(const Json &object, size_t place) {
	return object.get_ref<const Json::object_t &>().data()[place].first;
}

int64_t NumberKeyAt(const Json &object, size_t place) {
	const std::string &text = KeyAt(object, place);
	int64_t key = 0;
	const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), key);
	// The whole key has to be a number: "12" gives 12, while "12a" and an empty key throw.
	if (error != std::errc() || end != text.data() + text.size())
		throw std::runtime_error(fmt::format("the key \"{}\" is no number", text));
	return key;
}

const Json *FindMember(const Json &object, std::string_view name) {
	ExpectKind(object.is_object(), "an object", object);
	const auto found = object.find(std::string(name));
	return found == object.end() ? nullptr : &*found;
}

}

void ExpectKind(bool isRightKind, const char *kind, const Json &json) {
	if (!isRightKind)
		throw std::runtime_error(fmt::format("{} was expected, not a value of type {}", kind, json.type_name()));
}

std::string ToText(const Json &json) {
	return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

}
