#pragma once

#include <filesystem>
#include <memory>

#include <nlohmann/json.hpp>

#include "data/common_config.h"
#include "engine/core/living.h"
#include "framework/jxlite_log.h"
#include "framework/module.h"
#include "framework/singleton.h"
#include "framework/va_dozavu.h"

namespace engine {
class Engine;
class Node;
}

namespace JXLite {

// What may differ from one start to the next.
struct StartOptions {
	nlohmann::json settings; // boot settings that take the place of the shipped ones
};

// One running game. Everything that the game remembers lives in here, so that starting it anew, which the journeys do
// many times in one process, leaves nothing behind but the user's data folder.
class Game {
public:
	explicit Game(engine::Engine &gameEngine, const StartOptions &options = {});
	~Game();
	Game(const Game &) = delete;
	Game &operator=(const Game &) = delete;

	static Game &Current();
	engine::Node &LauncherNode() const { return *_launcher; } // outlives all scenes, and is the first to end

	engine::Engine &engine;
	const StartOptions options;
	Main::CommonConfig config;
	VadoZavu locator;
	ModuleHost modules;
	SingletonStore singletons;
	bool isShowLog = true; // until the boot settings are known
	LogKey enabledLogKey = LogKey::DEFAULT;

	// The process ends without a quit notice: nothing more is saved.
	void Kill() { _isKilled = true; }
	bool IsKilled() const { return _isKilled; }

private:
	void SweepEngine();

	engine::Ref<engine::Node> _launcher;
	bool _isKilled = false;
};

}
