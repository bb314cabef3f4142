#include "data/tables/mode_rows.h"

#include "data/tables/game_rules.h"
#include "data/tables/task_rows.h"

namespace Main {

std::vector<TableType> ModeTables() {
	return {
		DescribeTable<ArenaSeasonCfg>({
			IsText(&ArenaSeasonCfg::NameKey),
			Refers<ItemsCfg>(&ArenaSeasonCfg::ExpItem),
			IsPicture(&ArenaSeasonCfg::ShowCharacterPic),
		}),
		DescribeTable<ArenaLevelCfg>(),
		DescribeTable<ArenaRankCfg>({
			IsText(&ArenaRankCfg::NameKey),
			Refers<CardTribeCfg>(&ArenaRankCfg::UnlockHero),
		}),
		DescribeTable<ArenaRankRewardCfg>({
			Refers<ArenaSeasonCfg>(&ArenaRankRewardCfg::ArenaSeasonID),
			Refers<ArenaRankCfg>(&ArenaRankRewardCfg::ArenaRankID),
			Refers<ItemsCfg>(&ArenaRankRewardCfg::RankReward, First),
			Refers<ItemsCfg>(&ArenaRankRewardCfg::SeasonReward, First),
		}),
		DescribeTable<ArenaChallengeRewardCfg>(),
		DescribeTable<ArenaSeasonPassCfg>({
			Refers<ArenaSeasonCfg>(&ArenaSeasonPassCfg::SeasonId),
			Refers<ItemsCfg>(&ArenaSeasonPassCfg::Need, First),
			IsReward(&ArenaSeasonPassCfg::Free, First),
			IsReward(&ArenaSeasonPassCfg::Base, First),
		}),
		DescribeTable<PvPSeasonCfg>({
			IsText(&PvPSeasonCfg::NameKey),
		}),
		DescribeTable<PvPLevelCfg>(),
		DescribeTable<PvPRankCfg>({
			IsText(&PvPRankCfg::NameKey),
			IsPicture(&PvPRankCfg::RankIcon),
			IsDropBag(&PvPRankCfg::RankReward),
			IsDropBag(&PvPRankCfg::SeasonReward),
			Refers<PvPRankCfg>(&PvPRankCfg::SeasonRank),
		}),
		DescribeTable<AutoChessSeasonCfg>({
			IsText(&AutoChessSeasonCfg::NameKey),
		}),
		DescribeTable<AutoChessAreaCfg>({
			IsText(&AutoChessAreaCfg::Language),
		}),
		DescribeTable<AutoChessRankCfg>(),
		DescribeTable<AutoChessRewardCfg>({
			IsDropBag(&AutoChessRewardCfg::Reward),
			Refers<EmailCfg>(&AutoChessRewardCfg::EmailID),
		}),
		DescribeTable<AutoChessWorldRankCfg>(),
		DescribeTable<FightDayCfg>(),
		DescribeTable<FightPastChallengeCfg>(),
		DescribeTable<FightTrialTowerCfg>(),
	};
}

}
