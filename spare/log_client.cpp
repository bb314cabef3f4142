/*
 * Turns each log line into a JSON record and posts it. OnHandleLog only stores the finished text
 * under the lock, and OnLateFrame takes the whole batch once a frame and sends one request for
 * each record.
 */
#include "spare/log_client.h"

#include <unistd.h>

#include <nlohmann/json.hpp>

#include "engine/app/engine.h"
#include "engine/core/exceptions.h"

namespace JXLite {
namespace {

constexpr double TimeoutSeconds = 5;

std::string DeviceInfo() {
	char name[256] = {};
	// One byte is held back, so the zeroed last byte ends the name even if it was cut short.
	gethostname(name, sizeof(name) - 1);
	return fmt::format("{}_{}_Desktop", SDL_GetPlatform(), name);
}

const char *TypeName(engine::LogLevel level, std::string_view line) {
	if (level == engine::LogLevel::Error)
		return line.starts_with(engine::ExceptionMark) ? "Exception" : "Error";
	return level == engine::LogLevel::Warning ? "Warning" : "Log";
}

std::string LogContent(engine::LogLevel level, std::string_view line) {
	const nlohmann::ordered_json content = {
		{"Device", DeviceInfo()}, {"LogInfo", line}, {"StackTrace", ""}, {"LogType", TypeName(level, line)}};
	// A log line may hold bytes that aren't valid UTF-8. They are replaced here, where the default
	// handler would throw.
	return content.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

}

void LogClient::OnHandleLog(engine::LogLevel level, std::string_view line) {
	// Built before locking, so other threads wait only for the push.
	std::string content = LogContent(level, line);
	const std::lock_guard guard(_lock);
	_contents.push_back(std::move(content));
}

void LogClient::OnLateFrame() {
	std::unique_lock guard(_lock);
	std::vector<std::string> contents = std::exchange(_contents, {});
	// Unlocked before sending: a line logged on the way would lock the same mutex again on this
	// thread, which std::mutex doesn't allow.
	guard.unlock();
	for (std::string &content : contents)
		SendLogServer(std::move(content));
}

void LogClient::SendLogServer(std::string content) {
	GetEngine().http.Send({.method = engine::HttpMethod::Post,
						   .url = _url,
						   .headers = {{"Content-Type", "application/json; charset=utf8"}},
						   .body = std::move(content),
						   .timeoutSeconds = TimeoutSeconds},
						  [](const engine::HttpAnswer &) {});
}

}
