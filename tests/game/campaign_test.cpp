#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "framework/scene/scene_manager.h"
#include "hub/campaign/campaign_battle.h"
#include "hub/campaign/main_level_tool.h"
#include "hub/campaign/main_level_window.h"
#include "hub/tabs/main_tag_window.h"
#include "player/heroes/hero_role_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "tests/support/game_test.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;
using SystemDefine::EMainBtnTag;

namespace {

class CampaignTest : public GameTest {
protected:
	void SetUp() override {
		GameTest::SetUp();
		player.Wait(2);
		ASSERT_TRUE(Windows().GetWindow<MainLevelPresenter>());
	}

	static UIManager &Windows() { return VadoZavu::UIMgr(); }
	static LevelData &Campaign() { return VadoZavu::DBMgr().Load<LevelData>(); }
	static SimDataManager &Items() { return SimDataManager::Ins(); }
	static MainTagPresenter &Tabs() { return *Windows().GetWindow<MainTagPresenter>(); }

	bool IsLogged(std::string_view words) const {
		return std::ranges::any_of(player.Log(),
								   [&](const std::string &line) { return line.find(words) != line.npos; });
	}
};

}

TEST_F(CampaignTest, BoxesOpenWithTheProgress) {
	const int second = MainLevelTool::GetCanGetBoxIndex().boxes.at(4).Progress; // of level 2
	const struct {
		int level, held;
		std::vector<int> claimed;
		int available, deficiency;
	} cases[] = {{1, 0, {}, -1, 0},
				 {2, 0, {}, 0, 3},
				 {2, 0, {0, 2}, 1, 3},
				 {2, second - 1, {0, 1, 2, 3}, -1, 4},
				 {2, second, {0, 1, 2, 3}, 4, 5},
				 {2, 100, {0, 1, 2, 3, 4, 5}, -1, 6}};
	for (const auto &[level, held, claimed, available, deficiency] : cases) {
		SCOPED_TRACE(fmt::format("level {} at {} with {} claimed", level, held, claimed.size()));
		Campaign().CurrentLevel = level;
		Campaign().MaxLayer = held;
		Campaign().LevelBox = claimed;
		const MainLevelTool::CampaignBoxes all = MainLevelTool::GetCanGetBoxIndex();
		EXPECT_EQ(all.firstAvailable, available);
		EXPECT_EQ(all.firstDeficiency, deficiency);
		EXPECT_EQ(MainLevelTool::IsCanGetBoxReward(), available >= 0);
	}
}

TEST_F(CampaignTest, ABattleIsPaidOnceAndNeverOnCredit) {
	int heard = 0;
	engine::Living listener;
	VadoZavu::EventMgr().AddListener(EventConfig::OnConsumeTicket, listener,
									 [&](const Struct::OnConsumeTicket *message) { heard += message->TicketNum; });
	Items().TicketChanged(5 - Items().GetResItemNum(GameConfig::Ticket), "Test");
	EXPECT_TRUE(CampaignBattle::Pay(1));
	EXPECT_FALSE(CampaignBattle::Pay(1));
	EXPECT_EQ(Items().GetResItemNum(GameConfig::Ticket), 0);
	EXPECT_EQ(heard, 5);
	EXPECT_EQ(*Campaign().MainChallengeCount, 1);
	EXPECT_EQ(*PlayerManager::Ins().PlayerData.ChallengeTimes, 1);
	EXPECT_EQ(std::ranges::count(player.Events(), "start_challenge_chapter"), 1);
}

TEST_F(CampaignTest, NoBattleBeginsOnALockedLevelOrWithoutAHero) {
	MainLevelPresenter &window = *Windows().GetWindow<MainLevelPresenter>();
	window.SetChapter(2);
	window.Call("OnGuideChallengeBtnClick");
	EXPECT_FALSE(VadoZavu::SceneMgr().IsSwitchScene());
	window.SetChapter(1);
	window.Call("OnGuideChallengeBtnClick");
	EXPECT_TRUE(VadoZavu::SceneMgr().IsSwitchScene());

	for (const auto &[location, uid] : HeroRoleManager::Ins().GetAllHeroUidWithLocation())
		HeroSystemManager::Ins().RemoveHero(uid);
	EXPECT_FALSE(CampaignBattle::CheckCanStart(1));
}

TEST_F(CampaignTest, ABoxTipStaysUntilTheNextPressAndPatrolsBelongToTheLatestChapter) {
	MainLevelPresenter &window = *Windows().GetWindow<MainLevelPresenter>();
	window.ShowBoxReward(2, {RewardTools::GetRewardShowById(GameConfig::Gold, 5)}, EBoxState::Opened);
	player.Wait(0.5);
	EXPECT_TRUE(player.Find("MainLevelWin/list_box_reward/0").IsShown());
	player.Press({540, 700});
	player.Frame();
	player.Release({540, 700});
	EXPECT_FALSE(window.Child("comp_box_reward").IsShown());

	for (const auto &[chapter, page] : {std::pair(1, "patrol"), {2, "open"}}) {
		window.SetChapter(chapter);
		window.RefreshPatrolBtn(SystemDefine::BtnState::HideRedPoint);
		EXPECT_EQ(window.Controller("state").PageName(), page);
	}
}

TEST_F(CampaignTest, TheWindowAndItsTabFollowEachOther) {
	const auto leave = [this] {
		Tabs().BottomTagChange(EMainBtnTag::Equip, false);
		player.Wait(0.25);
		EXPECT_FALSE(Windows().IsOnScreen<MainLevelPresenter>());
		EXPECT_NEAR(Tabs().Child("img_highlight").X(), Tabs().Child("btn2").X(), 0.1);
	};
	Campaign().CurrentLevel = 20;

	leave();
	EXPECT_FALSE(player.TryFind("CityWin/Fund"));
	Windows().ShowWindow<MainLevelPresenter>(Args(1, 12, false)); // back from a battle of the second chapter
	player.Wait(0.1);
	EXPECT_TRUE(player.TryFind("CityWin/Fund")); // the city has caught up, too
	EXPECT_EQ(Tabs().Controller("btn3/style").PageName(), "selected");
	EXPECT_EQ(Items().CurSelectedLevelId, 9);

	Windows().GetWindow<MainLevelPresenter>()->SetChapter(3);
	leave();
	Tabs().BottomTagChange(EMainBtnTag::Combat, true); // too soon for a tap
	player.Wait(0.1);
	EXPECT_TRUE(player.Find("MainLevelWin").IsShown());
	EXPECT_EQ(Items().CurSelectedLevelId, 20);
	EXPECT_EQ(player.Errors(), std::vector<std::string>());
}
