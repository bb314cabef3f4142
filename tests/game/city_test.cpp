#include "hub/city/city_countdowns.h"
#include "hub/city/city_presenter.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "tests/support/own_tables.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;
using SystemDefine::BtnState;

namespace {

class CityTest : public OwnTablesTest {
protected:
	void SetUp() override {
		OwnTablesTest::SetUp();
		player.Wait(3);
		ASSERT_TRUE(VadoZavu::UIMgr().GetWindow<CityPresenter>());
	}

	static CityPresenter &City() { return *VadoZavu::UIMgr().GetWindow<CityPresenter>(); }
	static std::string Text(std::string_view path) { return City().Child(path).ShownText(); }
	static engine::Vec2 MiddleOf(std::string_view path) {
		const engine::ui::Element &element = City().Child(path);
		return element.ToRoot(element.Size() / 2.0f);
	}
};

}

TEST_F(CityTest, ThingsFlyToWhereAButtonIsOrWouldBe) {
	for (const char *drawn : {"Bag", "TaskDay", "FirstRecharge", "Mail", "Setting"})
		EXPECT_EQ(City().GetBtnFlyPos(drawn), MiddleOf(drawn)) << drawn;

	EXPECT_EQ(City().GetBtnByName("Task7Day"), nullptr);
	EXPECT_EQ(City().GetBtnFlyPos("Task7Day"), MiddleOf("FirstRecharge"));

	EXPECT_EQ(City().GetBtnFlyPos("Shop"), engine::Vec2(0, 0));
	EXPECT_EQ(ErrorsWith("Shop不是列表中按钮"), 1);
}

TEST_F(CityTest, AFeatureIsNotMistakenForAnActivityThatHasEnded) {
	City().RefreshActiveShowState("Bag");
	EXPECT_EQ(City().Controller("Bag/status").PageName(), "plain");
	EXPECT_EQ(ErrorsWith("Bag既不是功能解锁 也不是活动"), 1);
}

TEST_F(CityTest, TapsGoThroughBetweenAndBelowTheButtons) {
	const engine::Vec2 belowTheColumn = MiddleOf("FirstRecharge") + engine::Vec2(0, 600);
	for (const engine::Vec2 point : {engine::Vec2(540, 900), engine::Vec2(540, 260), belowTheColumn})
		EXPECT_EQ(City().Content().Hit(point), nullptr) << point.y;
	EXPECT_NE(City().Content().Hit(MiddleOf("FirstRecharge")), nullptr);
}

TEST_F(CityTest, ALevelWithoutItsRowIsLoggedAndTheCountsStillShow) {
	PlayerManager::Ins().PlayerData.Lv = 9999;
	SimDataManager::Ins().ChangeResItemNum(GameConfig::Gold, 1'500'000, "Test");
	EXPECT_EQ(Text("Btn_Coin"), "1.5M");
	EXPECT_GE(ErrorsWith("PlayerExp表9999条数据有误"), 1);
}

TEST_F(CityTest, TheLimitedGiftCountsFromItsFirstOfferUntilItIsBought) {
	UseTable("Global", "ID^Key^Num", {"1^PotatoGift^2"});
	player.Start({});
	PlayerDB &profile = PlayerManager::Ins().PlayerData;
	EXPECT_EQ(CityCountdowns::GetPotatoGiftRemainTime(), -1);
	profile.PotatoGiftPopTime = CommonTools::Date2TimeList(TimeManager::GetCurDateTime() - std::chrono::minutes(90));
	EXPECT_EQ(CityCountdowns::GetPotatoGiftRemainTime(), 30 * SecondsPerMinute);
	EXPECT_TRUE(PlayerManager::Ins().CheckPotatoGiftShow());
	profile.IsPotatoGiftBuy = 1;
	EXPECT_FALSE(PlayerManager::Ins().CheckPotatoGiftShow());
	EXPECT_EQ(CityCountdowns::GetPotatoGiftRemainTime(), -1);
}

TEST_F(CityTest, TheSignsOfSeasonAndActivitiesShowWhatTheyAreTold) {
	CityView &view = City().View();
	view.RefreshArenaSeasonPassState(BtnState::Lock, 0, 0, 1);
	EXPECT_FALSE(view.Child("Btn_ArenaSeasonPass").IsShown());
	view.RefreshArenaSeasonPassState(BtnState::ShowRedPonit, 200, 50, 7);
	EXPECT_TRUE(view.Child("Btn_ArenaSeasonPass/dot").IsShown());
	EXPECT_EQ(Text("text_value"), "50/200");

	view.SetCenterActionBtnTime("too early");
	const CityView::Activity fair{.titleKey = "SystemUnlock_ServerLaunchCarnival", .component = "ActivitySign"};
	view.SetActiveCenterBtnShow(fair);
	view.SetActiveCenterBtnShow(fair);
	EXPECT_EQ(view.Inside("Btn_Active_Center").Content().Children().size(), 1u);
	EXPECT_EQ(Text("Btn_Active_Center/text_name"), "City fair");
	EXPECT_FALSE(view.Child("Btn_Active_Center/timer").IsShown());
	view.SetCenterActionBtnTime("2d 3h");
	EXPECT_TRUE(view.Child("Btn_Active_Center/text_time").IsShown());

	view.EffectFlyToBtn({540, 900}, {100, 400}).BoundTo(view);
	EXPECT_TRUE(view.Child("mask").IsShown());
	player.Wait(1.1);
	EXPECT_FALSE(view.Child("mask").IsShown());
	EXPECT_EQ(player.Errors(), std::vector<std::string>());
}
