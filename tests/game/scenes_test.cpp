#include <future>

#include "engine/world/node.h"
#include "engine/world/world.h"
#include "framework/assets/sim_cache_manager.h"
#include "framework/scene/scene_manager.h"
#include "hub/main_game_manager.h"
#include "player/language/preload_language_tool.h"
#include "shell/game_module_manager.h"
#include "shell/modules.h"
#include "spare/log_client.h"
#include "tests/support/folders.h"
#include "tests/support/game_test.h"
#include "tests/support/http_server.h"
#include "tests/support/slow_disk.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace {

std::string seen;

void See(const std::string &what) {
	const BaseScene *current = VadoZavu::SceneMgr().CurScene();
	seen += what + (current ? "(in " + current->Name() + ") " : " ");
}

class TestScene : public BaseScene {
public:
	explicit TestScene(const char *name) {
		_name = name;
		_path = "Scenes/Main";
	}
	void ConfigScene() override {}
	engine::Task<> ShowTypeLoading(std::string previous) override {
		See("curtain after '" + previous + "'");
		return BaseScene::ShowTypeLoading(previous);
	}
	void OnEnter() override { See("enter"); }
	engine::Task<> OnLoading() override {
		See("load");
		return BaseScene::OnLoading();
	}
	void CloseTypeLoading() override { See("open"); }
	void OnLoadComplete() override { See("done"); }
	void OnExit() override { See("exit"); }
};

struct Hub : TestScene {
	Hub() : TestScene("Main") {}
};
struct Battle : TestScene {
	Battle() : TestScene("DOvid") {}
};
struct Ruin : TestScene {
	Ruin() : TestScene("Ruin") {}
	engine::Task<> OnLoading() override { throw std::runtime_error("the wall has fallen"); }
};

struct Mirage : TestScene {
	Mirage() : TestScene("Mirage") {}
	engine::Task<> OnLoading() override { throw engine::Cancelled(); }
};

struct Watchman : Main::IManager {
	void EnterScene(BaseScene *scene) override { See("hears of " + scene->Name()); }
	void ExitScene(BaseScene *scene) override { See("hears of the end of " + scene->Name()); }
	void OnDailyChange() override { See("a new day"); }
	void OnApplicationFocus(bool hasFocus) override { See(hasFocus ? "is back" : "is left"); }
};

struct Lodger : Singleton<Lodger>, Watchman {
	void OnDispose() override { See("moves out"); }
};

class ScenesTest : public GameTest {
protected:
	void SetUp() override {
		GameTest::SetUp();
		player.Engine().world.Root().GetBelow<Main::GameModuleManager>()->AddManager(watchman);
	}

	void TearDown() override { player.Stop(); } // the managers hear of it, this one too

	template <class Scene> std::string Visit() {
		seen.clear();
		VadoZavu::SceneMgr().LoadScene<Scene>();
		seen += "| ";
		player.Wait(0.3);
		return seen;
	}

	Watchman watchman;
};

}

TEST_F(ScenesTest, TheOldOneIsLeftAtOnceAndTheNewOneIsCurrentOnceItWasEntered) {
	EXPECT_EQ(Visit<Hub>(), "hears of the end of Main(in Main) curtain after 'Main' | enter hears of Main load(in "
							"Main) open(in Main) done(in Main) ");
	EXPECT_TRUE(VadoZavu::SceneMgr().HasEnteredSim());
	EXPECT_EQ(Visit<Battle>(), "exit(in Main) hears of the end of Main(in Main) curtain after 'Main' | "
							   "enter hears of DOvid load(in DOvid) open(in DOvid) done(in DOvid) ");
	EXPECT_EQ(VadoZavu::SceneMgr().GetCurScene<Hub>(), nullptr);
	EXPECT_EQ(player.Errors().size(), 1) << "whoever asked for the hub was wrong";
}

TEST_F(ScenesTest, OneThatFailsToLoadSaysSoAndDoesNotBarTheWay) {
	Visit<Ruin>();
	EXPECT_TRUE(player.TryFind("LastNotice")) << "the player stands before a shut gate";
	EXPECT_EQ(player.Errors().size(), 1);
	EXPECT_FALSE(VadoZavu::SceneMgr().IsSwitchScene());
	Visit<Mirage>();
	EXPECT_FALSE(VadoZavu::SceneMgr().IsSwitchScene()) << "nor one whose loading was called off";
	Visit<Hub>();
	EXPECT_EQ(VadoZavu::SceneMgr().CurScene()->Name(), "Main");
}

TEST_F(ScenesTest, ManagersHearOfANewDay) {
	seen.clear();
	VadoZavu::StrEventMgr().Notify("MainEvent_Time_DailyChange");
	EXPECT_EQ(seen, "a new day(in Main) ");
}

TEST_F(ScenesTest, TheHubsOwnManagersLiveAsLongAsAVisit) {
	auto *host = player.Engine().world.Root().GetBelow<Main::MainGameManager>();
	ASSERT_TRUE(host);
	host->AddManager(Lodger::Ins());
	seen.clear();
	player.Engine().onAway.Send(true);
	EXPECT_EQ(seen, "is left(in Main) is left(in Main) ");
	EXPECT_EQ(Visit<Battle>(),
			  "hears of the end of Main(in Main) hears of the end of Main(in Main) curtain after 'Main' | moves out "
			  "enter hears of DOvid load(in DOvid) open(in DOvid) done(in DOvid) ");
}

TEST_F(ScenesTest, WhoeverLeavesForAnotherAccountGetsItsSavesAtTheNextStart) {
	const engine::Preferences &preferences = player.Engine().preferences;
	VadoZavu::ExitApp(5);
	EXPECT_FALSE(preferences.Has("GAME_SETTING_LOAD_SERVER"));
	VadoZavu::ExitApp(1002);
	EXPECT_EQ(preferences.GetText("GAME_SETTING_LOAD_SERVER"), "true");
}

TEST_F(ScenesTest, TheGameEndsAfterItsNoticeIsReadOrAtOnce) {
	Visit<Battle>();
	VadoZavu::ExitApp(1002);
	player.Wait(1);
	player.Find("ConfirmDialogWin/btn_confirm").onClick.Send();
	player.Wait(0.1);
	EXPECT_FALSE(player.IsRunning());
	player.Start({});
	VadoZavu::ExitApp(1003);
	player.Frame();
	EXPECT_FALSE(player.IsRunning());
}

TEST_F(ScenesTest, WhatEndsWithTheGameStillFindsItsModules) {
	struct Keeper : engine::Component {
		void OnDestroyed() override { seen += Game::Current().modules.Find<UIManager>() ? "node " : "orphan "; }
	};
	struct Hermit : Singleton<Hermit> {
		void OnDispose() override { seen += Game::Current().modules.Find<UIManager>() ? "singleton " : "orphan "; }
	};
	engine::Node &node = player.Engine().world.Add("Keeper");
	node.KeepAcrossScenes();
	node.Add<Keeper>();
	Hermit::Ins();
	seen.clear();
	player.Stop();
	EXPECT_EQ(seen, "node singleton ");
}

TEST_F(ScenesTest, TheHubLoadsATemplateOnceAVisitAndMissesOneOnce) {
	Main::SimCacheManager &cache = Main::SimCacheManager::Ins();
	ResourceManager &resources = VadoZavu::ResMgr();
	ASSERT_TRUE(resources.LoadAssetSync("Scenes/Main"));
	for (int i = 0; i < 3; ++i) {
		EXPECT_TRUE(cache.GetAssets("Scenes/Main"));
		EXPECT_FALSE(cache.GetAssets("Scenes/Nowhere"));
	}
	EXPECT_EQ(player.Errors().size(), 1);
	EXPECT_EQ(resources.UseCount("Scenes/Main"), 2);
	const std::optional<NodeTemplate> kept = cache.GetAssets("Scenes/Main");
	cache.ClearAssetCache();
	EXPECT_EQ(resources.UseCount("Scenes/Main"), 1);
	resources.ReleasePreSceneRes();
	kept->Instantiate();
	EXPECT_EQ(player.Errors().size(), 1) << "what somebody has kept stays good";
}

TEST_F(ScenesTest, EveryTemplateCanBeMade) {
	engine::Templates &templates = Game::Current().engine.templates;
	const std::filesystem::path top = folders::Assets() / "templates";
	for (const auto &file : std::filesystem::recursive_directory_iterator(top)) {
		if (file.path().extension() != ".txt")
			continue;
		const std::string location = file.path().lexically_relative(top).replace_extension();
		if (location.starts_with("Scenes/"))
			templates.LoadScene(location);
		else
			templates.Instantiate(location);
		ASSERT_TRUE(player.Errors().empty()) << location << ": " << player.Errors().front();
	}
}

TEST(EarlyTexts, FollowTheBootLanguage) {
	const TemporaryFolder folder;
	engine::Engine engine(
		{.assets = folders::Assets(), .data = folder.Path(), .screen = {.isVisible = false}, .hasSound = false});
	Game game(engine); // no frame has passed: there are no managers
	Main::CreateModules(game);
	game.config.InitLanguage = 1;
	EXPECT_EQ(Main::PreloadLanguageTool::GetString("Common_Confirm"), "确定");
	EXPECT_EQ(Main::PreloadLanguageTool::GetString("Nothing"), "Nothing多语言Error");
}

TEST(TheGamesEnd, SavesPreferencesOnASlowDiskToo) {
	const TemporaryFolder folder;
	engine::Engine engine(
		{.assets = folders::Assets(), .data = folder.Path(), .screen = {.isVisible = false}, .hasSound = false});
	auto game = std::make_unique<Game>(engine);
	const SlowDisk slowDisk;
	for (int lamps = 1; lamps <= 2; ++lamps) { // the second while the first is being written
		engine.preferences.SetInt("lamps", lamps);
		engine.Step(0.02);
	}
	game.reset(); // the process ends here, without the engine's end
	EXPECT_EQ(engine::Preferences(folder.Path()).GetInt("lamps"), 2);
}

TEST_F(ScenesTest, TheLogCanGoToAServer) {
	std::promise<std::string> posted;
	HttpServer server;
	server.Routes().Post("/log",
						 [&](const httplib::Request &request, httplib::Response &) { posted.set_value(request.body); });
	server.Start();
	engine::Node &node = player.Engine().world.Add("Log");
	node.Add<LogClient>(server.Url("/log"));
	engine::LogWarning("a \"lamp\" is out");
	node.Get<LogClient>()->OnLateFrame();
	std::future<std::string> body = posted.get_future();
	ASSERT_EQ(body.wait_for(std::chrono::seconds(5)), std::future_status::ready);
	const auto content = nlohmann::json::parse(body.get());
	EXPECT_EQ(content["LogInfo"], "a \"lamp\" is out");
	EXPECT_EQ(content["LogType"], "Warning");
}
