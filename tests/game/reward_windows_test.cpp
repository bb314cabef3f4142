#include "data/event_ids.h"
#include "data/tables/shop_rows.h"
#include "engine/ui/list.h"
#include "framework/scene/scene_manager.h"
#include "hub/main_scene.h"
#include "player/equipment/equip_system_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/rewards/reward_offers.h"
#include "player/rewards/show_reward.h"
#include "tests/support/own_tables.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/rewards/prosperity_upgrade_window.h"
#include "ui/common/rewards/res_pop_window.h"
#include "ui/common/rewards/reward_anim_window.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;
using engine::ui::Component;
using GameConfig::Diamond;
using GameConfig::Gold;

namespace {

constexpr int Key = 100201, Loose = 100900, Coat = 21001, Vesper = 512001;
constexpr int CoatBox = 108901, KeyBox = 108902, LooseBox = 108903, EmptyBox = 108904;

using Counts = std::vector<std::pair<int, int>>;

Counts CountsOf(const std::vector<RewardShow> &shows) {
	Counts counts;
	for (const RewardShow &show : shows)
		counts.emplace_back(show.Id, show.Number);
	return counts;
}

class RewardWindowsTest : public OwnTablesTest {
protected:
	void SetUp() override {
		UseTable("Items", "ID^Icon^Type^TypePar^Quality^Overlay^Sort",
				 {"100001^icon-gold^1^^1^1^60", "100002^icon-diamond^1^^3^1^20", "100003^icon-ticket^1^^2^1^30",
				  "100004^icon-experience^1^^2^1^40", "100201^icon-key^6^^1^1^12", "100900^icon-key^0^^1^0^12",
				  "108901^icon-gift^100^1^1^1^1", "108902^icon-gift^100^2^1^1^1", "108903^icon-gift^100^3^1^1^1",
				  "108904^icon-gift^100^4^1^1^1"});
		UseTable("Drop", "ID^DropBagId^BagIndex^RandomType^ContentType^ContentId^ContentNum^ContentWeight^Rank",
				 {"1^1^1^0^1^21001^1^1^-1", "2^2^1^0^1^100201^3^1^-1", "3^3^1^0^1^100900^3^1^-1",
				  "4^4^1^1^1^100201^1^0^-1"});
		UseTable("PlayerExp", "ID^Exp^Reward", {"1^10^", "2^10^100201;2", "3^10^100201;30|100999;1"});
		UseTable("ActivityExchange", "Id^Activity^ExchangeItem^Reward^Type",
				 {"1^1^100900;5^2^1", "2^1^100900;6^2^1", "3^1^100900;1^2^2", "4^1^100900;1^4^1", "5^2^100900;1^2^1"});
		UseTable("MoneyTemplate", "ID^Price", {"7^4.99"});
		GameTest::SetUp();
		player.Wait(0.5);
		VadoZavu::UIMgr().CleanAll();
	}
	void TearDown() override { player.Stop(); }

	static int Held(int id) { return SimDataManager::Ins().GetResItemNum(id); }
	static size_t Pieces() { return EquipSystemManager::Ins().GetAllEquips().size(); }
	template <class T> static bool IsOpen() { return VadoZavu::UIMgr().GetWindow<T>() != nullptr; }
	static std::vector<RewardShow> Golds(size_t cells) { return {cells, RewardTools::GetRewardShowById(Gold, 1)}; }

	void Tap(engine::Vec2 point = {20, 20}) {
		player.Press(point);
		player.Release(point);
		player.Wait(0.05);
	}
	int CellsShown() { return static_cast<engine::ui::List &>(player.Find("RewardPopWin/list_reward1")).Count(); }
	std::vector<engine::ui::Element *> Flying() {
		std::vector<engine::ui::Element *> icons;
		for (const auto &icon : static_cast<Component &>(player.Find("RewardAnimWin/icons")).Children())
			if (icon->IsVisible())
				icons.push_back(icon.get());
		return icons;
	}
};

}

TEST_F(RewardWindowsTest, BoxesAreShownOpenedAndOnlyWhatStacksSharesACell) {
	const struct {
		RewardMap rewards;
		bool isMerge;
		Counts shown;
	} cases[] = {
		{{{CoatBox, 2}}, false, {{Coat, 1}, {Coat, 1}}},
		{{{CoatBox, 2}}, true, {{Coat, 2}}},
		{{{Key, 5}, {Gold, 1}, {KeyBox, 1}}, false, {{Key, 8}, {Gold, 1}}},
		{{{Loose, 5}, {Gold, 1}, {LooseBox, 1}}, false, {{Loose, 5}, {Loose, 3}, {Gold, 1}}},
		{{{KeyBox, 0}}, false, {}},
	};
	for (const auto &each : cases)
		EXPECT_EQ(CountsOf(SimTools::GetRandomizedReward(each.rewards, "", each.isMerge)), each.shown);
	EXPECT_EQ(Held(Key), 0);
}

TEST_F(RewardWindowsTest, WhatTheListShowsIsGrantedBeforeItCloses) {
	const size_t pieces = Pieces(), heroes = HeroSystemManager::Ins().GetAllUnlockedHeros().size();
	SimTools::ShowReward({.RewardDic = {{Key, 9}}}, "");
	const engine::Task<> flow =
		SimTools::ShowRewardAsync({.RewardDic = {{CoatBox, 2}, {Vesper, 1}, {Key, 4}}, .IsAddRwd = true}, "");
	EXPECT_EQ(Held(Key), 4);
	EXPECT_EQ(Pieces(), pieces + 2);
	EXPECT_EQ(HeroSystemManager::Ins().GetAllUnlockedHeros().size(), heroes + 1);

	for (int list = 0; list < 2; ++list) {
		player.Wait(1);
		EXPECT_FALSE(flow.IsDone());
		Tap();
	}
	EXPECT_TRUE(flow.IsDone());
	EXPECT_EQ(Held(Key), 4);
}

TEST_F(RewardWindowsTest, ABoxThatIsGainedBecomesItsContent) {
	const size_t pieces = Pieces();
	for (const int box : {KeyBox, CoatBox, EmptyBox}) {
		SimDataManager::Ins().ChangeResItemNum(box, 2, "");
		EXPECT_EQ(Held(box), 0);
	}
	EXPECT_EQ(Held(Key), 6);
	EXPECT_EQ(Pieces(), pieces + 2);
	EXPECT_EQ(ErrorsWith("DropId:108904"), 2);
}

TEST_F(RewardWindowsTest, TheFirstTapEndsThePopInAndListsComeInTurn) {
	std::string ran;
	RewardPopPresenter::Show(Golds(5), [&] {
		ran += IsOpen<RewardPopPresenter>() ? "a" : "too late";
		RewardPopPresenter::Show(Golds(31), [&] { ran += "c"; });
	});
	RewardPopPresenter::Show(Golds(6), [&] { ran += "b"; });
	player.Wait(0.1);
	for (const auto &[cells, height] : Counts{{5, 380}, {6, 560}, {31, 1280}}) {
		const std::string before = ran;
		Tap();
		EXPECT_EQ(ran, before);
		EXPECT_EQ(CellsShown(), cells);
		EXPECT_EQ(player.Find("RewardPopWin/n4").Height(), height);
		Tap();
	}
	EXPECT_EQ(ran, "abc");
	EXPECT_FALSE(IsOpen<RewardPopPresenter>());
}

TEST_F(RewardWindowsTest, ALongListScrollsFromBetweenItsCells) {
	RewardPopPresenter::Show(Golds(40));
	player.Wait(1);
	const engine::Vec2 gap = player.Find("RewardPopWin/list_reward1/22").ToRoot({80, -10});
	const engine::Vec2 above = gap - engine::Vec2(0, 300);
	player.Press(gap);
	player.Move((gap + above) / 2.0f);
	player.Move(above);
	player.Release(above);
	player.Wait(1);
	EXPECT_TRUE(IsOpen<RewardPopPresenter>());
	EXPECT_LT(player.Find("RewardPopWin/list_reward1/22").ToRoot({80, -10}).y, gap.y - 100);
}

TEST_F(RewardWindowsTest, AListThatIsTakenAwayReleasesWhoWaitsWithoutItsCallback) {
	bool hasRun = false;
	const auto first = RewardPopPresenter::Show(Golds(1), [&] { hasRun = true; });
	const auto second = RewardPopPresenter::Show(Golds(2), [&] { hasRun = true; });
	const auto third = RewardPopPresenter::Show(Golds(3), [&] { hasRun = true; });
	player.Wait(0.1);
	VadoZavu::UIMgr().GetWindow<RewardPopPresenter>()->Call("OnGuideClick");
	player.Wait(0.1);
	EXPECT_TRUE(first.IsDone());
	EXPECT_FALSE(second.IsDone());
	EXPECT_EQ(CellsShown(), 2);

	VadoZavu::UIMgr().CleanAll();
	player.Wait(0.1);
	EXPECT_TRUE(second.IsDone() && third.IsDone());
	EXPECT_FALSE(hasRun || IsOpen<RewardPopPresenter>());
}

TEST_F(RewardWindowsTest, AListAskedForRightAfterTheTutorialsTapIsTheOneShown) {
	const auto first = RewardPopPresenter::Show(Golds(1));
	player.Wait(1);
	VadoZavu::UIMgr().GetWindow<RewardPopPresenter>()->Call("OnGuideClick");
	RewardPopPresenter::Show(Golds(2));
	player.Wait(0.1);
	EXPECT_TRUE(first.IsDone());
	EXPECT_EQ(CellsShown(), 2);
}

TEST_F(RewardWindowsTest, ARefilledCellKeepsNothingOfItsLastReward) {
	engine::ui::Root &root = player.Engine().ui;
	const Pane cell = root.Top().Add(root.GetLayouts().Create("Common", "RewardCell"));
	RewardShow hero = RewardTools::GetRewardShowById(Vesper, 0);
	hero.QualityLv = 3;
	RewardTools::SetRewardLabel(cell, hero);
	EXPECT_EQ(cell.Child<engine::ui::Image>("item_icon").Url(), "ui://Common/hero-vesper");
	EXPECT_TRUE(cell.Child("ssr_border").IsVisible() && cell.Child("rarity").IsVisible());
	EXPECT_FALSE(cell.Child("number").IsVisible());

	RewardTools::SetRewardLabel(cell, RewardTools::GetRewardShowById(Gold, 12345));
	EXPECT_EQ(cell.Child("number").ShownText(), "x12.3K");
	EXPECT_FALSE(cell.Child("ssr_border").IsVisible() || cell.Child("rarity").IsVisible());
	EXPECT_EQ(cell.Controller("light").Page() + cell.Child<engine::ui::List>("list_star").Count(), 0);

	const size_t lines = player.Log().size();
	root.FireClick(cell.Content());
	player.Wait(0.1);
	EXPECT_EQ(player.Log().size(), lines); // nothing is asked about the hero any more
	EXPECT_EQ(static_cast<engine::ui::Image &>(player.Find("ResPopWin/reward/icon")).Url(), "ui://Common/icon-gold");
}

TEST_F(RewardWindowsTest, TheCountChangesAtOnceAndTheCounterWhenTheLastIconHasLanded) {
	engine::Living ear;
	int told = 0;
	VadoZavu::EventMgr().AddListener(EventConfig::OnDiamondChange, ear, [&] { ++told; });
	const int before = Held(Diamond);
	SimTools::ShowReward({.Type = SystemDefine::ShowRewardType::FlyAnim,
						  .RewardDic = {{Coat, 1}, {Diamond, 50}, {Key, 1}},
						  .PosList = {{100, 100}, {500, 1500}},
						  .IsFly = true,
						  .IsUpSpring = true,
						  .IsAddRwd = true},
						 "");
	EXPECT_EQ(Held(Diamond), before + 50);
	EXPECT_EQ(Held(Key), 1); // though it has no place to start from
	EXPECT_NEAR(Flying().at(0)->Y(), 1500, 40);
	player.Wait(0.5);
	EXPECT_EQ(Flying().size(), 10u);
	player.Wait(1.3);
	EXPECT_EQ(told, 0);
	player.Wait(0.2);
	EXPECT_EQ(told, 1);
	EXPECT_TRUE(Flying().empty());

	// There is no city, so they went into the bag, which then leaves.
	const engine::Rect bag = player.Find("RewardAnimWin/img_warehouse").RootArea();
	const Component &icons = static_cast<Component &>(player.Find("RewardAnimWin/icons"));
	EXPECT_TRUE(bag.Contains(icons.Children().front()->ToRoot({35, 35})));
	player.Wait(0.5);
	EXPECT_FALSE(player.Find("RewardAnimWin/img_warehouse").IsShown());

	UIRewardUtility::ResAnimNew({.Id = Gold, .Num = 3, .IsUpSpring = true, .callback = [&] { ++told; }});
	player.Wait(0.5);
	EXPECT_EQ(icons.Children().size(), 10u); // the same ones again
	VadoZavu::UIMgr().CleanAll();
	player.Wait(2);
	EXPECT_EQ(told, 1);
}

TEST_F(RewardWindowsTest, WhatABoxHeldIsListedWhileTheRestFlies) {
	SimTools::ShowReward({.Type = SystemDefine::ShowRewardType::FlyAnim,
						  .RewardDic = {{CoatBox, 1}, {Diamond, 50}},
						  .PosList = {{100, 100}, {100, 100}},
						  .IsFly = true,
						  .IsAddRwd = true},
						 "");
	player.Wait(0.5);
	EXPECT_EQ(CellsShown(), 1);
	EXPECT_EQ(Flying().size(), 1u);
	EXPECT_EQ(Pieces(), 1u);
}

TEST_F(RewardWindowsTest, EveryLevelIsPaidEvenIfItsTurnNeverComes) {
	for (const int level : {2, 3, 4}) // the third names an unknown item, the fourth has no row
		ProsperityUpgradePresenter::Show(level);
	player.Wait(1.2);
	Tap();
	EXPECT_EQ(player.Find("ProsperityUpgradeWin/text_level").ShownText(), "3");
	EXPECT_EQ(static_cast<engine::ui::List &>(player.Find("ProsperityUpgradeWin/list_reward")).Count(), 1);
	VadoZavu::UIMgr().CleanAll();
	EXPECT_EQ(Held(Key), 32);
}

TEST_F(RewardWindowsTest, WhoLeavesBeforeHisLevelIsCelebratedSeesThatOnceBack) {
	ProsperityUpgradePresenter::Show(2);
	VadoZavu::SceneMgr().LoadScene<MainScene>();
	player.Wait(4);
	EXPECT_EQ(player.Find("ProsperityUpgradeWin/text_level").ShownText(), "2");
}

TEST_F(RewardWindowsTest, CostsAndExchangesAreHeldAgainstWhatThePlayerHas) {
	SimDataManager::Ins().ChangeResItemNum(Loose, 5, "");
	const auto [covered, missing] = SimTools::SubResListCheck({{Loose, 12}, {Loose, 5}, {Key, 1}});
	EXPECT_EQ(covered, (std::vector<ItemsStruct>{{Loose, 5}, {Loose, 5}, {Key, 0}}));
	EXPECT_EQ(missing, (std::vector<ItemsStruct>{{Loose, 7}, {Key, 1}}));

	PlayerManager::Ins().UpdateExchangeTimes(3, 2);
	std::vector<EExchangeType> states;
	for (const ExchangeStruct &exchange : CommonTools::GetExchangeCfg(EExchangeActivity::Carnival))
		states.push_back(exchange.State);
	EXPECT_EQ(states, (std::vector{EExchangeType::Able, EExchangeType::Disable, EExchangeType::Empty}));
	EXPECT_EQ(ErrorsWith("兑换4的"), 1);
}

TEST_F(RewardWindowsTest, AGiftShowsItsPriceAndATapOnItsRewardDoesNotBuyIt) {
	ASSERT_TRUE(engine::WriteFileAtomically(folder.Path() / "ui/Gifts.ui", R"(
button Gift size=900,400
	controller state plain rich
	button reward0 at=0,0 size=100
	button reward1 at=100,0 size=100
	button reward2 at=200,0 size=100
	text text_num
	text text_tag
	button btn_buy at=600,0 size=200
		controller state free paid sold
		text text_num
		text text_free
		group ad
)"));
	engine::ui::Root &root = player.Engine().ui;
	engine::ui::Layouts layouts(root, folder.Path() / "ui");
	const Pane cell = root.Top().Add(layouts.Create("Gifts", "Gift"));
	const ShopGiftPackCfg paid{.Price = {1, 7}}, daily{.ID = 5, .Part = 2, .Stall = 1, .Price = {0}};
	std::vector<int> bought;
	const auto fill = [&](const GiftStruct &gift) {
		CommonTools::SetGift(cell, gift, 1, [&](const GiftStruct &tapped) { bought.push_back(tapped.Id); });
		return cell.Controller("btn_buy/state").PageName();
	};

	EXPECT_EQ(fill({1, &paid, 0, {{Gold, 1}, {Key, 1}, {Diamond, 1}, {Loose, 1}}}), "sold");
	EXPECT_EQ(fill({2, &paid, 2, {{Gold, 1}}}), "paid");
	EXPECT_EQ(cell.Child("btn_buy/text_num").ShownText(), "$4.99");
	EXPECT_FALSE(cell.Child("reward1").IsVisible());
	for (const int taken : {0, 99}) {
		PlayerManager::Ins().UpdateGiftTimes(daily.ID, taken);
		EXPECT_EQ(fill({3, &daily, 1, {{Gold, 1}}}), "free");
		EXPECT_EQ(cell.Child("ad").IsVisible(), taken > 0);
	}

	Tap({700, 100});
	Tap({50, 50});
	EXPECT_EQ(bought, std::vector{3});
	EXPECT_TRUE(IsOpen<ResPopPresenter>());
	cell.Content().Destroy();
}
