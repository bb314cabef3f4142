// Money is never lost and never doubled, whatever was bought with it.
#include "data/records/hub/operation_activity_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/modes/competitive_data.h"
#include "data/records/progress/level_data.h"
#include "data/records/purchases/bill_data.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "engine/core/files.h"
#include "engine/storage/database.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "shop/purchases/pay_tool.h"
#include "shop/purchases/replenishment_handler.h"
#include "tests/support/game_test.h"
#include "ui/common/confirm_dialog.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace {

template <int Item> int64_t Held() {
	return SimDataManager::Ins().GetResItemNum(Item);
}

template <int Pack> int64_t Bought() {
	return PlayerManager::Ins().GetGiftTimes(Pack);
}

template <class Pass> int64_t TracksOf() {
	return std::ssize(*VadoZavu::DBMgr().Load<Pass>().AllBuy);
}

int64_t DaysUntil(int64_t deadline) {
	return std::max<int64_t>(deadline - CommonTools::GetUtcTimeStamp() + SecondsPerHour, 0) / SecondsPerDay;
}

// So that a bag may change its content.
int64_t Wealth() {
	return Held<GameConfig::Diamond>() + Held<GameConfig::Gold>();
}

constexpr int Some = 0;

struct Goods {
	const char *name;
	int price;					// the row of MoneyTemplate
	const char *order, *dearer; // what it says, and what it would like to say
	int64_t (*count)();			// of what it brings
	int gain;
};

const Goods AllGoods[] = {
	{"FirstOffer", 1, "1", "3", []() -> int64_t { return std::ssize(*Profile().NewFirstRechargeBuyIds); }, 1},
	{"DiamondCard", 2, "101", "103", [] { return DaysUntil(Profile().DiamondMonthCardDeadline); }, 7},
	{"AdvertCard", 23, "102", "103", [] { return DaysUntil(Profile().AdMonthCardDeadline); }, 30},
	{"BoardCard", 101, "201", "203", []() -> int64_t { return Profile().ChessVipCount; }, 7},
	{"Fund", 1001, "1001", "4002",
	 []() -> int64_t { return Profile().AllFundBuy->contains(1) ? std::ssize(Profile().AllFundBuy->at(1)) : 0; }, 1},
	{"Pig", 31, "1", "3", Held<GameConfig::Diamond>, 360},
	{"Diamonds", 51, "Diamond;101", "Diamond;106", Held<GameConfig::Diamond>, 160},
	{"Keys", 61, "Key;301", "Key;303", Held<100201>, 10},
	{"ChapterGift", 64, "ChapterGift;601", "ChapterGift;604", Bought<601>, 1},
	{"GiftOfTheDay", 68, "DailyGift;0;100002;120", "DailyGift;0;100002;120000", Held<GameConfig::Diamond>, 120},
	{"PushedPack", 71, "11", "13", Wealth, Some},
	{"WeeklyPack", 83, "83;302", "83;303", Bought<302>, 1},
	{"Potato", 1005, "1005", "12002", Wealth, Some},
	{"ChapterPopUp", 131, "131;701", "131;604", Bought<701>, 1},
	{"EveningPack", 112, "112;1002", "112;1007", Bought<1002>, 1},
	{"LampChain", 91, "3003", "3006", Wealth, Some},
	{"SeasonPass", 15, "15", "16", TracksOf<ActiveSeasonPassData>, 1},
	{"ArenaPass", 12001, "12001", "12002", TracksOf<ArenaSeasonPassData>, 1},
	{"ArenaLevels", 12002, "12002", "12001",
	 []() -> int64_t { return VadoZavu::DBMgr().Load<ArenaSeasonPassData>().SeasonCurLv; }, 10},
};

class Deliveries : public GameTest, public testing::WithParamInterface<Goods> {
protected:
	void SetUp() override {
		player.SetWallTime(journeys::ReadTime("2026-12-26T12:00:00Z"));
		Start("lost");
	}
	void Start(const std::string &payment) {
		player.Answer("payment", payment);
		player.Start({});
		player.Wait(4);
	}
	void OpenThePasses() {
		Profile().Lv = 4;
		SimDataManager::Ins().LevelDB().CurrentLevel = 8;
		player.Stop();
		Start("lost");
	}
	void PayAndCrash(const OrderExtData &good) {
		PayTool::Pay(good);
		player.Wait(0.5);
		player.Kill();
	}
	auto Shipped() const { return std::ranges::count(player.Events(), "recharge_order_shipped"); }
};

}

// The player stays away until every day, week, month and season has turned: no reset may swallow the goods.
TEST_P(Deliveries, ArriveOnceThoughTheGameEndsBeforeTheAnswerAndBeforeTheConfirmation) {
	const Goods &goods = GetParam();
	OpenThePasses();
	const int64_t before = goods.count();
	PayAndCrash({goods.price, goods.order});

	player.SetWallTime(journeys::ReadTime("2027-02-10T12:00:00Z"));
	Start("unconfirmed");
	const int64_t after = goods.count(), wealth = Wealth();
	EXPECT_EQ(Shipped(), 1);
	EXPECT_GT(after, before);
	if (goods.gain != Some) {
		EXPECT_EQ(after - before, goods.gain);
	}

	player.Kill();
	Start("pay");
	EXPECT_EQ(Shipped(), 0);
	EXPECT_EQ(goods.count(), after);
	EXPECT_EQ(Wealth(), wealth);
	EXPECT_EQ(player.Errors(), std::vector<std::string>());
}

INSTANTIATE_TEST_SUITE_P(Paid, Deliveries, testing::ValuesIn(AllGoods),
						 [](const auto &test) { return test.param.name; });

TEST_F(Deliveries, OutlastSavesThatAreDamagedAfterACrash) {
	Start("pay");
	const int64_t before = Held<GameConfig::Diamond>();
	const std::filesystem::path saves = player.DataFolder() / VadoZavu::UID() / "data.db";
	PayAndCrash({51, "Diamond;101"});
	engine::WriteFileAtomically(saves, "nothing of use");

	Start("pay");
	EXPECT_EQ(Held<GameConfig::Diamond>(), before + 160);
	EXPECT_EQ(Shipped(), 0);
}

// The copy is older than the saves if the game ended, or the disk was full, before it was written.
TEST_F(Deliveries, ArriveOnceThoughARecordComesFromACopyThatIsOlder) {
	OpenThePasses();
	const auto folder = player.DataFolder() / VadoZavu::UID();
	for (const auto &[name, recordOfTheGoods] :
		 {std::pair{"Diamonds", "Items_DB"}, {"DiamondCard", "PlayerDB"}, {"ArenaLevels", "ArenaSeasonPass_DB"}})
		for (const char *damaged : {"Items_DB", "PlayerDB", "ArenaSeasonPass_DB", "Bill_DB"}) {
			SCOPED_TRACE(fmt::format("{}, {} damaged", name, damaged));
			player.Stop();
			Start("unconfirmed");
			const Goods &goods = *std::ranges::find(AllGoods, std::string_view(name), &Goods::name);
			const int64_t before = goods.count();
			const std::string copy = engine::ReadFile(folder.string() + ".copy").value();
			PayTool::Pay({goods.price, goods.order});
			player.Wait(0.5);
			const int64_t paid = goods.count();
			EXPECT_GT(paid, before);
			player.Kill();
			engine::WriteFileAtomically(folder.string() + ".copy", copy);
			{
				engine::Database saves(folder);
				engine::Database::Transaction transaction(saves);
				transaction.Put(damaged, saves.LastKey(damaged).value(), "soot");
				transaction.Commit();
			}

			Start("pay");
			EXPECT_EQ(goods.count(), paid) << "with the bonus for a first purchase";
			EXPECT_EQ(Shipped(), std::string_view(damaged) == recordOfTheGoods ? 1 : 0);
		}
}

TEST_F(Deliveries, BringWhatWasPaidForWhateverTheStoreSaysOfIt) {
	OpenThePasses();
	for (const Goods &goods : AllGoods) {
		const auto deliver = [&](const char *text) {
			return ReplenishmentHandler::Invoke({.CPOrderId = std::string("elsewhere ") + goods.name,
												 .ExtData = OrderExtData{goods.price, text}.ToText()});
		};
		const int64_t before = goods.count();
		EXPECT_FALSE(deliver(goods.dearer)) << goods.name;
		EXPECT_EQ(goods.count(), before) << goods.name;
		EXPECT_TRUE(deliver(goods.order)) << goods.name;
		EXPECT_GT(goods.count(), before) << goods.name;
	}
	// What older versions sold
	for (const auto &[price, text] : {std::pair{4, "4"}, {5, "5"}, {1004, "1004"}})
		EXPECT_TRUE(ReplenishmentHandler::Invoke({.CPOrderId = text, .ExtData = OrderExtData{price, text}.ToText()}));
	EXPECT_EQ(Profile().AllFundBuy->at(1).size(), 3u);
}

// The third offer cost no more than the first one then.
TEST_F(Deliveries, HoldToThePriceOfTheDayOnWhichTheyWereOrdered) {
	PayAndCrash({1, "3"});
	Start("pay");
	EXPECT_EQ(*Profile().NewFirstRechargeBuyIds, std::vector{3});
}

TEST_F(Deliveries, APassThatIsPaidForTwiceCountsForTheNextSeason) {
	OpenThePasses();
	for (const int pass : {15, 15, 12001, 12001}) {
		PayTool::Pay({pass, std::to_string(pass)});
		player.Wait(0.5);
	}
	player.Kill();
	Start("pay");
	EXPECT_EQ(Shipped(), 2);

	player.Stop();
	player.SetWallTime(journeys::ReadTime("2027-02-10T12:00:00Z"));
	Start("pay");
	EXPECT_EQ(TracksOf<ActiveSeasonPassData>(), 1);
	EXPECT_EQ(TracksOf<ArenaSeasonPassData>(), 1);
}

TEST_F(Deliveries, WhatIsHadOnlyOnceIsntChargedAgainWhileItsPaymentIsPending) {
	OpenThePasses();
	player.Answer("payment", "pending");
	const auto &orders = *VadoZavu::DBMgr().Load<BillData>().Orders;
	for (const auto &[good, charged] : {std::pair{OrderExtData{1, "1"}, 1u},
										{{1001, "1001"}, 1},
										{{15, "15"}, 1},
										{{12001, "12001"}, 1},
										{{51, "Diamond;101"}, 2}}) {
		const size_t before = orders.size();
		for (int tap = 0; tap < 2; ++tap) {
			PayTool::Pay(good);
			player.Wait(1);
			EXPECT_TRUE(player.TryFind("ConfirmDialogWin")) << good.Ext;
			VadoZavu::UIMgr().HideWindow<ConfirmDialogPresenter>();
			player.Wait(1);
		}
		EXPECT_EQ(orders.size() - before, charged) << good.Ext;
	}
}

TEST_F(Deliveries, EveryPriceHasOneAndEveryKindIsTriedAbove) {
	const auto &prices = VadoZavu::TableMgr().GetTable<MoneyTemplateCfg>();
	for (const MoneyTemplateCfg &price : prices) {
		EXPECT_TRUE(ReplenishmentHandler::CanDeliver(price.ID)) << price.Name;
		const auto isOfItsKind = [&](const Goods &goods) { return prices.Find(goods.price)->ForPart == price.ForPart; };
		EXPECT_TRUE(std::ranges::any_of(AllGoods, isOfItsKind)) << price.Name;
	}
}
