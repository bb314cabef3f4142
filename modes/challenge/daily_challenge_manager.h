#pragma once

#include <string>
#include <vector>

#include "data/records/modes/daily_challenge_data.h"
#include "data/records/reward_show.h"
#include "framework/base_manager.h"

namespace Main {

struct FightDayCfg;

// Tonight's trial: each day rolls its weather, monsters, bosses and map, and gives two tries and three boxes. A start
// uses up a try and begins no battle, so the score stays 0; that is why its row of SystemUnlock keeps it locked.
class DailyChallengeManager : public BaseManager<DailyChallengeManager> {
public:
	using Difficulty = SystemDefine::DailyChallenge::Difficulty;

	DailyChallengeManager(); // needs the open database

	Main::DailyChallengeData &DailyChallengeData;

	void Init() override;
	void ResetData(); // for a new day

	// Rolling
	void RandomBuff();
	void SetDifficulty(Difficulty difficulty); // rolls monsters, bosses and map
	// Appends one of `randomList` that `list` lacks, if there is one.
	static void AddRandomWithoutRepeat(std::vector<int> &list, std::vector<int> randomList);
	// `addList` without the buffs that share a group of `clashBuff` with one of `buffList`.
	static std::vector<int> GetClashBuff(const std::vector<int> &buffList, std::vector<int> addList,
										 const std::vector<std::vector<int>> &clashBuff);

	// Tries
	SystemDefine::DailyChallengeState GetChallengeState() const;
	bool Challenge(); // takes a try, unless the lineup has a gap
	void AddExtraTry();

	// Boxes
	SystemDefine::TaskDefine::TaskBoxState GetBoxState(size_t index) const;
	static std::vector<RewardShow> GetBoxReward(Difficulty difficulty, size_t index); // a fresh roll, not granted

	// Red dots
	SystemDefine::BtnState CheckDailyChallengeState() const;

	static const FightDayCfg *GetCfgByDifficulty(Difficulty difficulty);
	static const FightDayCfg *GetCurDifficultyCfg() { return GetCfgByDifficulty(Difficulty::Normal); }

	// Asleep: the game calls none of these.
	SystemDefine::BtnState CheckChallengBtnState() const; // of this and the past wars together

private:
	void ResetRecord();
	void RandomMonster(const FightDayCfg &row);
	void RandomBoss(const FightDayCfg &row);
	void RandomMap();
	bool IsShowShopRedDot() const;
};

}
