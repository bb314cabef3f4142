#include "framework/launcher.h"

#include "engine/app/engine.h"
#include "framework/game.h"
#include "framework/game_module_manager.h"
#include "framework/jxlite_log.h"
#include "framework/scene/scene_manager.h"

using namespace JXLite;

namespace Main {

void Launcher::OnCreated() {
	Game &game = Game::Current();
	game.locator.ReadGameSettings();
	const GameSettings &settings = VadoZavu::Settings();
	game.engine.targetFrameRate = settings.TargetFPS;
	Debugger::SetEnabledKey(LogKey::DEFAULT);
	// the exception window, with IsCatchException and IsOpenGM
	// the platform's kits, which answer when the player has logged in
	// the boot loading panel
}

void Launcher::OnStart() {
	Game::Current().isShowLog = VadoZavu::Settings().IsShowLog;
	StartUp().BoundTo(*this);
}

// The whole way from the first frame to the first scene. A step that is still a comment waits for its feature.
engine::Task<> Launcher::StartUp() {
	Game &game = Game::Current();
	const GameSettings &settings = VadoZavu::Settings();
	// the loading bar goes to 55
	game.locator.CreateModules();
	if (settings.IsUseInitLanguage)
		game.config.InitLanguage = settings.Language;
	game.config.isGuide = settings.IsOpenGuide;
	game.config.GMOrderEnable = settings.IsOpenGM;
	// the game server's clients, in this order: version, mail, combat matching, feedback, chess, gift codes
	// the loading window takes over from the boot panel
	game.engine.ui.GetLayouts().LoadPackage("Common");
	// the version check: an outdated client stops here with the update dialog
	// saving is switched on
	// the platform's log-in: the user's id; then the database of that user; then the device's id
	VadoZavu::SetDataVer(settings.DataVer);
	// QA only: the stored test ids take the place of both
	// the server's address and the client's version for the saves
	// the server's time sets the clock
	GetNode().Add<GameModuleManager>().StartGame();
	// a player who never fought goes to the first battle, all others to the hub
	co_return;
}

void Launcher::OnFrame() {
	const bool hasFocus = GetEngine().screen.HasFocus();
	if (hasFocus != std::exchange(_hadFocus, hasFocus))
		if (auto *managers = GetNode().Get<GameModuleManager>())
			managers->OnApplicationFocus(hasFocus);
	Game::Current().modules.Update();
}

void Launcher::OnDestroyed() {
	if (Game::Current().IsKilled())
		return;
	if (auto *managers = GetNode().Get<GameModuleManager>())
		managers->OnApplicationQuit();
	// the local database saves what is pending
}

}
