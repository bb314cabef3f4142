#include "services/server/request_log.h"

#include <cstring>

#include "framework/discreet_log.h"
#include "services/server/read_answer.h"

namespace JXLite {
namespace {

// Without what stands around it in an address, which may be a password or a signature.
std::string PathOf(const std::string &url) {
	std::string path = url.substr(0, url.find_first_of("?#"));
	return path.erase(0, path.find('/', path.find("//") + 2));
}

bool IsId(const std::string &name) {
	return ::strcasestr(name.c_str(), "id");
}

// Any text may be a secret, and so may a number that calls itself an id.
void Veil(Json &value, const std::string &name = {}) {
	if (value.is_structured()) {
		for (const auto &part : value.items())
			Veil(part.value(), value.is_array() ? name : part.key());
	} else if (value.is_string() && value != "success" && value != "fail") {
		value = Veiled(value.get<std::string>());
	} else if (value.is_number() && IsId(name)) {
		value = Veiled(value.dump());
	}
}

std::string Discreet(const std::string &body) {
	try {
		Json answer = ParseAnswer(body);
		Veil(answer);
		return ToText(answer);
	} catch (const std::exception &) {
		return "(no JSON)"; // what can't be read can't be veiled
	}
}

}

void LogRequest(const engine::HttpRequest &request, const Parameters &pars) {
	if (ServiceConstant::IsRelease())
		return;
	std::string line = (request.method == engine::HttpMethod::Get ? "GET " : "POST ") + PathOf(request.url);
	for (const Parameter &sent : pars)
		line += " " + sent.key + "=" + (sent.isNumber && !IsId(sent.key) ? sent.value : Veiled(sent.value));
	JXLiteLog::Log(line);
}

void LogAnswer(const engine::HttpRequest &request, const engine::HttpAnswer &answer) {
	if (ServiceConstant::IsRelease())
		return;
	const bool isGood = answer.outcome == engine::HttpOutcome::Ok;
	JXLiteLog::Log("Answer ", answer.status, " to ", PathOf(request.url), ": ",
				   isGood ? Discreet(answer.body) : answer.error);
}

}
