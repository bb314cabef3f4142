// The rules behind the shop's windows: orders, the ledger, the boxes' sure rewards, month cards, gift packs.
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/shop_rows.h"
#include "framework/events/event_manager.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_manager.h"
#include "shop/gift_packs/gift_pack_tool.h"
#include "shop/month_card/month_card_tool.h"
#include "shop/purchases/order_manager.h"
#include "shop/purchases/replenishment_handler.h"
#include "shop/store/shop_manager.h"
#include "shop/store/shop_window.h"
#include "tests/support/own_tables.h"

using namespace JXLite;
using namespace Main;
using SystemDefine::MonthCardDurationType;
using SystemDefine::MonthCardType;

namespace {

constexpr int SmallDiamondPack = 51, WeekCard = 2, SmallDailyGift = 68; // money templates

// Gives the cases short ways to build a paid order, set the clock and start the game again.
// Managers are singletons, so a case that needs a clean start or new table rows has to ask for it.
class ShopTest : public OwnTablesTest {
protected:
	static int Diamonds() { return SimDataManager::Ins().GetResItemNum(GameConfig::Diamond); }
	// Packs the template number and the item text into ExtData, the form in which
	// ReplenishmentHandler gets them, so a case spells out only what sets its order apart.
	static PaidOrder Paid(std::string id, int goods, std::string ext) {
		return {.CPOrderId = std::move(id), .ExtData = OrderExtData{goods, std::move(ext)}.ToText()};
	}
	// Days count from day 30000 of the clock, which leaves room for day -1. Hours and seconds are
	// plainly added, so SetTime(3, 16, -1) is 15:59:59 on day 3.
	static void SetTime(int day, int hour, int second = 0) {
		TimeManager::SetSeconds((int64_t{30000} + day) * SecondsPerDay + hour * SecondsPerHour + second);
	}
	// Called after UseTable and AddRows, so that the game starts on the rows just written. What
	// the player had saved is read back, as the box counters below show.
	void Restart() {
		player.Stop();
		player.Start({});
	}
};

}

TEST_F(ShopTest, AnOrderThatCantBeReadChangesNothing) {
	const std::string id = "elsewhere";
	// All the orders share one id, so a single look at the ledger after the loop covers them all.
	// These three fail on broken text, an unknown template and an item text that doesn't suit the
	// card.
	std::vector<PaidOrder> orders{
		{.CPOrderId = id, .ExtData = "{"}, Paid(id, 999999, "Diamond;101"), Paid(id, WeekCard, "104")};
	// Each text breaks in one place: nothing at all, a missing or empty id, letters after the
	// number, an unknown id or kind, a missing or negative count.
	for (const char *ext : {"", "Diamond", "Diamond;", "Diamond;101x", "Diamond;7", "Rubies;101", "ChapterGift;1",
							"DailyGift;0;100002", "DailyGift;0;100002;-5", "DailyGift;0;199999;1"})
		orders.push_back(Paid(id, SmallDiamondPack, ext));
	for (const PaidOrder &order : orders)
		EXPECT_FALSE(ReplenishmentHandler::Invoke(order)) << order.ExtData;
	EXPECT_EQ(Diamonds(), 0);
	EXPECT_FALSE(OrderManager::Ins().IsDelivered(id));
	EXPECT_EQ(std::ranges::count(player.Events(), "recharge_order_shipped"), 0);
}

TEST_F(ShopTest, AnOrderIsPaidOutAndAnnouncedOnceEvenIfTheLedgerNeverKnewIt) {
	engine::Living listener;
	std::vector<int> amounts;
	VadoZavu::EventMgr().AddListener(EventConfig::OnRecharge, listener,
									 [&](const Struct::OnRecharge *message) { amounts.push_back(message->Amount); });
	const PaidOrder order = Paid("elsewhere", SmallDailyGift, "DailyGift;7;100002;120"); // no such slot today
	EXPECT_TRUE(ReplenishmentHandler::Invoke(order));
	// A failure reported after the payout must not reopen the order. The second Invoke still
	// answers true, so the caller sees it as settled, but the diamonds stay at 120 and no second
	// message goes out.
	OrderManager::Ins().OnOrderFailure("elsewhere");
	EXPECT_TRUE(ReplenishmentHandler::Invoke(order));
	EXPECT_EQ(Diamonds(), 120);
	// The amount announced is 99 and not the 120 diamonds handed over; one entry means one message
	// for two calls.
	EXPECT_EQ(amounts, std::vector{99});
}

TEST_F(ShopTest, ADearPurchaseLiftsThePayLevelWhichFallsAStepOnceItsDaysHavePassed) {
	const BillData &bill = VadoZavu::DBMgr().Load<BillData>();
	SetTime(0, 0);
	// A smaller LevelId is the higher level: the purchases climb from 3 to 1. The first tuple
	// fixes the element type, so the others can be bare braces.
	for (const auto &[goods, ext, level] : {std::tuple{51, "Diamond;101", 3}, {62, "Key;302", 2}, {63, "Key;303", 1}}) {
		// The item text doubles as the order id. The ids must differ, because the ledger pays out
		// each id once.
		EXPECT_TRUE(ReplenishmentHandler::Invoke(Paid(ext, goods, ext)));
		EXPECT_EQ(bill.LevelId, level) << ext;
	}
	const int days = OrderManager::Ins().GetCurrentPayLevelCfg()->LimitTime;
	// The limit has to be passed, not just reached: exactly LimitTime days after the purchases
	// level 1 still holds, and a second later it is 2. Another second on it stays 2, so one lapse
	// costs a single step. EnterScene makes the check.
	for (const auto &[second, level] : {std::pair{0, 1}, {1, 2}, {2, 2}}) {
		SetTime(days, 0, second);
		OrderManager::Ins().EnterScene(nullptr);
		EXPECT_EQ(bill.LevelId, level);
	}
}

TEST_F(ShopTest, SureRewardsResetTheirTierAndThoseBelow) {
	UseTable("ShopBox", "ID^BoxType^BoxReward^BoxRewardLast", {"1^107^10211^10;10213|50;10214", "2^109^1^"});
	Restart();
	constexpr auto box = ShopManager::BoxType::Merge_S;
	ShopManager &shop = ShopManager::Ins();
	const auto set = [&](std::vector<int> counts) {
		shop.ShopData.BoxMultiLeast.Edit([&](auto &all) { all[107] = counts; });
	};
	// Counters hold the openings since each tier last paid, and the next opening is the one that
	// counts. With 8 and 48 it would be the 9th and 49th, short of 10 and 50, so the plain bag is
	// used. With 9 the first tier is due, and with 9 and 49 both are and the higher one wins.
	for (const auto &[counts, bag] : {std::pair{std::vector{8, 48}, 10211}, {{9, 20}, 10213}, {{9, 49}, 10214}}) {
		set(counts);
		EXPECT_EQ(shop.GetPool(box, false), bag);
	}
	// From 9 and 20, a hero of the first tier clears that counter while the other goes on to 21. A
	// hero of the top tier clears both, and one of neither tier raises both.
	for (const auto &[hero, after] : {std::pair{508001, std::vector{0, 21}}, {511001, {0, 0}}, {501001, {10, 21}}}) {
		set({9, 20});
		shop.UpdateLeast(box, hero);
		EXPECT_EQ(shop.ShopData.BoxMultiLeast->at(107), after);
	}
	EXPECT_FALSE(shop.OpenTreasureBox(ShopManager::BoxType::Merge_Normal)) << "its bag is empty";

	set({7});
	shop.ShopData.AdBoxTiming.Edit([](auto &times) { times[109] = "31/12/2024 10:00:00"; });
	Restart();
	// The save held one counter for a box with two tiers. Loading keeps the 7 and fills up with 0,
	// so that both tiers have a counter.
	EXPECT_EQ(ShopManager::Ins().ShopData.BoxMultiLeast->at(107), (std::vector{7, 0}));
	EXPECT_LE(ShopManager::Ins().GetSecondsToAdvert(ShopManager::BoxType::Merge_Normal), 0);
}

TEST_F(ShopTest, AnOpeningThatOnlyShowsGrantsJustTheFixedRewards) {
	UseTable("DivineTreeFruit", "ID^FruitName^FruitIcon^Quality", {"100002^SHOP_BOX^icon-gift^2"});
	AddRows("ShopBox", {"ID=9 BoxType=102 NormalReward=100002;1 BoxReward=7 OpenProp=100201 BuyTimes=20"});
	// The bag drops 500 at a time, so a single drop granted by mistake would stand out in the
	// diamond count.
	AddRows("Drop", {"ID=99999 DropBagId=7 BagIndex=1 RandomType=1 ContentType=1 ContentId=100002 ContentNum=500 "
					 "ContentWeight=10000 Rank=-1"});
	Restart();
	player.Wait(3);
	ShopPresenter::OpenAt(ShopPresenter::Section::Box);
	player.Wait(1);
	constexpr auto box = ShopManager::BoxType::ATK;
	ShopManager::Ins().OpenTreasureBoxTenth(box, BoxPayment::Key);
	ShopManager::Ins().OpenTreasureBoxOnce(box, BoxPayment::Key);
	player.Wait(4);
	// Ten openings and one more give the fixed reward of 1 each, hence 11. The same eleven leave 9
	// of the row's 20 BuyTimes.
	EXPECT_EQ(Diamonds(), 11);
	EXPECT_EQ(ShopManager::Ins().GetBoxTimes(box), 9);
	for (const char *panel : {"ShopPopWin/com_OpenOnce", "ShopPopWin/com_OpenTenth"})
		EXPECT_TRUE(player.Find(panel).IsVisible()) << panel;
	EXPECT_EQ(player.Errors(), std::vector<std::string>());
}

TEST_F(ShopTest, ADayWithoutGiftsIsRolledOnceFromTheBestRowsOfTheRank) {
	// Row 1 loses to the higher ShopLv of rows 2 and 3 in spite of its weight of 9, and row 2
	// can't be drawn with a weight of 0. Row 3 is left as the only outcome, which makes the roll
	// predictable.
	UseTable("ShopDay", "ID^ShopCategory^ShopID^ShopGoods^ShopType^ShopLv^Probability^Discount",
			 {"1^1^1^10501^0^1^9^10", "2^1^1^10501^0^2^0^10", "3^1^1^10501^0^2^1^10", "4^1^2^10501^5^1^1^10"});
	Restart();
	ShopManager &shop = ShopManager::Ins();
	shop.OnDailyChange();
	shop.BuyGoods(0, EDailyShopType::DailyShop);
	// Entering a scene must not roll the day again. A fresh roll would lose the purchase, and
	// Purchased would be back at 0.
	shop.EnterScene(nullptr);
	const std::vector<DailyShopItem> &goods = shop.GetDailyShopGoods(EDailyShopType::DailyShop);
	ASSERT_EQ(goods.size(), 1u);
	EXPECT_EQ(goods[0].ShopDayId, 3);
	EXPECT_EQ(goods[0].Purchased, 1);
}

TEST_F(ShopTest, TheDiamondCardOwesDaysThatChangeAtFour) {
	SetTime(3, 12);
	MonthCardTool::AddMonthCard(MonthCardType::Diamond, MonthCardDurationType::Week);
	const auto owedAt = [](int day, int hour, int second) {
		SetTime(day, hour, second);
		return MonthCardTool::CheckMonthCardCanReceive();
	};
	EXPECT_EQ(owedAt(3, 16, -1), 0);
	EXPECT_EQ(owedAt(3, 16, 0), 1);
	// Day 20 is long past the week, yet the debt stops at 6: the seven days of the card without
	// the one it was bought on.
	EXPECT_EQ(owedAt(20, 0, 0), 6);

	const int aDay = MonthCardTool::GetDayRewards(1).front().Number, before = Diamonds();
	// Gaining the item settles the debt by itself. Diamonds rise by seven days' worth, one more
	// than the 6 owed just before.
	SimDataManager::Ins().ChangeResItemNum(GameConfig::VipForeverCard, 1, "Test");
	EXPECT_EQ(Diamonds() - before, 7 * aDay);
	// A month bought on top of the endless card must not give it an end.
	MonthCardTool::AddMonthCard(MonthCardType::AD, MonthCardDurationType::Month);
	EXPECT_EQ(MonthCardTool::GetDeadline(MonthCardType::AD), MonthCardTool::WithoutEnd);
}

TEST_F(ShopTest, ACardsPerkLastsFiveTimesADay) {
	SetTime(0, 12);
	EXPECT_FALSE(MonthCardTool::CheckExtraCupCanReceive());
	MonthCardTool::AddMonthCard(MonthCardType::Diamond, MonthCardDurationType::Week);
	int uses = 0;
	// The bound of 9 lies above the expected 5, so a limit that fails shows up as a wrong count
	// and not as an endless loop.
	for (; uses < 9 && MonthCardTool::CheckExtraCupCanReceive(); ++uses)
		MonthCardTool::UpdateExtraCupReceiveTime();
	EXPECT_EQ(uses, 5);
	EXPECT_TRUE(MonthCardTool::CheckFailedCupProtect());
	SetTime(0, 16);
	EXPECT_TRUE(MonthCardTool::CheckExtraCupCanReceive());
	// This is a day before the card was bought.
	SetTime(-1, 12);
	EXPECT_FALSE(MonthCardTool::CheckExtraCupCanReceive()) << "the clock went back";
}

TEST_F(ShopTest, GiftPacksStandByPlaceAndOpenByProgress) {
	UseTable("ShopGiftPack", "ID^Part^Loop^LoopUp^Stall^LimitNum^UnlockConditonType^ConditonPara^Reward",
			 {"1^6^1^^3^1^0^0^10501", "2^6^2^2;5^1^1^0^0^10501", "3^6^3^2;5|1;2^2^1^1^5^10501"});
	Restart();
	const auto idsOf = [](const std::vector<GiftStruct> &gifts) {
		std::vector<int> ids;
		std::ranges::transform(gifts, std::back_inserter(ids), &GiftStruct::Id);
		return ids;
	};
	// Gift 2 has a LimitNum of 1, so this sells it out. GetGiftCfg lists it all the same, as it
	// does the locked gift 3, and the last flag only turns the order by Stall around.
	PlayerManager::Ins().UpdateGiftTimes(2, 1);
	EXPECT_EQ(idsOf(GiftPackTool::GetGiftCfg(6, true, false)), (std::vector{1, 3, 2}));
	EXPECT_EQ(idsOf(GiftPackTool::GetGiftCfg(6, true, true)), (std::vector{2, 3, 1}));
	SimDataManager::Ins().LevelDB().CurrentLevel = 5;
	// Here sold out and locked gifts drop out. Gift 3 has a ConditonPara of 5 and needs
	// CurrentLevel to be past it: closed at 5, open at 6. The same step lifts the highest loop
	// from 1 to 2.
	EXPECT_EQ(idsOf(GiftPackTool::GetEnableGiftsByType()), std::vector{1});
	EXPECT_EQ(GiftPackTool::GetShopGiftPackMaxLoop(6), 1);
	SimDataManager::Ins().LevelDB().CurrentLevel = 6;
	EXPECT_EQ(idsOf(GiftPackTool::GetEnableGiftsByType()), (std::vector{3, 1}));
	EXPECT_EQ(GiftPackTool::GetShopGiftPackMaxLoop(6), 2);
}
