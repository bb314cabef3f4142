// The profile's rules, drop bags, and the gate of features.
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/player_system_unlock.h"
#include "data/records/hub/func_push_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/mode_rows.h"
#include "data/tables/shared_rows.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/profile/rank_tool.h"
#include "player/profile/self_data_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/time/time_tools.h"
#include "player/unlock/system_unlock_manager.h"
#include "tests/support/own_tables.h"

using namespace Main;
using namespace Main::SystemDefine;
using JXLite::VadoZavu;

namespace {

class PlayerTest : public OwnTablesTest {
protected:
	// Left empty so that the inherited SetUp does not run before a test has laid its tables and
	// calls Start.
	void SetUp() override {}
	void Start(const nlohmann::json &settings = {}) { player.Start(settings); }
	static PlayerManager &Me() { return PlayerManager::Ins(); }
	// Sets the level the player stands at, not the last one passed: after Reach(3), levels 1 and 2
	// are behind.
	static void Reach(int level) { VadoZavu::DBMgr().Load<LevelData>().CurrentLevel = level; }
	void UseBags(const std::vector<std::string> &rows) {
		UseTable("Drop", "ID^DropBagId^BagIndex^RandomType^ContentType^ContentId^ContentNum^ContentWeight^Rank", rows);
	}
};

using Entries = std::vector<std::pair<int, int>>;
// Keeps the map's iteration order, so right rewards in a wrong order also fail a comparison.
Entries InOrder(const RewardMap &rewards) {
	return {rewards.begin(), rewards.end()};
}

}

TEST_F(PlayerTest, ANewPlayerHasANameAFaceAndAPublicProfile) {
	Start();
	const std::string &uid = VadoZavu::UID();
	// The min keeps the subtraction from wrapping below zero for a uid shorter than six
	// characters.
	EXPECT_EQ(Me().GetPlayerName(), "Player" + uid.substr(uid.size() - std::min<size_t>(6, uid.size())));
	const Friend &self = SelfDataManager::Ins().GetSelfData().Data;
	EXPECT_EQ(self.Nickname, Me().GetPlayerName());
	ASSERT_NE(Me().GetPlayerAvatar(), nullptr);
	EXPECT_EQ(self.Avatar, Me().GetPlayerAvatar()->ID);
	EXPECT_EQ(self.DressHeros.size(), 1u);
	EXPECT_EQ(self.Cp, 1);
}

TEST_F(PlayerTest, WhetherAPlayerIsAnOldUserIsDecidedOnceByTheVersion) {
	Start({{"AppVer", "3.1.2"}});
	EXPECT_EQ(Me().PlayerData.IsOldUser, 1);
	Start({{"AppVer", "3.10.0"}});
	// The verdict is stored, so restarting with 3.10.0 does not change it; the start after the
	// "visitor" answer decides afresh.
	EXPECT_EQ(Me().PlayerData.IsOldUser, 1);
	player.Answer("account", "visitor");
	Start({{"AppVer", "3.10.0"}});
	EXPECT_EQ(Me().PlayerData.IsOldUser, 0);
}

TEST_F(PlayerTest, AvatarsUnlockWithHeroesLevelsAndItems) {
	// Icons 1 and 2 are open to everybody. 3 waits for hero 512001, 4 for level 5 to be passed,
	// which standing at 5 is not, and 5 for item 100127.
	UseTable("PlayerIcon", "ID^Type^LockWay^WayParameter",
			 {"1^1^0^0", "2^2^0^0", "3^1^1^512001", "4^1^2^5", "5^2^3^100127"});
	Start();
	Reach(5);
	Me().UpdateAvatorUnlockState();
	EXPECT_EQ(Me().PlayerData.UnlockAvatarList->size(), 2u);
	EXPECT_TRUE(Me().PlayerData.NewUnlockAvatarList->empty()) << "what everybody has is no news";
	Reach(6);
	HeroSystemManager::Ins().CreateHero(512001);
	SimDataManager::Ins().ChangeResItemNum(100127, 1, "");
	for (const int id : {3, 4, 5})
		EXPECT_TRUE(Me().IsNewUnlockAvatar(id)) << id;
}

TEST_F(PlayerTest, TalliesStopAtTheirLargestValue) {
	Start();
	Me().UpdateOpenTreasureBox(107, INT_MAX - 1);
	EXPECT_EQ(Me().UpdateOpenTreasureBox(107, 5), INT_MAX);
	Me().UpdateOpenTreasureBox(108, 5);
	// Nothing was opened under 0: it asks for the boxes together, and the sum INT_MAX + 5 is held
	// at the limit too.
	EXPECT_EQ(Me().GetOpenTreasureBox(0), INT_MAX);
}

TEST_F(PlayerTest, TheAnnouncementPaysOncePerVersionButNotTheFirst) {
	Start({{"AppVer", "1.9.0"}});
	EXPECT_FALSE(Me().CanReceiveAnnouncementReward());
	Me().PlayerData.AnnouncementRewardVersion = "1.9";
	Start({{"AppVer", "1.10.2"}});
	// Two parts of the version count: 1.10.2 is matched as "1.10", which differs from the stored
	// "1.9". With nothing stored, as on the first start, there is no reward.
	EXPECT_TRUE(Me().CanReceiveAnnouncementReward());
	Me().PlayerData.AnnouncementRewardVersion = "1.10";
	EXPECT_FALSE(Me().CanReceiveAnnouncementReward());
}

TEST_F(PlayerTest, AnOldProfileKeepsItsFirstRechargeAndLosesTrophiesAboveTheLadder) {
	Start();
	PlayerDB old;
	const auto stored = JXLite::Json::parse(R"({"IsFirstRecharge":true,"FirstRechargeReceive":[0,1],"CupNum":1800})");
	// Read fills the record first, then OnCompatible converts it: the old flag and its received
	// days go under recharge 1, and 1800 trophies are cut to 1700.
	old.Read(stored);
	ASSERT_TRUE(old.OnCompatible(stored, 2));
	EXPECT_EQ(*old.NewFirstRechargeBuyIds, std::vector{1});
	EXPECT_EQ(old.NewFirstRechargeReceive->at(1), (std::vector{0, 1}));
	EXPECT_EQ(old.CupNum, 1700);
}

TEST_F(PlayerTest, ARankEndsAtItsThreshold) {
	UseTable("ArenaRank", "ID^Rank^UpRank", {"1^0^100", "2^1^300", "3^2^600"});
	Start();
	// Trophies, current rank, last completed rank (0 for none). UpRank is exclusive: 99 is still
	// rank 1, while 100 is rank 2 with rank 1 completed. 650 lies past the last threshold, so it
	// stays in rank 3 and completes it.
	for (const auto [cups, rank, left] : {std::array{99, 1, 0}, {100, 2, 1}, {299, 2, 1}, {650, 3, 3}}) {
		EXPECT_EQ(RankTool::GetMainRank(cups)->ID, rank);
		EXPECT_EQ(RankTool::CalLastRankLevel(cups) ? RankTool::CalLastRankLevel(cups)->ID : 0, left);
	}
}

TEST_F(PlayerTest, FundsPayForPassedLevelsOnTheLinesThatWereBought) {
	UseTable("ActivityFund", "ID^Type", {"1^1", "2^1", "3^1", "9^2"});
	Start();
	Reach(3);
	Me().BuyFund(1, FundLevel::FundBase);
	for (const int level : {1, 2})
		for (const FundLevel line : {FundLevel::FundFree, FundLevel::FundBase}) {
			EXPECT_TRUE(Me().CheckReceiveReward(1));
			Me().ReceiveFundReward(1, level, line);
		}
	EXPECT_EQ(Me().CheckFundBtnState(1), BtnState::HideRedPoint);
	Me().BuyFund(1, FundLevel::FundPremium);
	EXPECT_EQ(Me().CheckFundBtnState(1), BtnState::ShowRedPonit);
	EXPECT_EQ(Me().CheckFundBtnState(2), BtnState::Lock);
	Reach(4);
	// Fund 1 ends with row 3, so passing level 3 unlocks fund 2, whose one row, 9, has nothing to
	// pay yet.
	EXPECT_EQ(Me().CheckFundBtnState(2), BtnState::HideRedPoint);
}

TEST_F(PlayerTest, TheFirstRechargePaysByCalendarDays) {
	// Thirty seconds before a day begins, so adding 60 lands in the next one. Counting 24 hours
	// from the purchase would leave day 1 locked.
	constexpr int64_t beforeMidnight = 20000LL * SecondsPerDay - 30;
	Start();
	TimeManager::SetSeconds(beforeMidnight);
	EXPECT_FALSE(Me().CheckFirstRechargeReceive());
	Me().BuyFirstRecharge(1);
	Me().ReceiveFirstReward(1, 0);
	EXPECT_EQ(Me().CheckReceiveFirstReward(1, 1), FirstRechargeState::Lock);
	TimeManager::SetSeconds(beforeMidnight + 60);
	EXPECT_EQ(Me().CheckReceiveFirstReward(1, 0), FirstRechargeState::Received);
	EXPECT_EQ(Me().CheckReceiveFirstReward(1, 1), FirstRechargeState::CanReceive);
	EXPECT_EQ(Me().CheckReceiveFirstReward(1, 2), FirstRechargeState::Lock);
	Me().ReceiveFirstReward(1, 2);
	EXPECT_TRUE(Me().CheckShowFirstCharge());
	Me().ReceiveFirstReward(1, 1);
	EXPECT_FALSE(Me().CheckShowFirstCharge());
}

TEST_F(PlayerTest, BagsAreDrawnByWeightChanceAndRank) {
	// Bag 1 picks one row by weight: 10 of 40 gives item 11 about 500 times in 2000, and weight 0
	// never gives item 12. Bag 2 has rows of rank 7 alone, which the player is not, so its last
	// row pays. Bag 3 takes RandomType 1 from its index 1 row, though that row itself is skipped
	// for its rank; 10000 is then certain for each row. ContentType 2 opens another bag: bag 2
	// once, then a repeat and bag 3 itself, both refused.
	UseBags({"1^1^1^0^1^11^1^10^-1", "2^1^2^0^1^12^1^0^-1", "3^1^3^0^1^13^1^30^-1", // one pick
			 "4^2^1^0^1^21^1^50^7", "5^2^2^0^1^22^1^50^7",							// of another rank: the last row
			 "6^3^2^0^1^31^2^10000^0", "7^3^1^1^1^32^1^10000^7", "8^3^3^0^4^33^1^10000^-1", // the least index tells how
			 "9^3^4^0^2^2^0^10000^-1", "10^3^5^0^2^2^0^10000^-1", "11^3^6^0^2^3^0^10000^-1"});
	Start();
	RewardMap picks = RewardTools::GetCommonItemDictByDropsNew({{1, 2000}});
	// One standard deviation is about 19, so a tolerance of 80 hardly ever fails by chance.
	EXPECT_NEAR(picks[11], 500, 80);
	EXPECT_EQ(picks[11] + picks[13], 2000);
	EXPECT_EQ(InOrder(RewardTools::CalDropByBagIDNew(3)), (Entries{{31, 2}, {22, 1}}));
	EXPECT_EQ(ErrorsWith("循环引用"), 2) << "the same bag again, and the bag itself";
	EXPECT_TRUE(RewardTools::CalDropByBagIDNew(99).empty());
}

TEST_F(PlayerTest, WhatComesOutOfABoxTakesItsPlace) {
	// Item 100050 is a box that opens bag 9. Two of them add 2 to the 1 of item 100001 already
	// listed, and put 10 of 100004 where the box stood.
	UseTable("Items", "ID^Type^TypePar", {"100001^1^", "100002^1^", "100003^1^", "100004^1^", "100050^100^9"});
	UseBags({"1^9^1^1^1^100004^5^10000^-1", "2^9^2^1^1^100001^1^10000^-1"});
	Start();
	EXPECT_EQ(InOrder(RewardTools::CalRandomItems({{100001, 1}, {100050, 2}, {100003, 3}})),
			  (Entries{{100001, 3}, {100004, 10}, {100003, 3}}));
}

TEST_F(PlayerTest, MapsGrantHeroesAndListsRefuseThem) {
	UseBags({"1^5^1^1^1^100002^5^10000^-1", "2^5^2^1^1^512001^1^10000^-1"});
	Start();
	const auto heroes = [] { return HeroSystemManager::Ins().GetAllUnlockedHeros().size(); };
	const size_t before = heroes();
	// Three draws give 3 times 5 of item 100002; the hero is listed as well, hence size 2, but not
	// created.
	EXPECT_EQ(RewardTools::GetRewardsByBagIDNew(5, "", 3, true).size(), 2u);
	EXPECT_EQ(SimDataManager::Ins().GetResItemNum(100002), 15);
	EXPECT_EQ(heroes(), before);
	RewardTools::ReceiveCommonItemDict(RewardTools::CalDropByBagIDNew(5), "");
	EXPECT_EQ(heroes(), before + 1);
}

TEST_F(PlayerTest, AFeatureIsAnnouncedOnceAndOneWithAPopUpWaitsForIt) {
	// Both open once level 5 is passed. Shop may be shown locked once level 4 is passed, and its
	// IsPopView makes it wait for a flag in FuncPushData too.
	UseTable("SystemUnlock", "ID^SystemUnlock^Type1^Pram1^ShowLockType^ShowLockPram^IsPopView",
			 {"1^Fund^1^5^0^0^0", "2^Shop^1^5^1^4^1"});
	struct Listener {
		std::string heard;
		void Hear(const Struct::SystemFirstUnlock *message) { heard += message->Name; }
	} listener;
	const auto enterScene = [&] {
		VadoZavu::EventMgr().AddListener(EventConfig::SystemUnlockFirst, listener, &Listener::Hear);
		SystemUnlockManager::Ins().EnterScene(nullptr);
	};
	Start();
	Reach(5);
	enterScene();
	SystemUnlockStruct tag;
	EXPECT_FALSE(SystemUnlockManager::Ins().CheckSystemUnlock(PlayerSystemUnlock::Fund, &tag));
	EXPECT_EQ(SystemUnlockManager::SystemUnlockHud(tag), "Opens after level 1-5");
	EXPECT_FALSE(SystemUnlockManager::Ins().CheckSystemCanShow(PlayerSystemUnlock::Fund));
	EXPECT_TRUE(SystemUnlockManager::Ins().CheckSystemCanShow(PlayerSystemUnlock::Shop));

	Reach(6);
	enterScene();
	EXPECT_FALSE(SystemUnlockManager::Ins().CheckSystemUnlock(PlayerSystemUnlock::Shop));
	VadoZavu::DBMgr().Load<FuncPushData>().PushFlag = FuncPushData::Flags{{"SystemUnlock_Shop", true}};
	EXPECT_TRUE(SystemUnlockManager::Ins().CheckSystemUnlock(PlayerSystemUnlock::Shop));
	enterScene();
	Start();
	enterScene();
	// Four scene entries and a restart announce Fund once, as its row ID is kept in
	// SystemUnlockFlag. Shop, with its pop-up, is not announced through this event.
	EXPECT_EQ(listener.heard, "Fund");
	EXPECT_TRUE(Me().PlayerData.SystemUnlockFlag->contains(1));
	// The listener is a local registered with the event manager, so the game stops before it goes
	// out of scope.
	player.Stop();
}
