#include "framework/device_clock.h"

#include <algorithm>

#include "data/system_define.h"
#include "engine/app/engine.h"
#include "framework/game.h"

namespace JXLite::DeviceClock {

bool IsRight() {
	return Game::Current().engine.clock.WallNow() >= FirstDay;
}

int64_t Now() {
	const engine::Engine &engine = Game::Current().engine;
	if (IsRight())
		return static_cast<int64_t>(engine.clock.WallNow());
	return std::max<int64_t>(engine.preferences.GetInt(Main::SystemDefine::PlayerPrefsDefine::OffLineTime), FirstDay);
}

}
