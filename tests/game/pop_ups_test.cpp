/*
 * Taps through the pop-ups for missing resources, adverts and the chapter interlude in a running
 * hub, and checks which windows stay open and which callbacks run. The game advances in frames, so
 * the tests wait for a window before they look for or tap what is in it. Windows are compared by
 * name, and adverts by the rewards an Advertiser has counted.
 */
#include "data/game_config.h"
#include "hub/city/city_presenter.h"
#include "hub/tabs/main_tag_window.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "services/adverts/is_sdk.h"
#include "shop/month_card/month_card_tool.h"
#include "tests/support/own_tables.h"
#include "ui/common/advertisement_window.h"
#include "ui/common/change_name_window.h"
#include "ui/common/chapter_interlude_window.h"
#include "ui/common/pop_up_tools.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;
using GameConfig::Diamond;
using GameConfig::Gold;
using GameConfig::Ticket;

namespace {

class PopUpsTest : public OwnTablesTest {
protected:
	void SetUp() override {
		// Laid before the base SetUp starts the game, so the shop has no unlock condition when the
		// tables are read.
		UseTable("SystemUnlock", "ID^SystemUnlock^Type1^Type2", {"1^Shop^0^0"});
		GameTest::SetUp();
		player.Wait(2);
	}
	void TearDown() override { player.Stop(); }

	void Tap(const std::string &path) {
		const engine::Rect area = player.Find(path).RootArea();
		const engine::Vec2 middle(area.x + area.w / 2, area.y + area.h / 2);
		player.Press(middle);
		// A frame between press and release lets the game see them as two events.
		player.Frame();
		player.Release(middle);
		player.Frame();
	}
	static std::set<std::string> OpenWindows() {
		std::set<std::string> names;
		for (const BasePersenter *window : VadoZavu::UIMgr().OpenWindows())
			names.insert(window->Name());
		return names;
	}
};

struct Advertiser : engine::Living, IIsRewardedVideo {
	void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) override { ++rewards; }
	int rewards = 0;
};

}

TEST_F(PopUpsTest, OnlyWhatIsLackingAndCanBeHadOpensThePopUp) {
	SimDataManager &items = SimDataManager::Ins();
	// The return value serves as the new diamond balance, so asking for exactly that much is no
	// lack.
	const int gold = items.GetResItemNum(Gold), diamonds = items.ChangeResItemNum(Diamond, 60, "Test");
	EXPECT_FALSE(PopUpTools::CheckResLackPop(Diamond, diamonds));
	EXPECT_FALSE(PopUpTools::CheckResLackPop(Ticket, 1000));
	EXPECT_FALSE(PopUpTools::IsResPopOpen());

	// Tickets are lacking but cannot be had, so they are passed over. Gold comes next, and the
	// pop-up names its gap of 40 and not the missing diamond.
	EXPECT_TRUE(PopUpTools::CheckResLackPop({{Ticket, 1000}, {Gold, gold + 40}, {Diamond, diamonds + 1}}));
	player.Wait(0.1);
	EXPECT_EQ(player.Find("ResLackPopWin/title_content").ShownText(), "Gold: you need 40 more.");
}

TEST_F(PopUpsTest, AWayToTheShopLeavesOnlyTheHubAndTheShop) {
	std::set<std::string> hub = OpenWindows();
	ASSERT_TRUE(hub.contains("CityPresenter") && hub.contains("MainLevelPresenter"));
	VadoZavu::UIMgr().GetWindow<MainTagPresenter>()->BottomTagChange(SystemDefine::EMainBtnTag::Equip, false);
	VadoZavu::UIMgr().ShowWindow<ChangeNamePresenter>();
	PopUpTools::CheckResLackPop(Gold, 1'000'000);
	PopUpTools::OnSkipType(4);
	player.Wait(1);
	ASSERT_TRUE(PopUpTools::IsResPopOpen()) << "an unknown way leads nowhere";

	Tap("ResLackPopWin/list/0/btn_go");
	player.Wait(0.1);
	// The level tab gives way to the shop's two windows; the name window and the pop-up must be
	// gone as well.
	hub.erase("MainLevelPresenter");
	hub.insert({"ShopPresenter", "ShopPopPresenter"});
	EXPECT_EQ(OpenWindows(), hub);
}

TEST_F(PopUpsTest, AnAdvertQuestionAskedInAnAnswerIsItsOwn) {
	player.Answer("advert", "reward");
	Advertiser first, second;
	// The second question is asked from inside the first one's answer, so closing the first must
	// neither shut it nor reward the first advertiser.
	ADTool::CheckOrShowAdConfirmDialog("first", first,
									   [&](EAdConfirmType) { ADTool::CheckOrShowAdConfirmDialog("second", second); });
	player.Wait(0.6);
	Tap("ADWin/btn_close");
	player.Wait(0.6);
	EXPECT_EQ(player.Find("ADWin/ActMain/text_info").ShownText(), "second");
	Tap("ADWin/btn_submit");
	player.Wait(2);
	EXPECT_EQ(first.rewards, 0);
	EXPECT_EQ(second.rewards, 1);
}

TEST_F(PopUpsTest, ACardHoldsInItsLastSecondAndItsOwnerIsNotAsked) {
	auto &deadline = PlayerManager::Ins().PlayerData.AdMonthCardDeadline;
	Advertiser advertiser;
	// A deadline equal to the current second still counts, so the reward comes without a dialog;
	// one second earlier the card has run out.
	deadline = CommonTools::GetUtcTimeStamp();
	ADTool::CheckOrShowAdConfirmDialog("", advertiser, [](EAdConfirmType) { ADD_FAILURE() << "there was no choice"; });
	EXPECT_EQ(advertiser.rewards, 1);
	deadline -= 1;
	EXPECT_FALSE(MonthCardTool::IsMonthCardValid(SystemDefine::MonthCardType::AD));
}

TEST_F(PopUpsTest, TheInterludeCallsBackOnceHoweverOftenItIsTapped) {
	int calls = 0;
	VadoZavu::UIMgr().ShowWindow<ChapterInterludePresenter>(Args(std::function<void()>([&] {
		++calls;
		// The callback runs while the interlude is still open, and the window leaves the screen
		// afterwards.
		EXPECT_TRUE(OpenWindows().contains("ChapterInterludePresenter"));
	})));
	player.Wait(2.2);
	for (int tap = 0; tap < 2; ++tap) {
		Tap("ChapterInterludeWin/loader_mask");
		EXPECT_EQ(calls, 0) << "the card is still fading";
	}
	player.Wait(1);
	EXPECT_EQ(calls, 1);
	EXPECT_FALSE(VadoZavu::UIMgr().IsOnScreen<ChapterInterludePresenter>());
}
