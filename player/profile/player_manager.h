#pragma once

#include "data/system_define.h"
#include "data/tables/hub_enums.h"
#include "framework/base_manager.h"
#include "player/profile/player_db.h"

#include <chrono>

namespace Main {

class IntradayData;
struct PlayerIconCfg;

enum class ECommonActivityType { Relic = 1, Carnival = 2 };
enum class FirstRechargeState { CanReceive = 0, Lock = 1, Received = 2 };

// Answers what screens ask about the player, and keeps the profile's rules: the new day, the name, the avatars, the
// tallies that tasks measure, and what was bought once and pays out over time.
class PlayerManager : public BaseManager<PlayerManager> {
public:
	PlayerManager(); // needs the open database

	PlayerDB &PlayerData;
	Main::IntradayData &IntradayData;

	void Init() override;
	void DailyChange();	  // the clock calls it, before all other resets
	void ChangeAccount(); // deletes the saves and ends the game
	void RefreshCityFirstRecharge();
	void RefreshSettingBtn();

	// Facts
	const std::string &GetPlayerName(); // makes one at the first call; may hold what looks like mark-up
	int GetLv() const { return PlayerData.Lv; }
	int GetTickLimit() const;
	int GetHeroLvSum() const; // of the lineup
	int64_t GetRegistTimestamp();
	bool CheckGuideComplete(int guideId) const { return PlayerData.CheckConditionGuideId(guideId); }
	bool CanReceiveAnnouncementReward(); // never for the version on which the player began
	bool CanReceiveVersionPreviewReward() const;

	// The seven evenings begin at registration, however late they are unlocked.
	std::chrono::seconds GetSevenTime();
	void SetSevenUnlockTime(bool isNow);
	void ResetSevenActivityShowTime();

	// Avatars and their frames (player_avatars.cpp). A choice that the table lacks reads as the default.
	const PlayerIconCfg *GetDefaultAvatar(PlayerInfoDefine::PlayerIconType type) const;
	const PlayerIconCfg *GetPlayerAvatar();
	const PlayerIconCfg *GetPlayerAvatarFrame();
	void UnlockAvatar(int id);
	bool IsUnlockAvatar(int id) const { return PlayerData.UnlockAvatarList->contains(id); }
	bool IsNewUnlockAvatar(int id) const { return PlayerData.NewUnlockAvatarList->contains(id); }
	void RemoveNewUnlockAvatar(int id);
	void UpdateAvatorUnlockState();

	// Tallies by id (player_tallies.cpp). Asking makes the entry; the Update operations answer the new value.
	int GetGiftTimes(int giftId);
	int GetExchangeTimes(int exId);
	int GetActivityStartTime(ECommonActivityType actType) const;
	int UpdateGetItmesNum(int id, int add) { return PlayerDB::AddTo(PlayerData.GetItmesNum, id, add); }
	int UpdateCostItmesNum(int id, int add) { return PlayerDB::AddTo(PlayerData.CostItemsNum, id, add); }
	int UpdateOpenTreasureBox(int id, int add) { return PlayerDB::AddTo(PlayerData.OpenTreasureBoxTimes, id, add); }
	int UpdateDailyRechage(int amount);
	int UpdateGiftTimes(int giftId, int num); // sets, and doesn't add
	void UpdateOldGift(int giftID);

	// Growth funds, the first recharge and the limited gift (player_purchases.cpp)
	bool CheckFundBuy(int type, SystemDefine::FundLevel level) const;
	void BuyFund(int type, SystemDefine::FundLevel level);
	void ReceiveFundReward(int type, int passLv, SystemDefine::FundLevel level);
	bool CheckReceiveReward(int type) const;
	SystemDefine::BtnState CheckFundBtnState(int type) const;
	int GetOpenFundViewType() const;
	void BuyFirstRecharge(int id);
	void ReceiveFirstReward(int id, int day); // days count from 0, the day of the purchase
	FirstRechargeState CheckReceiveFirstReward(int id, int day) const;
	bool CheckFirstRechargeReceive(int id = 1) const;
	bool CheckShowFirstCharge() const;
	void ResetFirstShowTime();

	// Asleep: the game calls none of these.
	int GetEXP() const;
	void ClearNewUnlockAvatar() { PlayerData.NewUnlockAvatarList = PlayerDB::IdSet(); }
	int GetAcquiredItemsNum(int id);
	int GetCostItemsNum(int id);
	int GetPayAdTimes(int type);
	int GetCollectTimes(int id); // here and in the next two, 0 asks for the sum of all
	int GetOpenTreasureBox(int id);
	int GetHeroUpgradeTimes(int id);
	int UpdateHeroUpgradeTimes(int type, int add) { return PlayerDB::AddTo(PlayerData.HeroUpgradeTimes, type, add); }
	int UpdatePetUpgradeTimes(int type) { return PlayerDB::AddTo(PlayerData.PetUpgradeTimes, type, 1); }
	void UpdateFruitComposeTimes(const PlayerDB::Counts &fruits);
	int UpdatePayAdTimes(int type, int num); // these three set, and don't add
	int UpdateExchangeTimes(int exId, int num);
	int SetActivityStartTime(ECommonActivityType actType, int time); // -1: now
	bool CheckPotatoGiftShow() const;

private:
	void InitRegistTime();
	void ResetPlayerDataDaily();
	const PlayerIconCfg *ChosenIcon(Property<int> &choice, PlayerInfoDefine::PlayerIconType type,
									const char *complaint);
};

inline PlayerDB &Profile() {
	return PlayerManager::Ins().PlayerData;
}

}
