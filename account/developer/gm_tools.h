#pragma once

#include "framework/singleton.h"

namespace Main {

enum class GMSkipAdState { Default = 0, Open = 1, Close = 2 }; // Default: the developer's window was never there

// The developer's switches, which battles and adverts read. They outlast scenes, but not the run.
struct GMTools : JXLite::Singleton<GMTools> {
	static constexpr float GMSpeed = 5; // the battle's time scale while GMSpeedState is on

	bool CombatCanDrag = false; // the battle's floor follows the finger
	bool IsDebug = false;		// switched on by the developer code in the feedback window
	bool GMSpeedState = false;
	Main::GMSkipAdState GMSkipAdState = Main::GMSkipAdState::Default;
};

}
