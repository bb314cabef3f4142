/*
 * Finds the rank for a number of trophies and builds the names of a rank's pictures from its tier.
 */
#include "modes/arena/arena_tools.h"

#include "data/tables/mode_rows.h"
#include "player/profile/rank_tool.h"

#include <fmt/format.h>

#include <algorithm>

namespace Main::ArenaTools {

int RankIdAt(int cups) {
	const ArenaRankCfg *rank = RankTool::GetMainRank(cups);
	return rank ? rank->ID : 0;
}

int TierOf(const ArenaRankCfg &rank) {
	return rank.Rank.empty() ? 0 : rank.Rank.front();
}

std::string TierIcon(const ArenaRankCfg &rank) {
	return fmt::format("Rank_{}_0", TierOf(rank));
}

std::string TierBanner(const ArenaRankCfg &rank) {
	// The icon may be Rank_0_0, but the banner and the title begin at 1, so tier 0 borrows theirs.
	return fmt::format("rank_banner_{}", std::max(TierOf(rank), 1));
}

std::string TierTitle(const ArenaRankCfg &rank) {
	return fmt::format("rank_title_{}", std::max(TierOf(rank), 1));
}

}
