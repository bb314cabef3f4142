/*
 * Lists the season reward of each rank by walking the rank table backwards, and marks the row
 * whose rank equals the one PvPManager holds for the player. The rewards are worked out once per
 * opening, before any row is filled.
 */
#include "modes/pvp/pvp_season_reward_window.h"

#include <ranges>

#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "modes/pvp/pvp_manager.h"
#include "player/rewards/reward_display.h"

using namespace JXLite;

namespace Main {

void PvPSeasonRewardPresenter::OnOpened(const Args &) {
	std::vector<std::pair<int, std::vector<RewardShow>>> ranks;
	for (const PvPRankCfg &rank : VadoZavu::TableMgr().GetTable<PvPRankCfg>().Rows() | std::views::reverse)
		ranks.emplace_back(rank.ID, RewardTools::RollOnce(rank.SeasonReward));
	// The list is captured by value, so the filler doesn't depend on this local outliving the
	// call.
	FillList("rank_list", ranks.size(), [ranks](int i, Pane row) {
		const auto &[rank, rewards] = ranks[i];
		row.SetPage("isSelf", rank == PvPManager::Ins().PvpOutsidersData.Rank);
		row.SetIcon("level", PvPManager::GetPvPRankLevelIcon(rank));
		row.SetText("level_name", PvPManager::GetPvPRankLevelLanguage(rank));
		RewardTools::SetRewardList(row, "rewardList_text", rewards);
	});
}

}
