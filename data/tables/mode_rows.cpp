/*
 * Describes the tables of the competitive modes and ties their columns to the items, monsters,
 * pictures, texts and drop bags they name. ModeTables pairs each row type with its rules, and a
 * rule reaches its column through a member pointer. Where a picture's name is put together from a
 * cell, a function in the unnamed namespace builds the names and asks the check for each.
 */
#include "data/tables/mode_rows.h"

#include "data/system_define.h"
#include "data/tables/battle_rows.h"
#include "data/tables/game_rules.h"
#include "data/tables/hub_enums.h"
#include "data/tables/task_rows.h"

#include <algorithm>

namespace Main {
namespace {

// Windows put the names of a rank's pictures together from its step of the ladder.
void CheckRankPictures(const ArenaRankCfg &row, ContentCheck &check) {
	// This guards the reads of Rank[0] below. Checked doesn't skip empty lists as CheckedEach
	// does, so a row without a rank is refused too.
	if (row.Rank.size() != 2)
		return check.Refuse("a rank is a step of the ladder and a part of it");
	check.NeedPicture(fmt::format("Rank_{}_0", row.Rank[0]));
	// Step 0 has a picture of its own but shares banner and title with step 1. For {0, 1} the
	// names are Rank_0_0, rank_banner_1 and rank_title_1.
	check.NeedPicture(fmt::format("rank_banner_{}", std::max(row.Rank[0], 1)));
	check.NeedPicture(fmt::format("rank_title_{}", std::max(row.Rank[0], 1)));
}

// The same with a box, which can be closed, ready or open.
void CheckBoxPictures(const FightDayCfg &row, ContentCheck &check) {
	// Checked calls this for an empty BoxIcon as well, so each row has to name a box.
	for (const char *state : {"close", "on", "open"})
		check.NeedPicture(fmt::format("{}_{}", row.BoxIcon, state));
}

}

std::vector<TableType> ModeTables() {
	// First marks groups whose leading number is the key, so the numbers after it aren't looked
	// up. Without it, each number in the column has to be a key. Refers lets 0 pass, which leaves
	// PvPRankCfg::SeasonRank free to name no rank, while IsValueOf refuses a 0 that its
	// enumeration lacks. A table without rules is still listed here.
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
			IsPicture(&ArenaRankCfg::RankPicture),
			Checked(&ArenaRankCfg::Rank, CheckRankPictures),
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
			HasLength(&AutoChessRewardCfg::Rank, 2),
			IsDropBag(&AutoChessRewardCfg::Reward),
			Refers<EmailCfg>(&AutoChessRewardCfg::EmailID),
			IsValueOf<EChessRankType>(&AutoChessRewardCfg::Group),
		}),
		DescribeTable<AutoChessWorldRankCfg>(),
		DescribeTable<FightDayCfg>({
			Checked(&FightDayCfg::BoxIcon, CheckBoxPictures),
			Refers<XMonsterCfg>(&FightDayCfg::Monster),
			Refers<XMonsterCfg>(&FightDayCfg::Boss),
			Refers<BattleItemsCfg>(&FightDayCfg::BuffGood),
			Refers<BattleItemsCfg>(&FightDayCfg::BuffBad),
			IsDropBag(&FightDayCfg::Reward),
			IsValueOf<SystemDefine::DailyChallenge::Difficulty>(&FightDayCfg::Difficulty),
		}),
		DescribeTable<FightPastChallengeCfg>({
			IsText(&FightPastChallengeCfg::Name),
			IsText(&FightPastChallengeCfg::LevelName),
			IsPicture(&FightPastChallengeCfg::LevelBg),
			IsPicture(&FightPastChallengeCfg::LevelIcon),
			Refers<BattleItemsCfg>(&FightPastChallengeCfg::LevelBuff),
			Refers<XMonsterCfg>(&FightPastChallengeCfg::Monster),
			Refers<XMonsterCfg>(&FightPastChallengeCfg::BossShow),
			IsDropBag(&FightPastChallengeCfg::Reward),
		}),
		DescribeTable<FightTrialTowerCfg>(),
	};
}

}
