/*
 * Deals the daily trial and answers questions about it from a record held in the database. A new
 * day clears that record and, once the mode is unlocked, rolls fresh buffs; monsters, bosses and
 * map wait for a separate call to SetDifficulty. Box states and red dots are worked out on each
 * request from the record and the FightDayCfg row of Normal difficulty, so nothing has to be kept
 * in step with them.
 */
#include "modes/challenge/daily_challenge_manager.h"

#include "data/player_system_unlock.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/va_dozavu.h"
#include "modes/challenge/past_wars_manager.h"
#include "modes/mode_parts.h"
#include "player/rewards/reward_tools.h"
#include "player/tools/random_tools.h"
#include "player/unlock/system_unlock_manager.h"

using namespace JXLite;

namespace Main {
namespace {

using namespace GameConfig::DailyChallengeConfig;
using SystemDefine::BtnState;
using SystemDefine::DailyChallengeState;
using SystemDefine::TaskDefine::TaskBoxState;

bool IsUnlocked() {
	return SystemUnlockManager::Ins().CheckSystemUnlock(SystemDefine::PlayerSystemUnlock::FightDay);
}

// The list must not be empty, and the index is valid only because RandomRange leaves out its upper
// bound: for three entries the call is (0, 3) and the result 0 to 2.
template <class T> const T &AnyOf(const std::vector<T> &list) {
	return list[static_cast<size_t>(CommonTools::RandomRange(0, static_cast<int>(list.size())))];
}

}

DailyChallengeManager::DailyChallengeManager()
	: BaseManager(3), DailyChallengeData(VadoZavu::DBMgr().Load<Main::DailyChallengeData>()) {}

// A new save is dealt its first weather at once, locked or not.
void DailyChallengeManager::Init() {
	// RandomBuff sets this flag with its first deal, so Init leaves a save that has it untouched.
	if (DailyChallengeData.IsChallenged != 0)
		return;
	ResetRecord();
	RandomBuff();
}

void DailyChallengeManager::ResetData() {
	ResetRecord();
	if (IsUnlocked())
		RandomBuff();
}

void DailyChallengeManager::ResetRecord() {
	const FightDayCfg *row = GetCurDifficultyCfg();
	DailyChallengeData.ResetData();
	// One claimed flag for each reward wave, all 0. Without a table row there are none, and
	// GetBoxState then answers Deficiency.
	DailyChallengeData.BoxRewardList = std::vector<int>(row ? row->RewardWave.size() : 0);
}

// Rolling

// One good buff, then a bad one for each difficulty.
void DailyChallengeManager::RandomBuff() {
	// The very first deal is the fixed FirstBuffList; buffs are rolled only from the second deal
	// on.
	if (DailyChallengeData.IsChallenged == 0) {
		DailyChallengeData.BuffList = std::vector(std::begin(FirstBuffList), std::end(FirstBuffList));
		DailyChallengeData.IsChallenged = 1;
		return;
	}
	const FightDayCfg *normal = GetCurDifficultyCfg();
	if (!normal)
		return;
	// The good buff goes in first and the bad ones follow in table order. Each bad pool is
	// filtered against everything picked so far, so a later pick clashes with no earlier one under
	// the Normal row's groups.
	std::vector<int> buffs;
	AddRandomWithoutRepeat(buffs, normal->BuffGood);
	for (const FightDayCfg &row : VadoZavu::TableMgr().GetTable<FightDayCfg>())
		AddRandomWithoutRepeat(buffs, GetClashBuff(buffs, row.BuffBad, normal->ClashSkill));
	DailyChallengeData.BuffList = std::move(buffs);
}

void DailyChallengeManager::SetDifficulty(Difficulty difficulty) {
	const FightDayCfg *row = GetCfgByDifficulty(difficulty);
	if (!row)
		return;
	RandomMonster(*row);
	RandomBoss(*row);
	RandomMap();
	DailyChallengeData.ChallengeLevel = *VadoZavu::DBMgr().Load<LevelData>().CurrentLevel;
}

void DailyChallengeManager::RandomMonster(const FightDayCfg &row) {
	// Takes one whole group of monsters; if the row has no groups, the former list stays.
	if (!row.Monster.empty())
		DailyChallengeData.MonsterList = AnyOf(row.Monster);
}

void DailyChallengeManager::RandomBoss(const FightDayCfg &row) {
	// A group whose bosses have all been picked already adds none, so the list can be shorter than
	// the number of groups.
	std::vector<int> bosses;
	for (const std::vector<int> &group : row.Boss)
		AddRandomWithoutRepeat(bosses, group);
	DailyChallengeData.BossList = std::move(bosses);
}

void DailyChallengeManager::RandomMap() {
	if (const auto &maps = VadoZavu::TableMgr().GetTable<MapTitleCfg>(); !maps.empty())
		DailyChallengeData.MapLevelID = AnyOf(maps.Rows()).ID;
}

void DailyChallengeManager::AddRandomWithoutRepeat(std::vector<int> &list, std::vector<int> randomList) {
	// With 1 and 2 in the list and a pool of 2 and 3, just 3 is left to pick.
	std::erase_if(randomList, [&](int id) { return std::ranges::count(list, id) > 0; });
	if (!randomList.empty())
		list.push_back(AnyOf(randomList));
}

std::vector<int> DailyChallengeManager::GetClashBuff(const std::vector<int> &buffList, std::vector<int> addList,
													 const std::vector<std::vector<int>> &clashBuff) {
	// Example: 5 is in force, the groups are {5, 8} and {9, 10}, and 8 and 9 are offered. The
	// first group holds 5, so 8 goes; the second holds nothing in force, so 9 stays.
	for (const std::vector<int> &group : clashBuff)
		if (std::ranges::find_first_of(group, buffList) != group.end())
			std::erase_if(addList, [&](int id) { return std::ranges::count(group, id) > 0; });
	return addList;
}

// Tries

DailyChallengeState DailyChallengeManager::GetChallengeState() const {
	// Tries in hand come first: one more is for sale only when none is left and BuyTimes is below
	// its limit.
	if (DailyChallengeData.ChallengeTimes >= 1)
		return DailyChallengeState::Challengeable;
	return DailyChallengeData.BuyTimes < ExtraDailyChallengTimes ? DailyChallengeState::Purchasable
																 : DailyChallengeState::UnChallengeable;
}

bool DailyChallengeManager::Challenge() {
	// The number of tries left is not looked at here, so the caller must first have got
	// Challengeable from GetChallengeState.
	if (!ModeParts::CheckLineup())
		return false;
	DailyChallengeData.ChallengeTimes -= 1;
	return true;
}

void DailyChallengeManager::AddExtraTry() {
	// Diamonds and adverts both end here, so they share the one limit on BuyTimes.
	DailyChallengeData.ChallengeTimes += 1;
	DailyChallengeData.BuyTimes += 1;
}

// Boxes

TaskBoxState DailyChallengeManager::GetBoxState(size_t index) const {
	const FightDayCfg *row = GetCurDifficultyCfg();
	if (!row || index >= row->RewardWave.size() || index >= DailyChallengeData.BoxRewardList->size())
		return TaskBoxState::Deficiency;
	if (DailyChallengeData.BoxRewardList->at(index) == 1)
		return TaskBoxState::Opened;
	// Reaching the threshold is enough: with waves of 5, 10 and 15 and a score of 10, the first
	// two boxes can be opened and the third can't.
	return DailyChallengeData.Score < row->RewardWave[index] ? TaskBoxState::Deficiency : TaskBoxState::Available;
}

std::vector<RewardShow> DailyChallengeManager::GetBoxReward(Difficulty difficulty, size_t index) {
	const FightDayCfg *row = GetCfgByDifficulty(difficulty);
	return row && index < row->Reward.size() ? RewardTools::RollOnce(row->Reward[index]) : std::vector<RewardShow>();
}

// Red dots

BtnState DailyChallengeManager::CheckDailyChallengeState() const {
	if (!IsUnlocked())
		return BtnState::Lock;
	return IsShowShopRedDot() ? BtnState::ShowRedPonit : BtnState::HideRedPoint;
}

// The dot goes by the best wave, where the boxes themselves go by the score.
bool DailyChallengeManager::IsShowShopRedDot() const {
	const FightDayCfg *row = GetCurDifficultyCfg();
	if (!row || DailyChallengeData.ChallengeTimes == FreeDailyChallengTimes)
		return true;
	const std::vector<int> &claimed = *DailyChallengeData.BoxRewardList;
	for (size_t i = 0; i < std::min(claimed.size(), row->RewardWave.size()); ++i)
		if (claimed[i] == 0 && DailyChallengeData.MaxLayer >= row->RewardWave[i])
			return true;
	return false;
}

BtnState DailyChallengeManager::CheckChallengBtnState() const {
	const BtnState daily = CheckDailyChallengeState();
	const bool haveWarsNews = PastWarsManager::Ins().CheckCurState() == BtnState::ShowRedPonit;
	// The past wars can only turn a hidden dot into a shown one; a locked trial stays Lock
	// whatever they report.
	return daily == BtnState::HideRedPoint && haveWarsNews ? BtnState::ShowRedPonit : daily;
}

const FightDayCfg *DailyChallengeManager::GetCfgByDifficulty(Difficulty difficulty) {
	const auto &rows = VadoZavu::TableMgr().GetTable<FightDayCfg>().Rows();
	const auto row = std::ranges::find(rows, static_cast<int>(difficulty), &FightDayCfg::Difficulty);
	// Points into the loaded table, so the caller doesn't own it, and is null when no row has this
	// difficulty.
	return row == rows.end() ? nullptr : &*row;
}

}
