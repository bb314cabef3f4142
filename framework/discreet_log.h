// What keeps a player's log short, and safe to show to others.
#pragma once

#include <string>

#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

namespace JXLite {

// For steps that go as they always do. Only who has the developer's tools wants to read of them.
template <class... Parts> void LogRoutine(const Parts &...parts) {
	if (VadoZavu::Settings().IsOpenGM)
		JXLiteLog::Log(parts...);
}

// Enough of an account's or a device's id to tell two apart. The whole of it is all that the server asks of a player.
inline std::string Veiled(const std::string &id) {
	constexpr size_t mostShown = 4;
	return id.empty() ? "" : "***" + id.substr(id.size() - std::min(mostShown, id.size() / 3));
}

}
