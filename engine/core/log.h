#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include <fmt/format.h>

namespace engine {

enum class LogLevel { Info, Warning, Error };

// Writes one line to the standard error stream and hands it to every listener. May be called from any thread.
void WriteLog(LogLevel level, std::string_view text);

template <class... Args> void LogInfo(fmt::format_string<Args...> format, Args &&...args) {
	WriteLog(LogLevel::Info, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args> void LogWarning(fmt::format_string<Args...> format, Args &&...args) {
	WriteLog(LogLevel::Warning, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args> void LogError(fmt::format_string<Args...> format, Args &&...args) {
	WriteLog(LogLevel::Error, fmt::format(format, std::forward<Args>(args)...));
}

// Hears every log line for as long as it lives.
class LogListener {
public:
	using Function = std::function<void(LogLevel, std::string_view)>;

	explicit LogListener(Function function);
	~LogListener();
	LogListener(const LogListener &) = delete;
	LogListener &operator=(const LogListener &) = delete;

private:
	int _key;
};

}
