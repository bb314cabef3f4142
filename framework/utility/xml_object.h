/*
 * Turns described structs into XML text and back by recursion over their public members, resolved
 * at compile time. SerializeObject and DeserializeObject own the document and settle the root
 * element, while WriteXml and ReadXml choose a branch by type and call themselves for list entries
 * and members. Both directions must agree on XmlName and the member names, so text written before
 * a rename no longer matches.
 */
#pragma once

#include <sstream>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <vector>

#include <boost/describe/enum_from_string.hpp>
#include <boost/describe/enum_to_string.hpp>
#include <boost/describe/members.hpp>
#include <boost/mp11/algorithm.hpp>
#include <pugixml.hpp>

#include "engine/core/type_name.h"

// The XML form of a described struct: an element for the object, called as its type, and in it one for each member. A
// list holds an element for each of its values.
namespace JXLite {

template <class T> struct IsXmlList : std::false_type {};
template <class T> struct IsXmlList<std::vector<T>> : std::true_type {};

// The bool test has to precede the arithmetic one, because bool is arithmetic too. Integers are
// named by size alone: int64_t gives "long", short and int give "int".
template <class T> std::string XmlName() {
	if constexpr (std::is_same_v<T, std::string>)
		return "string";
	else if constexpr (std::is_same_v<T, bool>)
		return "boolean";
	else if constexpr (std::is_arithmetic_v<T>)
		return std::is_same_v<T, float>	   ? "float"
			   : std::is_same_v<T, double> ? "double"
			   : sizeof(T) > 4			   ? "long"
										   : "int";
	else
		return engine::SimpleName<T>();
}

template <class T> void WriteXml(pugi::xml_node element, const T &value) {
	if constexpr (std::is_same_v<T, std::string>) {
		element.text().set(value.c_str());
	} else if constexpr (std::is_arithmetic_v<T>) {
		element.text().set(value);
	} else if constexpr (std::is_enum_v<T>) {
		// Enums travel by enumerator name, so renumbering them leaves old text readable. A value
		// without a described name is written as empty text, which ReadXml refuses.
		element.text().set(boost::describe::enum_to_string(value, ""));
	} else if constexpr (IsXmlList<T>::value) {
		for (const auto &entry : value)
			WriteXml(element.append_child(XmlName<typename T::value_type>().c_str()), entry);
	} else {
		using Members = boost::describe::describe_members<T, boost::describe::mod_public>;
		// Only the struct's own public members are visited; inherited ones would need
		// mod_inherited.
		boost::mp11::mp_for_each<Members>(
			[&](auto member) { WriteXml(element.append_child(member.name), value.*member.pointer); });
	}
}

// Members that the text leaves out keep their values.
template <class T> void ReadXml(pugi::xml_node element, T &value) {
	if constexpr (std::is_same_v<T, std::string>) {
		value = element.text().get();
	} else if constexpr (std::is_same_v<T, bool>) {
		// Comes before the integral branch, where as_llong would read "true" as 0.
		value = element.text().as_bool();
	} else if constexpr (std::is_floating_point_v<T>) {
		value = static_cast<T>(element.text().as_double());
	} else if constexpr (std::is_integral_v<T>) {
		value = static_cast<T>(element.text().as_llong());
	} else if constexpr (std::is_enum_v<T>) {
		if (!boost::describe::enum_from_string(element.text().get(), value))
			throw std::runtime_error(std::string(element.text().get()) + " is no " + XmlName<T>());
	} else if constexpr (IsXmlList<T>::value) {
		// Entries replace what a default-constructed object may already hold. Their element names
		// aren't checked.
		value.clear();
		for (const pugi::xml_node entry : element.children())
			ReadXml(entry, value.emplace_back());
	} else {
		using Members = boost::describe::describe_members<T, boost::describe::mod_public>;
		// Members are looked up by name, so their order in the text is free and unknown elements
		// are ignored.
		boost::mp11::mp_for_each<Members>([&](auto member) {
			if (const pugi::xml_node child = element.child(member.name))
				ReadXml(child, value.*member.pointer);
		});
	}
}

template <class T> std::string SerializeObject(const T &object) {
	pugi::xml_document document;
	WriteXml(document.append_child(XmlName<T>().c_str()), object);
	std::ostringstream text;
	document.save(text, "\t", pugi::format_default, pugi::encoding_utf8);
	return text.str();
}

template <class T> T DeserializeObject(const std::string &text) {
	pugi::xml_document document;
	// Whitespace that is an element's whole content is kept, so a string of one blank survives the
	// round trip.
	const pugi::xml_parse_result result =
		document.load_string(text.c_str(), pugi::parse_default | pugi::parse_ws_pcdata_single);
	const pugi::xml_node element = document.child(XmlName<T>().c_str());
	if (!result || !element)
		throw std::runtime_error("this is no " + XmlName<T>());
	// Value-initialised, so plain numbers that the text leaves out are zero rather than
	// indeterminate.
	T object{};
	ReadXml(element, object);
	return object;
}

}
