#pragma once

#include "framework/events/event_manager.h"

namespace JXLite {

constexpr int ExitAppRequest = 99999;

// Carried by ExitAppRequest.
struct ExitAppEvent : IEvent {
	int ErrorCode = 0;
};

}
