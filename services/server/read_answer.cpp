#include "services/server/read_answer.h"

#include <algorithm>
#include <cmath>

namespace JXLite {
namespace {

// How many lists and objects lie in one another. Brackets within texts don't count.
int DepthOf(std::string_view text) {
	int depth = 0, deepest = 0;
	bool isInText = false;
	for (size_t i = 0; i < text.size(); ++i) {
		if (text[i] == '"')
			isInText = !isInText;
		else if (isInText)
			i += text[i] == '\\';
		else if (text[i] == '[' || text[i] == '{')
			deepest = std::max(deepest, ++depth);
		else if (text[i] == ']' || text[i] == '}')
			--depth;
	}
	return deepest;
}

}

// The parser could watch the depth itself, but then takes minutes for a long list.
Json ParseAnswer(std::string_view text, int deepest) {
	if (DepthOf(text) > deepest)
		throw std::runtime_error("the answer is nested too deeply");
	Json answer = Json::parse(text, nullptr, false); // the parser's own exceptions quote the text
	if (answer.is_discarded())
		throw std::runtime_error(fmt::format("{} bytes came that are no JSON", text.size()));
	return answer;
}

// The parser takes a number of more than 64 bits for a fraction.
int64_t ReadWholeNumber(const Json &json) {
	constexpr int64_t least = std::numeric_limits<int64_t>::min(), most = std::numeric_limits<int64_t>::max();
	if (json.is_number_unsigned())
		return static_cast<int64_t>(std::min<uint64_t>(json.get<uint64_t>(), most));
	if (json.is_number_integer())
		return json.get<int64_t>();
	const double number = json.is_number_float() ? json.get<double>() : 0;
	ExpectKind(std::abs(number) >= 0x1p63, "a whole number", json);
	return number > 0 ? most : least;
}

}
