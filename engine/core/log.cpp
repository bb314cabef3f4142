#include "engine/core/log.h"

#include <cstdio>
#include <map>
#include <mutex>

namespace engine {
namespace {

struct Listeners {
	std::recursive_mutex lock;
	std::map<int, LogListener::Function> functions;
	int nextKey = 1;
};

Listeners &AllListeners() {
	static Listeners listeners;
	return listeners;
}

const char *Prefix(LogLevel level) {
	switch (level) {
		case LogLevel::Warning: return "warning: ";
		case LogLevel::Error: return "error: ";
		default: return "";
	}
}

}

void WriteLog(LogLevel level, std::string_view text) {
	Listeners &listeners = AllListeners();
	std::lock_guard guard(listeners.lock);
	// Not fmt::print, which throws where the stream is closed or its disk is full.
	std::fputs(fmt::format("{}{}\n", Prefix(level), text).c_str(), stderr);
	for (const auto &[key, function] : listeners.functions)
		function(level, text);
}

LogListener::LogListener(Function function) {
	Listeners &listeners = AllListeners();
	std::lock_guard guard(listeners.lock);
	_key = listeners.nextKey++;
	listeners.functions.emplace(_key, std::move(function));
}

LogListener::~LogListener() {
	Listeners &listeners = AllListeners();
	std::lock_guard guard(listeners.lock);
	listeners.functions.erase(_key);
}

}
