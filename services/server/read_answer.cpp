#include "services/server/read_answer.h"

namespace JXLite {

Json ParseAnswer(std::string_view text) {
	constexpr int deepest = 64;
	return Json::parse(text, [](int depth, Json::parse_event_t, Json &) {
		if (depth > deepest)
			throw std::runtime_error("the answer is nested too deeply");
		return true;
	});
}

}
