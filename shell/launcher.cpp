#include "shell/launcher.h"

#include "battle/battle_config.h"
#include "battle/layers.h"
#include "battle/template_kinds.h"
#include "battle/x_scene.h"
#include "data/packaged_files.h"
#include "data/records/local_data_manager.h"
#include "data/records/server_data_manager.h"
#include "engine/app/engine.h"
#include "framework/discreet_log.h"
#include "framework/fps_tool.h"
#include "framework/game.h"
#include "framework/jxlite_log.h"
#include "framework/scene/scene_manager.h"
#include "hub/guide/guide_manager.h"
#include "hub/main_scene.h"
#include "player/language/preload_language_tool.h"
#include "player/profile/player_manager.h"
#include "player/time/time_manager.h"
#include "player/version/version_manager.h"
#include "services/platform/sdk_handler.h"
#include "services/platform/sdk_utils.h"
#include "services/server/chess_service.h"
#include "services/server/combat_match_service.h"
#include "services/server/feedback_service.h"
#include "services/server/gift_code_service.h"
#include "services/server/mail_service.h"
#include "services/server/service_manager.h"
#include "services/server/version_update_service.h"
#include "shell/game_module_manager.h"
#include "shell/last_notice.h"
#include "shell/modules.h"
#include "shell/saves_guard.h"
#include "ui/common/confirm_dialog.h"
#include "ui/common/exception_catcher.h"
#include "ui/common/loading/loading_bar.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr int ModulesReady = 55; // percent of the loading bar

void CreateServices(ServiceManager &services) {
	services.CreateService<VersionUpdateService>();
	services.CreateService<MailService>();
	services.CreateService<CombatMatchService>();
	services.CreateService<FeedbackService>();
	services.CreateService<ChessService>();
	services.CreateService<GiftCodeService>();
}

// A player who never fought begins on the wall.
engine::Task<> LoadFirstScene() {
	constexpr int firstLevel = 1;
	PlayerDB &profile = PlayerManager::Ins().PlayerData;
	if (profile.ChallengeTimes != 0 || !GuideManager::CheckSystemGuide())
		return VadoZavu::SceneMgr().LoadSceneAsync<MainScene>();
	profile.ChallengeTimes = 1;
	profile.DailyChallengeTimes = profile.DailyChallengeTimes + 1;
	return VadoZavu::SceneMgr().LoadSceneAsync<DOvid::XScene>(Args(DOvid::CombatType::Main, firstLevel));
}

// A tester may face the QA server as somebody else. The saves that are open stay the same.
void TakeTestIds(const engine::Preferences &preferences) {
	const std::string uid = preferences.GetText("GM_TEST_USERID");
	if (ServiceConstant::IsRelease() || uid.empty())
		return;
	VadoZavu::SetUID(uid);
	VadoZavu::SetDevID(preferences.GetText("GM_TEST_DEVID", VadoZavu::DevID()));
}

}

std::unique_ptr<Game> Launcher::Launch(engine::Engine &engine, const StartOptions &options) {
	auto game = std::make_unique<Game>(engine, options);
	game->LauncherNode().Add<Launcher>();
	return game;
}

void Launcher::OnCreated() {
	Game &game = Game::Current();
	game.locator.ReadGameSettings();
	const GameSettings &settings = VadoZavu::Settings();
	game.engine.targetFrameRate = settings.TargetFPS;
	DOvid::LayerUtility::SetUp(game.engine.physics.layers);
	DOvid::AddTemplateKinds(game.engine.templates);
	Debugger::SetEnabledKey(LogKey::DEFAULT);
	if (const auto file = PackagedFiles::FindDamaged(game.engine.settings.assets)) {
		engine::LogError("{} is missing or damaged", file->string());
		return ShowLastNotice(LastFault::DamagedFiles, file->string());
	}
	if (settings.IsOpenGM)
		GetNode().Add<FPSTool>();
	if (settings.IsOpenGM && settings.IsCatchException)
		GetNode().Add<ExceptionCatcher>();
	_platform = SDKHandler::Init([loggedIn = _loggedIn]() mutable { loggedIn.Complete(); });
	game.engine.ui.translate = PreloadLanguageTool::GetString;
	LoadingWinTool::Ins().ShowPanel();
}

void Launcher::OnStart() {
	Game::Current().isShowLog = VadoZavu::Settings().IsShowLog;
	if (_platform) // there is none in a game whose files are damaged
		StartUpOrSayWhyNot().BoundTo(*this);
}

// What a game that is half started has changed isn't saved.
engine::Task<> Launcher::StartUpOrSayWhyNot() {
	try {
		co_await StartUp();
	} catch (const std::exception &error) {
		engine::LogError("Start-up has failed: {}", error.what());
		if (auto *database = Game::Current().modules.Find<LocalDataManager>())
			database->Close();
		ShowLastNotice(LastFault::StartUp, error.what());
	}
}

// The whole way from the first frame to the first scene.
engine::Task<> Launcher::StartUp() {
	Game &game = Game::Current();
	const GameSettings &settings = VadoZavu::Settings();
	LoadingWinTool::Ins().SetProgress(ModulesReady);
	CreateModules(game);
	VadoZavu::EventMgr().AddListener(ExitAppRequest, *this, &Launcher::OnExitGame);
	if (settings.IsUseInitLanguage)
		game.config.InitLanguage = settings.Language;
	game.config.isGuide = settings.IsOpenGuide;
	game.config.GMOrderEnable = settings.IsOpenGM;
	CreateServices(VadoZavu::ServiceMgr());
	LoadingWinTool::Ins().ChangeView();
	game.engine.ui.GetLayouts().LoadPackage("Common");
	VadoZavu::DBMgr().SetEnabled(true);
	const bool isCurrent = co_await VersionManager::Ins().CheckVersion();
	if (!isCurrent)
		co_return SDKUtils::ShowUpdateDialog();
	_platform->InitJXSDK();
	co_await _loggedIn;
	VadoZavu::SetUID(_platform->UID());
	VadoZavu::ServerDBMgr().SetServerUrl(ServiceConstant::Host()); // chooses the key of the saves
	co_await OpenSaves(_platform->IsNewAccount());
	WatchSaves(*this);
	co_await AskAboutStrangeSaves();
	const std::string deviceId = co_await SDKUtils::GetDeviceId();
	VadoZavu::SetDevID(deviceId);
	LogRoutine("------------Finished GetDeviceID UID:", Veiled(VadoZavu::UID()), "DevID:", Veiled(deviceId));
	VadoZavu::SetDataVer(settings.DataVer);
	co_await HotFixManager::Ins().UpdateSysInitConfigAndHotFix();
	TakeTestIds(game.engine.preferences);
	VadoZavu::DBMgr().SetAppVer(settings.AppVer);
	const int64_t serverTime = co_await VadoZavu::ServerTimeAsync();
	TimeManager::SetSeconds(serverTime);
	GetNode().Add<GameModuleManager>().StartGame();
	co_await LoadFirstScene();
	VadoZavu::SceneMgr().onFailed = [](const std::string &why) { ShowLastNotice(LastFault::Scene, why); };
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
	const ConfirmQuestion notice{.title = PreloadLanguageTool::GetString("Notice_tips"),
								 .text = PreloadLanguageTool::GetString("GAME_RELOGIN_EXIT"),
								 .onlyConfirm = true};
	co_await ShowConfirmDialog(notice);
	GetEngine().Quit();
}

void Launcher::OnFrame() {
	Game::Current().modules.Update();
}

void Launcher::OnLateFrame() {
	Game::Current().modules.LateUpdate();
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
