/*
 * Passes two requests on to the device kit. The one for the id is answered through an inbox,
 * because the kit may call back on another thread or long after the wait is over, and the last id
 * it gave is kept in the preferences as a fallback.
 */
#include "services/platform/sdk_utils.h"

#include "engine/app/engine.h"
#include "framework/discreet_log.h"
#include "framework/game.h"
#include "services/platform/inbox.h"
#include "services/platform/platform.h"

namespace JXLite::SDKUtils {
namespace {
constexpr const char *StoredDeviceId = "GAME_SETTING_DEVID";
constexpr double DeviceIdPatience = 3; // seconds
}

void ShowUpdateDialog(const std::string &packageId) {
	Platform::Ins().device->ShowUpdateDialog(packageId);
}

engine::Task<std::string> GetDeviceId() {
	engine::Engine &engine = Game::Current().engine;
	// The listener has its own copy, so an answer that comes after this coroutine has ended still
	// lands somewhere, though nobody reads it.
	const Inbox<std::string> answer;
	Platform::Ins().device->GetDeviceId([answer](const std::string &id) { answer.Post(id); });
	LogRoutine("Waitting GetDeviceID:", Veiled(VadoZavu::DevID()));

	// Asked at 10.0, the wait ends with the first frame that finds an answer, or else with the
	// first at 13.0 or later.
	const double end = engine.clock.Now(engine::TimeKind::Real) + DeviceIdPatience;
	do // a frame at least, so that the log-in is reported before anything that start-up goes on to do
		co_await engine::NextFrame();
	while (answer.Size() == 0 && engine.clock.Now(engine::TimeKind::Real) < end);

	if (const std::optional<std::string> id = answer.Take()) {
		LogRoutine("GetDeviceID:", Veiled(*id));
		// Stored before the return, which reads the same key whether the id is new or left from an
		// earlier run.
		engine.preferences.SetText(StoredDeviceId, *id);
	} else {
		engine::LogWarning("The device doesn't say its id; the stored one serves");
	}
	co_return engine.preferences.GetText(StoredDeviceId);
}

}
