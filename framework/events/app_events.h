#pragma once

#include "framework/events/event_manager.h"

namespace JXLite {

// The framework's own events. Those of a scene carry its `BaseScene *`.
namespace JXLiteEventConfig {
namespace Scene {
constexpr const char *EnterScene = "MainEvent_Scene_EnterScene", *ExitScene = "MainEvent_Scene_ExitScene";
}
namespace Time {
constexpr const char *DailyChange = "MainEvent_Time_DailyChange";
}
namespace UIEvent {
constexpr int OpenWindow = -1, CloseWindow = -2;
}
}

constexpr int ExitAppRequest = 99999;

// Carried by ExitAppRequest.
struct ExitAppEvent : IEvent {
	int ErrorCode = 0;
};

}
