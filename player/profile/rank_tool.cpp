/*
 * Finds rank rows by trophies, or by season and rank. The searches by trophies stop at the first
 * row that settles the answer, so they need tables in rising order of threshold.
 */
#include "player/profile/rank_tool.h"

#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/profile/player_manager.h"

using JXLite::VadoZavu;

namespace Main::RankTool {
namespace {

// With thresholds 100, 200 and 300, 100 trophies give the second row, and 500 give the last, since
// no row lies beyond it.
template <class Row> const Row *RankAt(int cupNum, int Row::*threshold) {
	const std::vector<Row> &rows = VadoZavu::TableMgr().GetTable<Row>().Rows();
	for (const Row &row : rows)
		if (row.*threshold > cupNum)
			return &row;
	return rows.empty() ? nullptr : &rows.back();
}

}

const ArenaRankCfg *GetMainRank(int cupNum) {
	return RankAt(cupNum, &ArenaRankCfg::UpRank);
}

const ArenaRankCfg *CalLastRankLevel(int cupNum) {
	// Stays null below the first threshold. With 100, 200 and 300, 250 trophies give the row of
	// 200.
	const ArenaRankCfg *left = nullptr;
	for (const ArenaRankCfg &row : VadoZavu::TableMgr().GetTable<ArenaRankCfg>()) {
		if (row.UpRank > cupNum)
			break;
		left = &row;
	}
	return left;
}

const ArenaRankRewardCfg *GetRankRewardCfg(int seasonId, int rank) {
	for (const ArenaRankRewardCfg &row : VadoZavu::TableMgr().GetTable<ArenaRankRewardCfg>())
		if (row.ArenaSeasonID == seasonId && row.ArenaRankID == rank)
			return &row;
	return nullptr;
}

const AutoChessRankCfg *GetAutoChessRank(int cupNum) {
	return RankAt(cupNum, &AutoChessRankCfg::Rank);
}

int GetRankPre() {
	const ArenaRankCfg *rank = GetMainRank(PlayerManager::Ins().PlayerData.CupNum);
	return rank && !rank->Rank.empty() ? rank->Rank.front() : NoTier;
}

}
