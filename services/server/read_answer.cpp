#include "services/server/read_answer.h"

#include <algorithm>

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
Json ParseAnswer(std::string_view text) {
	constexpr int deepest = 64;
	if (DepthOf(text) > deepest)
		throw std::runtime_error("the answer is nested too deeply");
	return Json::parse(text);
}

}
