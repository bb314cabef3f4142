/*
 * Puts the challenge's fields back for a new day, leaving IsChallenged and BuffList as they are.
 */
#include "data/records/modes/daily_challenge_data.h"

namespace Main {

void DailyChallengeData::ResetData() {
	Score = 0;
	MaxLayer = 0;
	ChallengeTimes = GameConfig::DailyChallengeConfig::FreeDailyChallengTimes;
	BuyTimes = 0;
	ChallengeLevel = 0;
	MapLevelID = 0;
	for (auto *list : {&BoxRewardList, &MonsterList, &BossList})
		*list = std::vector<int>();
}

}
