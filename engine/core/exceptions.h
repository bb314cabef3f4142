#pragma once

#include <string_view>

namespace engine {

// Errors in the log that tell of an exception begin like this.
constexpr std::string_view ExceptionMark = "Exception: ";

// For a catch block that is the last one: logs what was thrown, and where it was caught.
void ReportException(std::string_view where);

// One failing hook must not end the game, and with it what the player hasn't saved.
template <class Action> void Guarded(std::string_view where, Action action) {
	try {
		action();
	} catch (...) {
		ReportException(where);
	}
}

}
