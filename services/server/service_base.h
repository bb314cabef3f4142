#pragma once

#include <filesystem>
#include <string>
#include <utility>
#include <vector>

#include <fmt/format.h>

#include "data/records/record_json.h"
#include "engine/async/task.h"
#include "engine/net/http.h"
#include "services/server/server_errors.h"
#include "services/server/service_constant.h"

namespace JXLite {

// One value of a request. Numbers are written in decimal.
struct Parameter {
	template <class Value>
	Parameter(std::string name, const Value &given)
		: key(std::move(name)), value(fmt::format("{}", given)), isNumber(std::is_arithmetic_v<Value>) {}

	std::string key, value;
	bool isNumber; // a text may be a secret, and is veiled in logs
};
using Parameters = std::vector<Parameter>; // sent in this order

namespace SignUtils {
// Over the raw values in the order of their keys, salted with the environment's key.
std::string GetSign(Parameters pars);
}

// What all clients of the game server share: a request says who asks, is signed, and is tried four times. It yields the
// answer's "data", or throws one of server_errors.h.
//
//	const Parameters pars = {{"code", code}};
//	const Json data = co_await Get("/giftCode/verify", pars);
class ServiceBase {
public:
	virtual ~ServiceBase() = default;

	// `path` is what follows "/api". The keys "uid", "dev" and "v" are taken.
	engine::Task<Json> Get(const std::string &path, Parameters pars = {});
	engine::Task<Json> Post(const std::string &path, Parameters pars = {});
	// Any address, unsigned. The file is replaced only by a whole answer.
	engine::Task<> Download(std::string url, std::filesystem::path file);

	// This client's latest request ends as cancelled, with the flow that awaits it.
	void Stop() { _latest.Cancel(); }

protected:
	// For clients that turn a failure into an empty result.
	static void LogFailure(const std::exception &failure);

private:
	const engine::CancelToken &NewToken() { return _latest = engine::CancelToken::Make(); }

	engine::CancelToken _latest;
};

void LogRetry(int retry, const engine::HttpAnswer &failure);

}
