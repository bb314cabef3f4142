/*
 * Adds up the game's foreground seconds in the preferences. Each update stores the stretch since
 * the last mark and moves the mark to now, so the next one goes on from there.
 */
#include "services/platform/online_time_count.h"

#include <algorithm>

#include "engine/app/engine.h"
#include "framework/game.h"

namespace JXLite {

void OnlineTimeCount::Resume() {
	_resumeTime = static_cast<int64_t>(Game::Current().engine.clock.WallNow());
}

int OnlineTimeCount::GetOnlineTime() const {
	return Game::Current().engine.preferences.GetInt(Key);
}

int OnlineTimeCount::UpdateOnlineTime() {
	const int64_t since = _resumeTime;
	Resume();
	// With 100 stored and the mark at 5000, an update at 5030 stores 130; one at 4990 leaves 100
	// and counts on from 4990.
	const int64_t passed = std::max<int64_t>(0, _resumeTime - since); // the device's clock may have been set back
	const int total = static_cast<int>(GetOnlineTime() + passed);
	Game::Current().engine.preferences.SetInt(Key, total);
	return total;
}

}
