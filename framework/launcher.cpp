#include "framework/launcher.h"

#include "data/build_keys.h"
#include "data/records/local_data_manager.h"
#include "engine/app/engine.h"
#include "framework/fps_tool.h"
#include "framework/game.h"
#include "framework/game_module_manager.h"
#include "framework/jxlite_log.h"
#include "framework/scene/scene_manager.h"
#include "player/language/language_manager.h"
#include "ui/common/confirm_dialog.h"
#include "ui/common/loading/loading_bar.h"

using namespace JXLite;

namespace Main {
namespace {
constexpr int ModulesReady = 55; // percent of the loading bar
}

void Launcher::OnCreated() {
	Game &game = Game::Current();
	game.locator.ReadGameSettings();
	const GameSettings &settings = VadoZavu::Settings();
	game.engine.targetFrameRate = settings.TargetFPS;
	Debugger::SetEnabledKey(LogKey::DEFAULT);
	if (settings.IsOpenGM)
		GetNode().Add<FPSTool>();
	// the exception window, with IsCatchException and IsOpenGM
	// the platform's kits, which answer when the player has logged in
	game.engine.ui.translate = [](std::string_view key) { return LanguageManager::Ins().GetString(key); };
	game.engine.onAway.Add(*this, [this](bool isAway) {
		if (auto *managers = GetNode().Get<GameModuleManager>())
			managers->OnApplicationFocus(!isAway);
	});
	LoadingWinTool::Ins().ShowPanel();
}

void Launcher::OnStart() {
	Game::Current().isShowLog = VadoZavu::Settings().IsShowLog;
	StartUp().BoundTo(*this);
}

// The whole way from the first frame to the first scene. A step that is still a comment waits for its feature.
engine::Task<> Launcher::StartUp() {
	Game &game = Game::Current();
	const GameSettings &settings = VadoZavu::Settings();
	LoadingWinTool::Ins().SetProgress(ModulesReady);
	game.locator.CreateModules();
	VadoZavu::EventMgr().AddListener(ExitAppRequest, *this, &Launcher::OnExitGame);
	if (settings.IsUseInitLanguage)
		game.config.InitLanguage = settings.Language;
	game.config.isGuide = settings.IsOpenGuide;
	game.config.GMOrderEnable = settings.IsOpenGM;
	// the game server's clients, in this order: version, mail, combat matching, feedback, chess, gift codes
	LoadingWinTool::Ins().ChangeView();
	game.engine.ui.GetLayouts().LoadPackage("Common");
	// the version check: an outdated client stops here with the update dialog
	VadoZavu::DBMgr().SetEnabled(true);
	// the platform's log-in gives the user's id; the server's address chooses the key of the saves
	VadoZavu::SetUID("abc");
	co_await OpenDatabase();
	// the device's id
	VadoZavu::SetDataVer(settings.DataVer);
	// QA only: the stored test ids take the place of both
	VadoZavu::DBMgr().SetAppVer(settings.AppVer);
	// the server's time sets the clock
	GetNode().Add<GameModuleManager>().StartGame();
	// a player who never fought goes to the first battle, all others to the hub
	co_return;
}

// Playing on without it would mean an empty profile of which nothing is kept.
engine::Task<> Launcher::OpenDatabase() {
	while (!VadoZavu::DBMgr().InitDB(VadoZavu::UID(), std::string(GetBuildKeys().qaData))) {
		// In plain English: the player's language is among what can't be read.
		const ConfirmQuestion notice{.title = "Saved game",
									 .text = "Your saved game can't be opened. Is Caromhold running already, or is the "
											 "disk full? Confirm to try again.",
									 .onlyConfirm = true};
		co_await ShowConfirmDialog(notice);
	}
}

// Whatever scene runs: the game can't go on with another account or without its data.
void Launcher::OnExitGame(const ExitAppEvent *message) {
	constexpr int endAtOnce = 1003;
	if (message && message->ErrorCode == endAtOnce)
		GetEngine().Quit();
	else
		SayGoodbye().BoundTo(*this);
}

engine::Task<> Launcher::SayGoodbye() {
	const LanguageManager &language = LanguageManager::Ins();
	const ConfirmQuestion notice{.title = language.GetString("Notice_tips"),
								 .text = language.GetString("GAME_RELOGIN_EXIT"),
								 .onlyConfirm = true};
	co_await ShowConfirmDialog(notice);
	GetEngine().Quit();
}

void Launcher::OnFrame() {
	Game::Current().modules.Update();
}

void Launcher::OnDestroyed() {
	if (Game::Current().IsKilled())
		return;
	if (auto *managers = GetNode().Get<GameModuleManager>())
		managers->OnApplicationQuit();
	if (auto *database = Game::Current().modules.Find<LocalDataManager>())
		database->OnApplicationQuit();
}

}
