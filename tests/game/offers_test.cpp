// The rules behind the offers: their orders, pushed packs, the packs that come again, the candle pig.
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/records/local_data_manager.h"
#include "data/tables/shop_rows.h"
#include "framework/events/event_manager.h"
#include "framework/va_dozavu.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "services/payments/order_ext_data.h"
#include "shop/chapter_gift/chapter_achievement_window.h"
#include "shop/chests/treasure_chest_manager.h"
#include "shop/daily_packs/daily_gift_packs.h"
#include "shop/piggy_bank/piggy_bank_manager.h"
#include "shop/purchases/replenishment_handler.h"
#include "shop/push_packs/gift_pack_push_manager.h"
#include "shop/tickets/get_ticket_window.h"
#include "tests/support/own_tables.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;
using CommonTools::FormatUtc8Time;
using SystemDefine::FundLevel;

namespace {

class OffersTest : public OwnTablesTest {
protected:
	// Each call gives its order a new id, and gtest builds a new fixture for each test, so two
	// payments in one test count as two orders and not as one sent twice.
	bool Deliver(int moneyId, std::string ext) {
		return ReplenishmentHandler::Invoke(
			{.CPOrderId = std::to_string(++_orders), .ExtData = OrderExtData{moneyId, std::move(ext)}.ToText()});
	}
	// The text ends with the minute, so a moment just past a boundary needs the second argument.
	static void SetTime(const char *utc8, int second = 0) { TimeManager::SetSeconds(FormatUtc8Time(utc8) + second); }

	// Packs are "id^group^size^exclusive group", groups "id^trophies^condition".
	void UsePushTables(std::vector<std::string> groups, const std::vector<std::string> &packs) {
		// Fills the two last columns, so "2^0;200^1;2" becomes "2^0;200^1;2^9999^10", with
		// GiftRate 9999 and Time 10. The groups are taken by value because they are changed here.
		for (std::string &group : groups)
			group += "^9999^10";
		UseTable("TimeGiftPackGroup", "ID^ConditonPara^Type^GiftRate^Time", groups);
		UseTable("TimeGiftPack", "ID^Group^GiftPackLevel^ExclusiveGroup", packs);
		UseTable("TimeGiftPackLevel", "ID^PlayPayLevel^StartLevel^BannerGiftPack", {"1^3^1^1;2"});
		// The game starts anew only after the tables are in place, so the whole run works with
		// them.
		player.Stop();
		player.Start({});
	}
	// The message type follows from the field pointer, so a caller names just the event, the field
	// and its value. The result is the whole list of waiting packs, including those that earlier
	// events pushed.
	template <class Message, class Value> static std::vector<int> Tell(int event, Value Message::*field, Value value) {
		Message message;
		message.*field = value;
		VadoZavu::EventMgr().SendMessage(event, message);
		return GiftPackPushManager::Ins().GetNeedPushPacks();
	}
	static std::vector<int> RankUp(int rank) {
		return Tell(EventConfig::OnRankUp, &Struct::OnRankUpEventMsg::BigRank, rank);
	}

private:
	int _orders = 0;
};

}

TEST_F(OffersTest, OrdersThatCantBeReadStayUndelivered) {
	const std::pair<int, const char *> orders[] = {
		{1, "9"},		{1, "x"},	 {1001, "1003"},		  {1001, "1000"}, {1001, "9001"},
		{1001, "11"},	{31, "4"},	 {71, "99999"},			  {71, ""},		  {81, "81"},
		{81, "81;999"}, {1005, "1"}, {131, "ChapterGift;601"}};
	for (const auto &[moneyId, ext] : orders)
		EXPECT_FALSE(Deliver(moneyId, ext)) << moneyId << " " << ext;
	// A refused order must also leave no trace in the record of bought funds.
	EXPECT_TRUE(PlayerManager::Ins().PlayerData.AllFundBuy->empty());
}

TEST_F(OffersTest, AnOrderBringsNothingThatHasAnotherPrice) {
	// Each text names goods that are not sold under the money id beside it, so the order is
	// refused although both halves exist. The first entry is spelled as a pair to fix the type of
	// the list.
	for (const auto &[moneyId, ext] :
		 {std::pair{81, "84;303"}, {131, "131;702"}, {64, "ChapterGift;604"}, {51, "Diamond;106"}})
		EXPECT_FALSE(Deliver(moneyId, ext)) << ext;
}

TEST_F(OffersTest, OrdersOfOlderVersionsAreHonoured) {
	EXPECT_TRUE(Deliver(5, "5"));
	EXPECT_TRUE(PlayerManager::Ins().CheckFundBuy(1, FundLevel::FundPremium));
	EXPECT_FALSE(PlayerManager::Ins().CheckFundBuy(1, FundLevel::FundBase));
	// For this money id the text decides nothing: a word that names no goods is accepted, and all
	// three ids are marked as bought.
	EXPECT_TRUE(Deliver(1004, "unread"));
	EXPECT_EQ(*PlayerManager::Ins().PlayerData.NewFirstRechargeBuyIds, (std::vector{1, 2, 3}));
}

TEST_F(OffersTest, AFirstOfferThatIsPaidForTwiceKeepsItsDays) {
	SetTime("203003282000");
	EXPECT_TRUE(Deliver(1, "1"));
	// The second payment comes a day after the first. The reward must be ready at this very
	// moment, so the days still run from 28 March.
	SetTime("203003292000");
	EXPECT_TRUE(Deliver(1, "1"));
	EXPECT_EQ(PlayerManager::Ins().CheckReceiveFirstReward(1, 1), FirstRechargeState::CanReceive);
}

TEST_F(OffersTest, TheHeroInAPaidLetterArrives) {
	// Asks the manager anew at each call, because the number is compared before and after the
	// delivery.
	const auto heroes = [] { return HeroSystemManager::Ins().GetAllUnlockedHeros().size(); };
	const size_t before = heroes();
	EXPECT_TRUE(Deliver(86, "86;403"));
	EXPECT_EQ(heroes(), before + 1);
}

TEST_F(OffersTest, PushesHeedTrophiesSizesExclusionAndTheLimit) {
	// All packs but 11 and 13 have size 1, the size a new player starts with. Pack 21 shares its
	// exclusive group with 12, though it belongs to another push group.
	UsePushTables({"1^100;200^1;1", "2^0;200^1;2", "3^0;200^1;3"},
				  {"11^1^0^1", "12^1^1^1", "13^1^2^1", "21^2^1^1", "22^2^1^2", "31^3^1^3"});
	GiftPackPushManager &packs = GiftPackPushManager::Ins();
	// The upper end of "100;200" is outside the range and the lower end inside: 200 trophies push
	// nothing, 100 push pack 12.
	PlayerManager::Ins().PlayerData.CupNum = 200;
	EXPECT_TRUE(RankUp(1).empty());
	PlayerManager::Ins().PlayerData.CupNum = 100;
	EXPECT_EQ(RankUp(1), std::vector{12});
	EXPECT_EQ(RankUp(2), (std::vector{12, 22}));
	// Pack 31 meets its own condition, but two packs are waiting already, and that is the limit.
	EXPECT_EQ(RankUp(3), (std::vector{12, 22}));

	packs.OnGiftPackInvalid(12, GiftPackEnd::Expired);
	// Pack 12 has expired by now, so the purchase reported for it must not raise the size.
	packs.OnGiftPackInvalid(12, GiftPackEnd::Bought);
	EXPECT_EQ(*packs.Data.GiftLevel, 1);
	EXPECT_EQ(RankUp(1), std::vector{22}) << "an ended pack never returns";
	packs.OnGiftPackInvalid(22, GiftPackEnd::Bought);
	// Buying 22 raised the size from 1 to 2, which brings pack 13. Pack 11, of size 0, is passed
	// over.
	EXPECT_EQ(RankUp(1), std::vector{13});
	packs.OnGiftPackInvalid(13, GiftPackEnd::Bought);
	EXPECT_EQ(*packs.Data.GiftLevel, 2);
}

TEST_F(OffersTest, EachConditionReadsItsParameters) {
	using namespace Struct;
	UsePushTables({"1^0;9^3;1", "2^0;9^4;508001", "3^0;9^6;0;3", "4^0;9^7;32"},
				  {"1^1^1^1", "2^2^1^2", "3^3^1^3", "4^4^1^4"});
	// The miss goes first, while the list is still empty. After the hit the pack is ended, so that
	// the next condition starts from an empty list again. The parameters are generic because each
	// event has its own message and field type.
	const auto check = [](int pack, int event, auto field, auto miss, auto hit) {
		EXPECT_TRUE(Tell(event, field, miss).empty()) << pack;
		EXPECT_EQ(Tell(event, field, hit), std::vector{pack});
		GiftPackPushManager::Ins().OnGiftPackInvalid(pack, GiftPackEnd::Expired);
	};
	check(1, EventConfig::OnResourceNotEnough, &ResourceNotEnoughEventMessage::ItemsId, 100002, 100001);
	check(2, EventConfig::OnHeroUnlock, &HeroUnLockEventMessage::HeroCid, 501001, 508001);
	// With "0;3" a value of 2 fits and 3 does not, so the upper end is excluded here as well.
	check(3, EventConfig::OnLottery, &LotteryEventMessage::GuaranteeTimes, 3, 2);
	// The values are spelled as std::string because Tell deduces one type from both the field and
	// the value, and a bare literal would not match.
	check(4, EventConfig::SystemUnlockFirst, &SystemFirstUnlock::Name, std::string("Mail"), std::string("PVP"));
}

TEST_F(OffersTest, TheLastDaysOfASeasonAreThoseOfItsOwnMode) {
	UsePushTables({"1^0;9^8;1;3", "2^0;9^8;2;3"}, {"1^1^1^1", "2^2^1^2"});
	const auto pushedAt = [](const char *utc8) {
		SetTime(utc8);
		GiftPackPushManager::Ins().OnActiveEnd();
		return GiftPackPushManager::Ins().GetNeedPushPacks();
	};
	EXPECT_TRUE(pushedAt("202609300800").empty()) << "before the first seasons";
	EXPECT_TRUE(pushedAt("202610290759").empty());
	// Mode 2 comes into its last days between 07:59 and 08:01. Mode 1 follows only in December,
	// and its pack joins the list behind the one still waiting.
	EXPECT_EQ(pushedAt("202610290801"), std::vector{2});
	EXPECT_EQ(pushedAt("202612290801"), (std::vector{2, 1}));
}

TEST_F(OffersTest, PacksWithoutRowsStaySavedAndBlockNothing) {
	UsePushTables({"1^0;9^1;1"}, {"11^1^1^1", "51^5^1^5"});
	// Pack 51 has a row but no group, and 99 has no row at all. Neither counts towards the limit
	// of two, or pack 11 could not join them.
	GiftPackPushManager::Ins().AddPushPack(51);
	GiftPackPushManager::Ins().AddPushPack(99);
	EXPECT_EQ(RankUp(1), (std::vector{51, 99, 11}));
	// A day is longer than the time of pack 11, which goes. The other two have no group to give
	// them a time, so they stay.
	TimeManager::SetSeconds(TimeManager::GetCurSeconds() + SecondsPerDay);
	GiftPackPushManager::Ins().EndExpiredPacks();
	EXPECT_EQ(GiftPackPushManager::Ins().GetNeedPushPacks(), (std::vector{51, 99}));
}

TEST_F(OffersTest, PartsAreRestockedOnlyAfterTheirBoundary) {
	const auto boughtAt = [](const char *time, int second = 0) {
		SetTime(time, second);
		DailyGiftPacks::UpdateRefreshTime();
		PlayerManager &me = PlayerManager::Ins();
		return std::vector{me.GetGiftTimes(202), me.GetGiftTimes(302), me.GetGiftTimes(402)};
	};
	// This first call settles the refresh times before anything is bought, so its result is not
	// needed.
	boughtAt("203003302359"); // a Saturday
	for (const int pack : {202, 302, 402})
		PlayerManager::Ins().UpdateGiftTimes(pack, 1);
	// Midnight itself still belongs to the old day; one second later pack 202 is restocked.
	EXPECT_EQ(boughtAt("203003310000"), (std::vector{1, 1, 1}));
	EXPECT_EQ(boughtAt("203003310000", 1), (std::vector{0, 1, 1}));
	// 1 April 2030 is a Monday as well as the first of a month, so the weekly and the monthly part
	// restart together.
	EXPECT_EQ(boughtAt("203004010000", 1), (std::vector{0, 0, 0}));
	EXPECT_EQ(DailyGiftPacks::GetPartRemainTime(DailyGiftPackType::WeeklyGiftPack), 7 * SecondsPerDay - 1);
}

TEST_F(OffersTest, TheTrackCountsADayOnceAndPaysInOrder) {
	// A reference to the live record, so the checks below see each change without loading again.
	const DailyGiftPackData &saved = VadoZavu::DBMgr().Load<DailyGiftPackData>();
	for (const char *time : {"203003280100", "203003282300", "203003290100", "203003300100"}) {
		SetTime(time);
		Deliver(81, "81;202");
	}
	// Four orders fall on three dates, the two of 28 March counting once.
	EXPECT_EQ(*saved.RechargeDay, 3);
	EXPECT_FALSE(DailyGiftPacks::ClaimStage(1));
	EXPECT_TRUE(DailyGiftPacks::ClaimStage(0));
	EXPECT_TRUE(DailyGiftPacks::ClaimStage(1));
	EXPECT_FALSE(DailyGiftPacks::ClaimStage(2));

	SetTime("203004010100"); // an order comes before the window has seen the new month
	Deliver(81, "81;202");
	DailyGiftPacks::UpdateRewardProgress();
	// The order itself starts the new month at day 1. The update after it must neither go on from
	// 3 nor wipe that day.
	EXPECT_EQ(*saved.RechargeDay, 1);
	EXPECT_EQ(*saved.RewardCount, 0);
}

TEST(DailyGiftPacks, TheBarStandsBetweenTheStages) {
	const RechargeAccumulatedCfg one{.NeedDay = 1}, three{.NeedDay = 3}, five{.NeedDay = 5};
	// A reached stage stands at its whole number, and days between two stages add a half: 4 lies
	// between 3 and 5, which gives 2.5. Past the last stage the bar stops at 3.
	for (const auto &[days, progress] : {std::pair{0, 0.5f}, {3, 2.f}, {4, 2.5f}, {9, 3.f}})
		EXPECT_FLOAT_EQ(DailyGiftPacks::GetProgress({&one, &three, &five}, days), progress);
	// Two equal needs that are both unmet give 1 and not the half step.
	EXPECT_FLOAT_EQ(DailyGiftPacks::GetProgress({&three, &three}, 1), 1);
}

TEST_F(OffersTest, ThePigGrowsUntilItIsBought) {
	PiggyBankManager &pig = PiggyBankManager::Ins();
	EXPECT_EQ(pig.CheckCurActivityState().state, PiggyBankState::Never);
	SetTime("203003012000");
	// Starting without a purchase moves one stage on and wraps from 3 to 1. The loop leaves the
	// pig at stage 2.
	for (const int stage : {1, 2, 3, 1, 2}) {
		pig.StartActivity();
		EXPECT_EQ(*pig.Data.CId, stage);
	}
	pig.AddActivitySchedul(70);
	pig.AddActivitySchedul(70);
	// 70 and 70 would be 140, but the progress stops at 100.
	EXPECT_EQ(*pig.Data.Schedul, 100);

	SetTime("203003041600");
	// Started on 1 March at 20:00, the pig runs three days, so four hours are left at 16:00 on the
	// 4th.
	EXPECT_EQ(pig.CheckCurActivityState().remainSeconds, 4 * SecondsPerHour);
	SetTime("203003042000");
	EXPECT_FALSE(pig.IsRunning());
	// The pig no longer runs, yet it still counts as present for the day on which it ended.
	EXPECT_TRUE(pig.CheckCurActivityState().todayExist);
	SetTime("203003052000");
	EXPECT_FALSE(pig.CheckCurActivityState().todayExist);
	pig.BuyActivity();
	// After stage 2 the cycle would go on to 3; a purchase sends it back to 1.
	EXPECT_EQ(pig.CheckNextActivityCId(), 1);
}

TEST_F(OffersTest, AdvertsThatNoButtonOffersPayAsTheirPricesWould) {
	player.Wait(3);
	const auto held = [](int item) { return SimDataManager::Ins().GetResItemNum(item); };
	auto &chapter = VadoZavu::UIMgr().ShowWindow<ChapterAchievementPresenter>(Args(701));
	player.Wait(0.5);
	// The answer of an advert is handed to the window directly, as no button leads to it.
	chapter.OnRewardedVideoAdRewarded("", "", 1, false);
	EXPECT_EQ(held(100203), 3);

	player.Answer("advert", "reward");
	// Chosen so that exactly one more ticket advert is left: the first pass shows it, the second
	// must not.
	PlayerManager::Ins().PlayerData.AdTicketTimes = 2;
	const int tickets = held(GameConfig::Ticket);
	for (const bool isLeft : {true, false}) {
		auto &window = VadoZavu::UIMgr().ShowWindow<GetTicketPresenter>();
		player.Wait(0.6);
		player.Engine().ui.FireClick(window.Child("btn_ad"));
		player.Wait(0.6);
		ASSERT_EQ(player.Find("ADWin").IsShown(), isLeft);
		if (isLeft)
			player.Engine().ui.FireClick(player.Find("ADWin/btn_submit"));
		player.Wait(3);
		// The starting number is not renewed between the passes, so the second one also proves
		// that it paid nothing more.
		EXPECT_EQ(held(GameConfig::Ticket), tickets + 5);
	}
}

TEST_F(OffersTest, TheDaysChestsAreOpenedTogether) {
	TreasureChestManager &chests = TreasureChestManager::Ins();
	chests.CreateTreasureChest(1);
	chests.CreateTreasureChest(2);
	EXPECT_TRUE(chests.CheckTreasureChest());
	chests.OpenTreasureChest();
	// One call opens both chests, and the opened ones stay in the list.
	EXPECT_TRUE(!chests.CheckTreasureChest() && chests.GetChests().size() == 2);
}
