#include "services/server/service_base.h"

#include <algorithm>

#include "engine/app/engine.h"
#include "engine/net/fetch.h"
#include "engine/storage/cipher.h"
#include "framework/game.h"
#include "services/server/hot_fix_manager.h"
#include "services/server/read_answer.h"
#include "services/server/request_log.h"

using engine::HttpMethod;
using engine::HttpRequest;

namespace JXLite {
namespace {

constexpr double RequestTimeoutSeconds = 6; // of each try
constexpr int Retries = 3, RetrySeconds = 2;

// What isn't known yet is left out.
void AddCommonParameters(Parameters &pars) {
	const Parameter common[] = {
		{"uid", VadoZavu::UID()}, {"dev", VadoZavu::DevID()}, {"v", VadoZavu::Settings().AppVer}};
	for (const Parameter &added : common) {
		if (std::ranges::count(pars, added.key, &Parameter::key) > 0)
			throw std::invalid_argument("the parameter " + added.key + " is there twice");
		if (!added.value.empty())
			pars.push_back(added);
	}
}

// The signature leads a query and ends a form.
HttpRequest SignedRequest(HttpMethod method, const std::string &path, Parameters pars) {
	AddCommonParameters(pars);
	std::vector<std::pair<std::string, std::string>> fields;
	for (const Parameter &sent : pars)
		fields.emplace_back(sent.key, sent.value);
	fields.emplace(method == HttpMethod::Get ? fields.begin() : fields.end(), "sign", SignUtils::GetSign(pars));

	HttpRequest request{.method = method, .url = ServiceConstant::Host() + "/api" + path};
	if (method == HttpMethod::Get)
		request.url += "?" + engine::FormBody(fields);
	else
		request.body = engine::FormBody(fields);
	return request;
}

engine::Task<std::string> Transfer(HttpRequest request, decltype(engine::Patience::onRetry) onRetry) {
	engine::Engine &engine = Game::Current().engine;
	request.timeoutSeconds = RequestTimeoutSeconds;
	const engine::Patience patience{.retries = Retries, .delaySeconds = RetrySeconds, .onRetry = onRetry};
	engine::HttpAnswer answer = co_await engine::Fetch(engine.http, engine.clock, request, patience);
	LogAnswer(request, answer);
	if (answer.outcome != engine::HttpOutcome::Ok)
		throw HttpRequestException(answer.error);
	co_return std::move(answer.body);
}

Json OpenEnvelope(const std::string &body) {
	std::string status;
	int errorCode = 0;
	try {
		const Json envelope = ParseAnswer(body);
		status = ReadMember<std::string>(envelope, "status");
		const Json &data = envelope.at("data");
		if (status == "success")
			return data;
		if (status == "fail") {
			errorCode = ReadMember<int>(data, "error_code");
			ReadMember<std::string>(data, "error"); // has to be there
		}
	} catch (const std::exception &unreadable) {
		throw HttpRequestException(unreadable.what());
	}
	if (status == "fail")
		throw ServerException(errorCode);
	throw DataException();
}

engine::Task<Json> Request(HttpMethod method, std::string path, Parameters pars) {
	if (HotFixManager::Ins().IsLimitNet())
		throw LimitNetException();
	if (ServiceConstant::IsOffline())
		throw OfflineException();
	const HttpRequest request = SignedRequest(method, path, pars);
	LogRequest(request, pars);
	const std::string body = co_await Transfer(request, LogRetry);
	co_return OpenEnvelope(body);
}

}

std::string SignUtils::GetSign(Parameters pars) {
	std::ranges::sort(pars, {}, &Parameter::key);
	std::string joined;
	for (const Parameter &sent : pars)
		joined += fmt::format("{}{}={}", joined.empty() ? "" : "&", sent.key, sent.value);
	return engine::Md5Hex(engine::Md5Hex(joined) + std::string(ServiceConstant::Appkey()));
}

engine::Task<Json> ServiceBase::Get(const std::string &path, Parameters pars) {
	return Request(HttpMethod::Get, path, std::move(pars)).With(NewToken());
}

engine::Task<Json> ServiceBase::Post(const std::string &path, Parameters pars) {
	return Request(HttpMethod::Post, path, std::move(pars)).With(NewToken());
}

engine::Task<> ServiceBase::Download(std::string url, std::filesystem::path file) {
	const HttpRequest request{.url = std::move(url), .saveTo = std::move(file)};
	LogRequest(request, {});
	const auto transfer = Transfer(request, nullptr).With(NewToken());
	co_await transfer;
}

void ServiceBase::LogFailure(const std::exception &failure) {
	if (!dynamic_cast<const OfflineException *>(&failure))
		JXLiteLog::LogError(failure.what());
}

void LogRetry(int retry, const engine::HttpAnswer &failure) {
	JXLiteLog::Log(fmt::format("Retry #{} Status {} Error: {}", retry, failure.status, failure.error));
}

}
