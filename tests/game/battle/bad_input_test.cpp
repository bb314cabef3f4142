// Content that the checker would have refused, as a hot fix or a damaged installation may bring it.
#include "battle/game_manager.h"
#include "battle/systems/main_battle.h"
#include "tests/journeys/runner/auto_player.h"
#include "tests/support/battle_test.h"
#include "ui/common/switch_scene_window.h"

using namespace DOvid;
using JXLite::VadoZavu;

namespace {

struct Fault {
	const char *name;
	std::string file;  // below templates/DOvid; none: a table is at fault
	std::string line;  // that is struck from it; none: the whole file is gone
	std::string error; // a part of the one line that tells of it
};

void PrintTo(const Fault &fault, std::ostream *out) {
	*out << fault.name;
}

class BadInput : public BattleTest, public testing::WithParamInterface<Fault> {
protected:
	void SetUp() override {
		if (GetParam().file.empty())
			UseTable("XMonster", "ID^MonsterType", {"1^1"});
		else
			player.OwnCopyOf("templates");
	}

	// Start-up would notice a damaged file, so the damage comes later.
	void InTheHub() override {
		const Fault &fault = GetParam();
		const std::string asset = "templates/DOvid/" + fault.file + ".txt";
		if (fault.file.empty())
			return;
		player.Engine().templates.Forget();
		if (fault.line.empty()) {
			player.TakeAway(asset);
		} else {
			std::string text = engine::ReadFile(player.OwnCopyOf(asset)).value();
			text.erase(text.find(fault.line), fault.line.size());
			ASSERT_TRUE(engine::WriteFileAtomically(player.OwnCopyOf(asset), text));
		}
	}

	void ExpectOneErrorAndNoCurtain() {
		EXPECT_EQ(ErrorsWith(GetParam().error), 1) << fmt::format("{}", fmt::join(player.Errors(), "\n"));
		EXPECT_FALSE(VadoZavu::UIMgr().IsOnScreen<Main::SwitchScenePresenter>());
	}
};

using BattleGoesOn = BadInput;
using BattleIsGivenUp = BadInput;

TEST_P(BattleGoesOn, WithoutWhatIsMissing) {
	BeginWithFirstPick();
	journeys::AutoPlayer keeper({});
	player.afterFrame = [&] { keeper.Step(player); };
	player.Wait(20);
	player.afterFrame = nullptr;
	EXPECT_GE(Battle().GetCurrTurnNum(), 2);
	ExpectOneErrorAndNoCurtain();
}

INSTANTIATE_TEST_SUITE_P(, BattleGoesOn,
						 testing::Values(Fault{"MonsterRow", "", "", "XMonster has no row 2001"},
										 Fault{"Monster", "Prefabs/Monsters/monster-sootling", "", "monster-sootling"},
										 Fault{"Map", "Prefabs/MapBg/courtyard", "", "courtyard"},
										 Fault{"Trail", "Prefabs/Balls/trail-spark", "", "trail-spark"},
										 Fault{"AimLine", "Prefabs/Balls/RayLine", "", "RayLine"},
										 Fault{"Drop", "Prefabs/Others/DropItem", "", "DropItem"},
										 Fault{"Effect", "Effects/hit-spark", "", "未找到名为"}),
						 testing::PrintToStringParamName());

TEST_P(BattleIsGivenUp, AndTheHubTakesThePlayerBack) {
	player.Start({});
	journeys::AwaitHub(player);
	player.Wait(0.5);
	InTheHub();
	const Vec2 combat = player.Find("MainLevelWin/btn_challenge").RootArea().Center();
	player.Press(combat);
	player.Release(combat);
	for (int frame = 0; frame < 600 && ErrorsWith("loading the battle") == 0; ++frame)
		player.Frame();
	journeys::AwaitHub(player);
	player.Wait(2);
	EXPECT_EQ(GameManager::Ins(), nullptr);
	EXPECT_EQ(player.Engine().clock.timeScale, 1);
	EXPECT_EQ(ErrorsWith("loading the battle"), 1);
	ExpectOneErrorAndNoCurtain();
}

INSTANTIATE_TEST_SUITE_P(, BattleIsGivenUp,
						 testing::Values(Fault{"Bg", "../Scenes/DOvid", "\tnode Bg # the map is put beside it\n",
											   "no \"Bg\""},
										 Fault{"Launcher", "../Scenes/DOvid", "\tbattle-launcher\n", "no launcher"},
										 Fault{"Scene", "../Scenes/DOvid", "", "Scenes/DOvid"},
										 Fault{"Hero", "Prefabs/Heros/hero-wick", "", "hero-wick"}),
						 testing::PrintToStringParamName());

}
