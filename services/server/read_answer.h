// How the game server's answers become described structs. A member that the answer lacks keeps its default, and one
// that the struct lacks is passed over. Stricter than the reading of saves: 1.5 or true is no int, and throws. A whole
// number beyond measure is the largest or smallest that fits, so that it spoils nothing around it.
#pragma once

#include "data/records/record_json.h"

#include <algorithm>
#include <limits>

namespace JXLite {

// All that a server or a store sends is parsed here. Copying or printing JSON recurses, so an answer that is nested
// without measure throws like any other that can't be read. What is thrown never quotes the text.
Json ParseAnswer(std::string_view text, int deepest = 64);

int64_t ReadWholeNumber(const Json &json);

template <class T> T ReadAnswer(const Json &json) {
	if constexpr (std::is_same_v<T, bool>) {
		return json.get<bool>();
	} else if constexpr (std::is_integral_v<T>) {
		using Limits = std::numeric_limits<T>;
		return static_cast<T>(std::clamp<int64_t>(ReadWholeNumber(json), Limits::min(), Limits::max()));
	} else if constexpr (json_kind::Optional<T>) {
		return ReadAnswer<typename T::value_type>(json);
	} else if constexpr (json_kind::List<T>) {
		ExpectKind(json.is_array(), "a list", json);
		T list;
		for (const Json &element : json)
			list.push_back(ReadAnswer<typename T::value_type>(element));
		return list;
	} else if constexpr (json_kind::Described<T>) {
		ExpectKind(json.is_object(), "an object", json);
		T record;
		json_kind::ForEachMember<T>([&](auto member) {
			auto &value = record.*member.pointer;
			if (const auto given = json.find(member.name); given != json.end() && !given->is_null())
				value = ReadAnswer<std::remove_reference_t<decltype(value)>>(*given);
		});
		return record;
	} else {
		return json.get<T>();
	}
}

// A member that must be there.
template <class T> T ReadMember(const Json &json, const char *name) {
	return ReadAnswer<T>(json.at(name));
}

}
