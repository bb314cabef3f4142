#pragma once

#include "data/records/data_block.h"

namespace Main {

// What tells a card that was bought while the machine's clock was wrong. Unix seconds.
struct MonthCardHistory {
	int64_t Start = 0;						 // extensions don't change it
	int64_t PastStart = 0, PastDeadline = 0; // of the card before it
	int64_t PulledBack = 0;					 // by so many seconds, since it began on a day yet to come
};
BOOST_DESCRIBE_STRUCT(MonthCardHistory, (), (Start, PastStart, PastDeadline, PulledBack))

// The player's profile: who they are, what they have done, and what they have taken today. Saves rely on every name in
// it, misspelled or unused.
class PlayerDB : public DataBlock {
public:
	using Counts = OrderedMap<int, int>;
	using IdSet = OrderedMap<int, bool>; // its values are all true
	using IdLists = OrderedMap<int, std::vector<int>>;
	using DateList = std::vector<int>; // year, month, day, hour, minute, second; empty: never

	PlayerDB();

	// Name, level and look
	Property<std::string> NickName{*this, "NickName"}; // empty until somebody asks for it
	Property<int> ChangeNameTimes{*this, "ChangeNameTimes"};
	Property<int> AvatarID{*this, "AvatarID"}; // 0: none chosen yet
	Property<int> AvatarFrameID{*this, "AvatarFrameID"};
	Property<IdSet> UnlockAvatarList{*this, "UnlockAvatarList"};
	Property<IdSet> NewUnlockAvatarList{*this, "NewUnlockAvatarList"}; // not looked at yet
	Property<int> Lv{*this, "Lv", 1};
	Property<DateList> RegistTime{*this, "RegistTime"};
	Property<int> IsOldUser{*this, "IsOldUser", -1}; // -1: not decided yet
	Property<int> IsGetOldUserReward{*this, "IsGetOldUserReward"};

	// Days
	Property<int> LastLoginTime{*this, "LastLoginTime", -1}; // a day number
	Property<int> LoginDays{*this, "LoginDays"};
	Property<int> ShowAnnouncement{*this, "ShowAnnouncement", 1};

	// What was taken of today's allowances
	Property<int> AdDimondTimes{*this, "AdDimondTimes"};
	Property<int> FreeDimondTimes{*this, "FreeDimondTimes"};
	Property<int> FreeGoldTimes{*this, "FreeGoldTimes"};
	Property<int> AdGoldTimes{*this, "AdGoldTimes"};
	Property<int> AdTicketTimes{*this, "AdTicketTimes"};
	Property<int> BuyTicketWithDiamondTimes{*this, "BuyTicketWithDiamondTimes"};
	Property<int> BuyAreneTicketWithDiamondTimes{*this, "BuyAreneTicketWithDiamondTimes"};

	// Tallies of a lifetime. Tasks compare them with IntradayData, their copy from the start of the day.
	Property<int> ChallengeTimes{*this, "ChallengeTimes"};
	Property<int> CompleteTimes{*this, "CompleteTimes"};
	Property<int> KillMonsterNum{*this, "KillMonsterNum"};
	Property<int> BuyShopGoogdsTimes{*this, "BuyShopGoogdsTimes"};
	Property<int> WatchAdvertisementTimes{*this, "WatchAdvertisementTimes"};
	Property<int> DailyChallengeTimes{*this, "DailyChallengeTimes"};
	Property<int> PatrolTimes{*this, "PatrolTimes"};
	Property<int> HeroCombineTimes{*this, "HeroCombineTimes"};
	Property<int> RechageAmount{*this, "RechageAmount"};
	Property<Counts> DailyRechage{*this, "DailyRechage"}; // by day number
	Property<Counts> GetItmesNum{*this, "GetItmesNum"};
	Property<Counts> CostItemsNum{*this, "CostItemsNum"};
	Property<Counts> OpenTreasureBoxTimes{*this, "OpenTreasureBoxTimes"};
	Property<Counts> HeroUpgradeTimes{*this, "HeroUpgradeTimes"};
	Property<Counts> PetUpgradeTimes{*this, "PetUpgradeTimes"};
	Property<Counts> FruitComposeTimes{*this, "FruitComposeTimes"};
	Property<Counts> HeroComposeTimes{*this, "HeroComposeTimes"};
	Property<Counts> CollectResTimes{*this, "CollectResTimes"};

	// Gift packs, exchanges and activities
	Property<Counts> GiftTimes{*this, "GiftTimes"};
	Property<Counts> ExchangeTimes{*this, "ExchangeTimes"};
	Property<Counts> ActivitStartTime{*this, "ActivitStartTime"};
	Property<Counts> PayAdTimes{*this, "PayAdTimes"};
	Property<Counts> GiftPackLoopDict{*this, "GiftPackLoopDict"};
	Property<Counts> GiftPackRefreshCountDict{*this, "GiftPackRefreshCountDict"};
	Property<std::vector<int>> OldGift{*this, "OldGift"}; // seen already
	Property<std::vector<int>> ChapterAchievement{*this, "ChapterAchievement"};
	Property<DateList> SevenUnlockTime{*this, "SevenUnlockTime"};
	Property<DateList> SevenActivityPopTime{*this, "SevenActivityPopTime"};
	Property<OrderedMap<std::string, int>> EndlessGift{*this, "EndlessGift"};
	Property<std::vector<int>> EndlessGiftStartTime{*this, "EndlessGiftStartTime"};

	// First recharge
	Property<std::vector<int>> NewFirstRechargeBuyIds{*this, "NewFirstRechargeBuyIds"};
	Property<IdLists> NewFirstRechargeBuyTime{*this, "NewFirstRechargeBuyTime"};
	Property<IdLists> NewFirstRechargeReceive{*this, "NewFirstRechargeReceive"}; // days taken, from 0
	Property<DateList> FirstRechargePopTime{*this, "FirstRechargePopTime"};
	Property<bool> IsFirstRecharge{*this, "IsFirstRecharge"}; // these three only before version 3
	Property<DateList> FirstRechargeTime{*this, "FirstRechargeTime"};
	Property<std::vector<int>> FirstRechargeReceive{*this, "FirstRechargeReceive"};

	// Funds and the limited gift
	Property<IdLists> AllFundBuy{*this, "AllFundBuy"};							// lines bought, by fund type
	Property<OrderedMap<int, IdLists>> AllFundReceive{*this, "AllFundReceive"}; // lines taken, by type and level
	Property<DateList> PotatoGiftPopTime{*this, "PotatoGiftPopTime"};
	Property<int> IsPotatoGiftBuy{*this, "IsPotatoGiftBuy"};

	// Month cards; times are Unix seconds
	Property<int64_t> DiamondMonthCardDeadline{*this, "DiamondMonthCardDeadline"}; // 0: never owned
	Property<int64_t> AdMonthCardDeadline{*this, "AdMonthCardDeadline"};
	Property<int64_t> LastDiamondMonthCardReceiveTime{*this, "LastDiamondMonthCardReceiveTime"};
	Property<MonthCardHistory> DiamondMonthCardHistory{*this, "DiamondMonthCardHistory"};
	Property<int64_t> LastExtraCupReceiveTime{*this, "LastExtraCupReceiveTime"};
	Property<int> ExtraCupReceiveCount{*this, "ExtraCupReceiveCount"};
	Property<int64_t> LastFailedCupProtectTime{*this, "LastFailedCupProtectTime"};
	Property<int> FailedCupProtectCount{*this, "FailedCupProtectCount"};
	Property<int> ChessVipCount{*this, "ChessVipCount"};

	// Trophies
	Property<int> CupNum{*this, "CupNum", 0, &ReportTrophies};
	Property<int> MaxCupNum{*this, "MaxCupNum"};
	Property<int> CupAddNum{*this, "CupAddNum"}; // won or lost, but not shown yet
	Property<std::vector<int>> CupReceiveRankLevels{*this, "CupReceiveRankLevels"};
	Property<int> LuckyPoint{*this, "LuckyPoint"}; // the opponent's difficulty
	Property<int> AutoChessCupNum{*this, "AutoChessCupNum", 0, &ReportTrophies};
	Property<int> AutoChessPlayTimes{*this, "AutoChessPlayTimes"};
	Property<int> CombatFailCount{*this, "CombatFailCount"};

	// Guide, unlocks and flags
	Property<std::vector<int>> ConditionGuideIds{*this, "ConditionGuideIds"};
	Property<IdSet> SystemUnlockFlag{*this, "SystemUnlockFlag"};
	Property<int> IsFirstCombatComplete{*this, "IsFirstCombatComplete"};
	Property<bool> IsCodeDiscardClick{*this, "IsCodeDiscardClick"};
	Property<OrderedMap<std::string, int>> MailSeenList{*this, "MailSeenList"};
	Property<Counts> BuildingRedDot{*this, "BuildingRedDot"};
	Property<bool> CanPetShow{*this, "CanPetShow"};
	Property<std::vector<int>> GetCodeIds{*this, "GetCodeIds"};

	// Versions, as "major.minor", and the speed of battles
	Property<std::optional<std::string>> NewPlayerVersion{*this, "NewPlayerVersion"};
	Property<std::optional<std::string>> AnnouncementRewardVersion{*this, "AnnouncementRewardVersion"};
	Property<std::optional<std::string>> VersionPreviewRewardVersion{*this, "VersionPreviewRewardVersion"};
	Property<int> SpeedIndex{*this, "SpeedIndex"};

	Property<std::vector<std::string>> PaidOrders{*this, "PaidOrders"}; // see Order::HasReceipt

	void AddConditionGuideId(int id);
	bool CheckConditionGuideId(int id) const;

	void SetGiftPackLoop(int id, int loop);
	int GetGiftPackLoop(int id) const { return CountOf(GiftPackLoopDict, id); }
	void AddGiftPackRefreshCount(int id) { AddTo(GiftPackRefreshCountDict, id, 1); }
	int GetGiftPackRefreshCount(int id) const { return CountOf(GiftPackRefreshCountDict, id); }

	float GetCurTimeSpeed() const;

	int GetCompatibleVer() const override { return 3; }
	bool OnCompatible(const JXLite::Json &json, int oldVer) override;

	static int CountOf(const Counts &counts, int id);				// 0 without an entry
	static int AddTo(Property<Counts> &counts, int id, int amount); // stops at the largest int; answers the new count

	// Asleep: the game calls none of these.
	float GetCurShowSpeed() const;
	void SwitchSpeed();

private:
	static void ReportTrophies(const int &trophies);
};

}
