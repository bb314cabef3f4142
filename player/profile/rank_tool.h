// Turns trophies into ranks. A rank ends at its row's threshold: who has exactly that many has left it. Every answer is
// nothing when the table has no such row.
#pragma once

namespace Main {
struct ArenaRankCfg;
struct ArenaRankRewardCfg;
struct AutoChessRankCfg;
}

namespace Main::RankTool {

const ArenaRankCfg *GetMainRank(int cupNum);
const ArenaRankCfg *CalLastRankLevel(int cupNum); // the highest one that has been left
const ArenaRankRewardCfg *GetRankRewardCfg(int seasonId, int rank);

constexpr int NoTier = -1;
int GetRankPre(); // the player's own tier

// Asleep: the game calls none of these.
const AutoChessRankCfg *GetAutoChessRank(int cupNum);

}
