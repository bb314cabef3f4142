#include "data/tables/mode_rows.h"

#include "data/tables/rules.h"

namespace Main {

using JXLite::DescribeTable;

std::vector<JXLite::TableType> ModeTables() {
	return {
		DescribeTable<ArenaSeasonCfg>(),
		DescribeTable<ArenaLevelCfg>(),
		DescribeTable<ArenaRankCfg>(),
		DescribeTable<ArenaRankRewardCfg>(),
		DescribeTable<ArenaChallengeRewardCfg>(),
		DescribeTable<ArenaSeasonPassCfg>(),
		DescribeTable<PvPSeasonCfg>(),
		DescribeTable<PvPLevelCfg>(),
		DescribeTable<PvPRankCfg>(),
		DescribeTable<AutoChessSeasonCfg>(),
		DescribeTable<AutoChessAreaCfg>(),
		DescribeTable<AutoChessRankCfg>(),
		DescribeTable<AutoChessRewardCfg>(),
		DescribeTable<AutoChessWorldRankCfg>(),
		DescribeTable<FightDayCfg>(),
		DescribeTable<FightPastChallengeCfg>(),
		DescribeTable<FightTrialTowerCfg>(),
	};
}

}
