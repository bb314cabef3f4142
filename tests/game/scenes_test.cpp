#include "engine/world/node.h"
#include "engine/world/world.h"
#include "framework/game_module_manager.h"
#include "framework/scene/scene_manager.h"
#include "tests/support/game_test.h"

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

struct Watchman : Main::IManager {
	void EnterScene(BaseScene *scene) override { See("hears of " + scene->Name()); }
	void ExitScene(BaseScene *scene) override { See("hears of the end of " + scene->Name()); }
	void OnDailyChange() override { See("a new day"); }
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
	EXPECT_EQ(Visit<Hub>(), "curtain after '' | enter hears of Main load(in Main) open(in Main) done(in Main) ");
	EXPECT_TRUE(VadoZavu::SceneMgr().HasEnteredSim());
	EXPECT_EQ(Visit<Battle>(), "exit(in Main) hears of the end of Main(in Main) curtain after 'Main' | "
							   "enter hears of DOvid load(in DOvid) open(in DOvid) done(in DOvid) ");
	EXPECT_EQ(VadoZavu::SceneMgr().GetCurScene<Hub>(), nullptr);
	EXPECT_EQ(player.Errors().size(), 1) << "whoever asked for the hub was wrong";
}

TEST_F(ScenesTest, OneThatFailsToLoadDoesNotBarTheWay) {
	Visit<Ruin>();
	EXPECT_EQ(player.Errors().size(), 1);
	EXPECT_FALSE(VadoZavu::SceneMgr().IsSwitchScene());
	Visit<Hub>();
	EXPECT_EQ(VadoZavu::SceneMgr().CurScene()->Name(), "Main");
}

TEST_F(ScenesTest, ManagersHearOfANewDay) {
	seen.clear();
	VadoZavu::StrEventMgr().Notify("MainEvent_Time_DailyChange");
	EXPECT_EQ(seen, "a new day ");
}

TEST_F(ScenesTest, WhoeverLeavesForAnotherAccountGetsItsSavesAtTheNextStart) {
	const engine::Preferences &preferences = player.Engine().preferences;
	VadoZavu::ExitApp(5);
	EXPECT_FALSE(preferences.Has("GAME_SETTING_LOAD_SERVER"));
	VadoZavu::ExitApp(1002);
	EXPECT_EQ(preferences.GetText("GAME_SETTING_LOAD_SERVER"), "true");
}
