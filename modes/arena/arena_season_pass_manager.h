#pragma once

#include <map>

#include "data/records/modes/competitive_data.h"
#include "data/system_define.h"
#include "engine/core/living.h"
#include "framework/base_manager.h"
#include "player/rewards/pass_ledger.h"
#include "player/rewards/reward_tools.h"

namespace Main {

struct ArenaSeasonPassCfg;
struct OrderExtData;

enum class ArenaSeasonPassLevel { SeasonPassFree = 0, SeasonPassBase = 1 }; // the grades of a level's rewards
// 1, 5 and 10 levels for diamonds; 10 for money
enum class ArenaSeasonPassBuyLv { Level1 = 1, Level2 = 2, Level3 = 3, Level4 = 4 };
using ArenaSeasonPassState = PassState;

// The pass of the running arena season. Flames that the player holds turn into levels by themselves, and each level
// has a reward for all and one for those who bought the pass. With its season it ends, flames and all.
class ArenaSeasonPassManager : public BaseManager<ArenaSeasonPassManager>, public engine::Living {
public:
	using Grade = ArenaSeasonPassLevel;
	using Levels = std::map<int, const ArenaSeasonPassCfg *>;
	static constexpr Grade Grades[] = {Grade::SeasonPassFree, Grade::SeasonPassBase};

	struct Progress {
		int held = 0, needed = 0; // flames, towards the next level
	};

	ArenaSeasonPassManager() : BaseManager(34) {}

	void Init() override;
	void EnterScene(JXLite::BaseScene *) override { CheckUpdateSeason(); }
	void OnUpdate() override;
	void ResetDaily() { Data().TodayExpNum = 0; }
	static void ResetActivityItem(int seasonId); // takes that season's flames away

	static ArenaSeasonPassData &Data();
	bool CheckSeasonOpen() const { return OpenSeason() != ArenaSeasonPassData::NoSeason; }
	const Levels &GetCurSeasonCfgs() const; // none while the pass is closed
	Progress GetProgress() const;
	SystemDefine::BtnState CheckSeasonBtnState() const;
	static void RefreshSeasonState(); // of the city's button
	void TrackExpGain(int itemId, int num, std::string_view reason) const;

	// Rewards
	static PassLedger<ArenaSeasonPassData, Grade> Ledger() { return PassLedger<ArenaSeasonPassData, Grade>(Data()); }
	static bool CheckSeasonBuy(Grade grade) { return Ledger().Owns(grade); }
	static ArenaSeasonPassState StateOf(int level, Grade grade) { return Ledger().StateOf(level, grade); }
	static RewardMap RewardsOf(const ArenaSeasonPassCfg &level, Grade grade);
	bool CanReceiveAt(int level) const;
	bool CheckReceiveReward() const;
	static void ReceiveReward(int level, Grade grade) { Ledger().NoteClaimed(level, grade); } // the window grants

	// Purchases
	bool IsAtLastLevel() const;
	static int GetBuyLvNeedDiamond(ArenaSeasonPassBuyLv type);
	static bool CheckBuyLvNeedDiamondState(ArenaSeasonPassBuyLv type); // the player has so many
	static int GetMoneyBuyLvRemainTimes() { return 1 - *Data().MoneyBuyTimes; }
	void CheckBuyLv(ArenaSeasonPassBuyLv type); // raises the level; the price is the caller's matter
	static void BuySeasonPass(Grade grade) { Ledger().NoteBought(grade); }
	static bool Delivery(const OrderExtData &good);

private:
	int OpenSeason() const;
	void CheckUpdateSeason();
	void RefreshSeasonExp();
	void TrackLevel(int changeType) const;

	std::map<int, Levels> _seasons;
	int64_t _checkedAt = 0; // the second of the game clock
};

}
