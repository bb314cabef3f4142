// The rules that technologies, talents, the shop and the passes keep in their records.
#include "data/attr_type.h"
#include "data/records/heroes/technology_data.h"
#include "data/records/hub/operation_activity_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/modes/competitive_data.h"
#include "data/records/modes/daily_challenge_data.h"
#include "data/records/purchases/shop_data.h"
#include "data/records/spare/dormant_mode_data.h"
#include "data/records/spare/talent_system_data.h"
#include "framework/va_dozavu.h"
#include "player/attributes/periphery_attr_tool.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_manager.h"
#include "tests/support/folders.h"
#include "tests/support/own_tables.h"

using namespace Main;
using Ids = std::vector<int>;

namespace {

// Asks the manager on each call, so a use after player.Start gets the record as the restart left
// it.
template <class Record> Record &Live() {
	return JXLite::VadoZavu::DBMgr().Load<Record>();
}

std::string Stored(const auto &property) {
	return JXLite::ToText(JXLite::ToJson(*property));
}

// What still tells a well-used record from a new one after a reset: the members that were kept, and the others with
// their values.
template <class Record> std::string LeftAfter(auto reset) {
	using JXLite::Json;
	Record record;
	const Json fresh = Json::parse(record.GetJSONString());
	const Json used = Json::parse(engine::ReadFile(folders::Tests() / "game/saves" / (record.Name + ".json")).value());
	record.Read(used);
	std::invoke(reset, record);
	const Json after = Json::parse(record.GetJSONString());
	// Lists the members that differ from a fresh record. One that kept its saved value appears by
	// name, as MaxLayer does; one with some third value shows it, as MapLevelID=0 does.
	std::string left;
	for (const auto &[member, value] : after.items())
		if (value != fresh.value(member, Json()))
			left += (left.empty() ? "" : " ") + member + (value == used.at(member) ? "" : "=" + value.dump());
	return left;
}

// Technologies and talents are paid with this.
void GainKindling(int count) {
	SimDataManager::Ins().ChangeResItemNum(GameConfig::Gene, count, "test");
}

int Kindling() {
	return SimDataManager::Ins().GetResItemNum(GameConfig::Gene);
}

class RecordRulesTest : public OwnTablesTest {
protected:
	void SetUp() override {
		// Technologies 7, 8 and 9 are normal and 20 is special. Row order and Sequence both differ
		// from ID order, so a test can tell which is followed.
		UseTable("Technology", "ID^Sequence^Type^ValueType^ValueParam^Resource^UnlockLevel",
				 {"9^2^1^2^3;1;200^100127^1", "7^1^1^1^2;5;100|2;6;50^100127;2^1", "8^3^1^1^2;5;1^100127;2^3",
				  "20^1^2^100^9001;1|9002^100127;9^1"});
		// Talent 5 costs 2 and then 3; talent 12 costs 50 and then 1, but sorts first.
		UseTable("Talent", "ID^Talentid^Level^Consume^SortValue",
				 {"1^5^1^100127;2^2", "2^5^2^100127;3^2", "3^12^1^100127;50^1", "4^12^2^100127;1^1"});
		UseTable("TalentRamdonConsume", "ID^FirstCost", {"1^100127;4", "2^100127;8"});
		UseTable("ShopBox", "ID^BoxType^BoxRewardLast^ADCD^BuyTimes",
				 {"1^109^10;1|50;2^-1^5", "2^1^10^8^6", "3^1^^8^99", "4^55^^8^7"});
		player.Start({});
	}
};

}

TEST_F(RecordRulesTest, TheNextTechnologyFollowsTheLastUnlockedAlsoAfterARestart) {
	EXPECT_EQ(Live<TechnologyData>().GetNormalReddotId(), 7);
	EXPECT_EQ(Live<TechnologyData>().GetSpecialReddotId(), 20);
	Live<TechnologyData>().UnlockTech(9, TechnologyData::Normal);
	// The next one goes by ID, not Sequence: no normal technology comes after 9, and 8 comes after
	// 7. It follows the latest unlock, not the highest.
	EXPECT_EQ(Live<TechnologyData>().GetNormalReddotId(), TechnologyData::NoTech);
	Live<TechnologyData>().UnlockTech(7, TechnologyData::Normal);
	player.Start({});
	EXPECT_EQ(Live<TechnologyData>().GetNormalReddotId(), 8);
}

TEST_F(RecordRulesTest, ATechnologyNeedsItsPriceAndItsLevel) {
	GainKindling(1);
	EXPECT_FALSE(Live<TechnologyData>().HasCanUnLockNormalTech());
	GainKindling(1);
	EXPECT_TRUE(Live<TechnologyData>().HasCanUnLockNormalTech());
	// With 2 in hand, 8 fails on its level 3, 9 on a price without an amount, 20 on its price of
	// 9, and NoTech has no row.
	for (const int id : {8, 9, 20, TechnologyData::NoTech})
		EXPECT_FALSE(TechnologyData::CheckCanUnlock(id)) << id;
	PlayerManager::Ins().PlayerData.Lv = 3;
	EXPECT_TRUE(TechnologyData::CheckCanUnlock(8));
}

TEST_F(RecordRulesTest, TheEffectsOfTechnologiesAreGatheredAnewEveryTime) {
	TechnologyData &techs = Live<TechnologyData>();
	for (const int id : {8, 7, 9, 404})
		techs.UnlockTech(id, TechnologyData::Normal);
	techs.UnlockTech(20, TechnologyData::Special);
	techs.UpdateAttr();
	// The second call must not double anything. Values stand in the order of unlocking, 8 before
	// 7, and the unknown 404 adds none.
	techs.UpdateAttr();
	EXPECT_EQ(Stored(techs.HeroSizeValues), R"({"2":{"GridNumb":2,"AttrValues":[[5,1],[5,100],[6,50]]}})");
	EXPECT_EQ(Stored(techs.WallAttr), "[[3,1,200]]");
	EXPECT_EQ(*techs.SkillListIds, Ids{9001});
	EXPECT_EQ(PeripheryAttrTool::GetHeroTechAttr().back(), DOvid::KFValue::From(6, 1, 50));
}

TEST_F(RecordRulesTest, TalentsTakeTheirPriceOnlyForWhatTheyGive) {
	TalentSystemData &talents = Live<TalentSystemData>();
	GainKindling(10);
	const auto shown = talents.GetAllTelents(); // unlocks 5
	ASSERT_EQ(shown.size(), 2u);
	EXPECT_EQ(shown.front()->Id, 12);
	EXPECT_EQ(Kindling(), 8);
	EXPECT_TRUE(talents.TelentsUpgrade(5));

	EXPECT_FALSE(talents.TelentsUpgrade(5)) << "at its last level";
	EXPECT_FALSE(talents.TelentsUnlock(5)) << "unlocked already";
	EXPECT_FALSE(talents.TelentsUnlock(12)) << "too dear";
	EXPECT_FALSE(talents.TelentsUpgrade(12)) << "still locked";
	EXPECT_EQ(talents.GetTotalLevel(), 2);
	// 10 less 2 for unlocking talent 5 and 3 for its second level; the four refusals took nothing,
	// even where the price of 1 could be paid.
	EXPECT_EQ(Kindling(), 5);
}

TEST_F(RecordRulesTest, EachGroupOfTalentsHasSlotsOfItsOwn) {
	TalentSystemData &talents = Live<TalentSystemData>();
	EXPECT_FALSE(talents.IsHasSystemRedPoint());
	talents.Unlock(5);
	talents.EquipOnbody(12, 1);
	EXPECT_TRUE(talents.IsHasFieldRedPoint(0));
	EXPECT_FALSE(talents.IsHasFieldRedPoint(1));
	talents.EquipOnbody(5, 2);
	EXPECT_FALSE(talents.IsHasSystemRedPoint());
	// Talent ID times 100 plus level: 5 at level 1 gives 501, and 12, worn without being unlocked,
	// gives 1200.
	EXPECT_EQ(talents.GetTalentList(), (Ids{501, 1200}));
	// One entry per group, -1 where the talent is not worn: talent 5 sits in slot 2 of group 1.
	// GroupIndex repeats the slot for the current group, so it turns to -1 below when group 0 is
	// chosen, while the list stays.
	EXPECT_NE(talents.GetJSONString().find(R"([-1,2,-1],"GroupIndex":2,"Level":1)"), std::string::npos);

	talents.SetCurrGroup(3); // there is none, so the first
	EXPECT_EQ(talents.CurrentGroup, 0);
	EXPECT_TRUE(talents.GetTalentOnBody().empty());
	EXPECT_TRUE(talents.IsHasSystemRedPoint());
	EXPECT_EQ(talents.GetTelentGroup(1).at(2)->Id, 5);
	EXPECT_NE(talents.GetJSONString().find(R"([-1,2,-1],"GroupIndex":-1,"Level":1)"), std::string::npos);
}

TEST_F(RecordRulesTest, TalentDrawsStayAtTheLastPrice) {
	TalentSystemData &talents = Live<TalentSystemData>();
	GainKindling(4);
	EXPECT_TRUE(talents.IsHasRandomRedPoint());
	talents.RandomOnce();
	talents.RandomOnce();
	// The table has two prices, 4 and 8, and past its end the last one goes on. What is left of
	// the 4 cannot pay it.
	EXPECT_EQ(talents.FirstRandomCost(), (Ids{GameConfig::Gene, 8}));
	EXPECT_FALSE(talents.IsHasRandomRedPoint());
	// Draws are counted from 1, so a stored 0 is raised.
	talents.Read({{"RandomCount", 0}});
	EXPECT_EQ(talents.RandomCount->Number(), 1);
}

TEST_F(RecordRulesTest, ANewShopKnowsTheBoxesOfTheTable) {
	constexpr int64_t leapDay = 1835415444; // 2028-02-29 05:37:24
	TimeManager::SetSeconds(leapDay);
	const ShopData shop;
	// For box type 1 the first row counts, giving 6 and not 99, and type 55 gets no entry.
	EXPECT_EQ(Stored(shop.BoxTimes), R"({"1":6,"109":5})");
	// Two groups in BoxRewardLast give box 109 two counters; the single value of box 1 gives an
	// empty list.
	EXPECT_EQ(Stored(shop.BoxMultiLeast), R"({"1":[],"109":[0,0]})");
	// Box 1 is timed at the present moment. With an ADCD of -1, box 109 is put off ten years, and
	// as 2038 has no February 29 it lands on the 28th.
	EXPECT_EQ(Stored(shop.AdBoxTiming), R"({"1":"02/29/2028 05:37:24","109":"02/28/2038 05:37:24"})");
}

TEST_F(RecordRulesTest, TheDaysGoodsAndGiftsAreListsOfTheirOwn) {
	using enum EDailyShopType;
	const auto slotsOf = [](const std::vector<DailyShopItem> &list) {
		Ids slots;
		std::ranges::transform(list, std::back_inserter(slots), &DailyShopItem::ShopDayId);
		return slots;
	};
	ShopData &shop = Live<ShopData>();
	shop.UpdateAllGoods({{.ShopDayId = 1}, {.ShopDayId = 2}}, DailyShop);
	shop.UpdateAllGoods({}, DailyGift);
	shop.AddGoods({.ShopDayId = 3}, DailyGift);
	EXPECT_EQ(slotsOf(shop.UpdateGoods(1, {.ShopDayId = 4}, DailyShop)), (Ids{1, 4}));
	// The gift list holds one item, so -1 and 1 both lie outside it and must change nothing.
	for (const int noSlot : {-1, 1})
		shop.UpdateGoods(noSlot, {.ShopDayId = 5}, DailyGift);
	player.Start({});
	EXPECT_EQ(slotsOf(Live<ShopData>().DailyShopGoods), (Ids{1, 4}));
	EXPECT_EQ(slotsOf(Live<ShopData>().DailyShopGifts), Ids{3});
}

TEST_F(RecordRulesTest, ANewDayOrSeasonKeepsOnlyWhatOutlastsIt) {
	EXPECT_EQ(LeftAfter<DailyChallengeData>(&DailyChallengeData::ResetData), "IsChallenged MapLevelID=0 BuffList");
	EXPECT_EQ(LeftAfter<TrialTowerData>(&TrialTowerData::ResetData), "MaxLayer CurScore CurboxLv");
	// The daily reset keeps the season's received boxes and clears the day's counts; the box reset
	// below does the reverse.
	EXPECT_EQ(LeftAfter<PvPData>(&PvPData::DailyReset),
			  "SeasonReceiveBoxs PvPDayChallengeDate TrophyNum JoinSeasonID InitalTrophy");
	EXPECT_EQ(LeftAfter<PvPData>(&PvPData::ReceiveBoxReset),
			  "PvPDayChallengeCount PvPDayDiamondBuyCount PvPDayChallengeDate TrophyNum JoinSeasonID InitalTrophy");
	EXPECT_EQ(LeftAfter<ActiveSeasonPassData>([](auto &pass) { pass.OnActivityClose(EActivityType::SeasonPass, 1); }),
			  "SeasonIdNew ActiveCenterId PaidOrders"); // an order without its receipt is delivered again
}

TEST_F(RecordRulesTest, AnArenaPassIsPutAsideWithItsSeasonAndTakenUpAgain) {
	ArenaSeasonPassData pass, fresh;
	pass.CheckSeasonUpdate(5);
	pass.Read(JXLite::Json::parse(R"({"MoneyBuyTimes":1,"TodayExpNum":9,"SeasonCurLv":12,"SeasonFull":1,
									  "AllBuy":[1],"AllReceiveRewards":{"1":[0]}})"));
	pass.CheckSeasonUpdate(5);
	EXPECT_EQ(pass.SeasonCurLv, 12);
	pass.CheckSeasonUpdate(ArenaSeasonPassData::NoSeason);
	// The cleared pass still carries the NoSeason id, so the fresh one needs it too before the two
	// can be compared.
	fresh.ActiveCenterId = ArenaSeasonPassData::NoSeason;
	EXPECT_EQ(pass.GetJSONString(), fresh.GetJSONString());
	pass.CheckSeasonUpdate(6);
	EXPECT_EQ(pass.SeasonCurLv, 1);
	// Season 5 was put aside when it ended, so its level, purchases and rewards return even after
	// season 6 has come in between.
	pass.CheckSeasonUpdate(5);
	EXPECT_EQ(pass.SeasonCurLv, 12);
	EXPECT_EQ(pass.SeasonFull, 1);
	EXPECT_EQ(pass.MoneyBuyTimes, 1);
	EXPECT_EQ(Stored(pass.AllBuy) + Stored(pass.AllReceiveRewards), R"([1]{"1":[0]})");
}

TEST_F(RecordRulesTest, EachGiftChainHasItsOwnStepAndSales) {
	// Both activities share round 30, to which pack 301 belongs; pack 401, of part 40, shows that
	// other sales stay untouched.
	UseTable("ActiveCenter", "ID^RoundID", {"1^30", "2^30"});
	UseTable("ShopGiftPack", "ID^Part", {"301^30", "401^40"});
	player.Start({});
	EndlessGiftData chain;
	const auto open = [&](int id) {
		chain.OnActivityOpen(EActivityType::EndlessGift, id);
		return std::pair(*chain.Stall, PlayerManager::Ins().GetGiftTimes(301));
	};
	const auto buy = [&] {
		chain.Stall += 1;
		PlayerManager::Ins().UpdateGiftTimes(301, 1);
	};
	PlayerManager::Ins().UpdateGiftTimes(401, 2);
	buy();
	constexpr int outOfTheCalendar = 9;
	chain.OnActivityClose(EActivityType::EndlessGift, outOfTheCalendar);
	// The first purchase belonged to no activity in the table, so the step returns to 1 and pack
	// 301 to no sales.
	EXPECT_EQ(open(1), std::pair(1, 0)) << "the packs of a chain that is gone can be bought again";
	buy();
	chain.OnActivityClose(EActivityType::EndlessGift, 1);
	EXPECT_EQ(open(2), std::pair(1, 0));
	chain.OnActivityClose(EActivityType::EndlessGift, 2);
	// Closing activity 1 put its step 2 and its one sale aside, and they return with it,
	// unaffected by activity 2.
	EXPECT_EQ(open(1), std::pair(2, 1));
	EXPECT_EQ(PlayerManager::Ins().GetGiftTimes(401), 2);
}
