#pragma once

#include "engine/core/log.h"

namespace JXLite {

// The game's own log lines. They are written while the boot setting IsShowLog is on; errors always are, since on a
// desktop whoever plays can read them.
class JXLiteLog {
public:
	template <class... Parts> static void Log(const Parts &...parts) {
		if (IsShowLog())
			engine::WriteLog(engine::LogLevel::Info, Append2String(parts...));
	}
	template <class... Parts> static void LogWarning(const Parts &...parts) {
		if (IsShowLog())
			engine::WriteLog(engine::LogLevel::Warning, Append2String(parts...));
	}
	template <class... Parts> static void LogError(const Parts &...parts) {
		engine::WriteLog(engine::LogLevel::Error, Append2String(parts...));
	}

	static bool IsShowLog();

private:
	template <class... Parts> static std::string Append2String(const Parts &...parts) {
		std::string text;
		((text += fmt::format("{}", parts)), ...); // format_to would compile all of fmt in every source that logs
		return text;
	}
};

// Channels that a developer can listen to alone.
enum class LogKey { NONE = -1, DEFAULT = 0, DEV1, DEV2, DEV3, DEV4, DEV5 };

// Lines of one channel. They pass when theirs is the enabled one, or either is the default.
class Debugger {
public:
	static void SetEnabledKey(LogKey key);

	template <class... Parts> static void Log(LogKey key, const Parts &...parts) {
		if (Passes(key))
			JXLiteLog::Log(parts...);
	}
	template <class... Parts> static void LogWarning(LogKey key, const Parts &...parts) {
		if (Passes(key))
			JXLiteLog::LogWarning(parts...);
	}
	template <class... Parts> static void LogError(LogKey key, const Parts &...parts) {
		if (Passes(key))
			JXLiteLog::LogError(parts...);
	}

	static bool Passes(LogKey key);
};

}
