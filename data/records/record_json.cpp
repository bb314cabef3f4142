#include "data/records/record_json.h"

#include <fmt/format.h>

#include <charconv>

namespace JXLite {

int64_t KeyFromText(const std::string &text) {
	int64_t key = 0;
	const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), key);
	if (error != std::errc() || end != text.data() + text.size())
		throw std::runtime_error(fmt::format("the key \"{}\" is no number", text));
	return key;
}

void ExpectKind(bool isRightKind, const char *kind, const Json &json) {
	if (!isRightKind)
		throw std::runtime_error(fmt::format("{} was expected, not a value of type {}", kind, json.type_name()));
}

std::string ToText(const Json &json) {
	return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

}
