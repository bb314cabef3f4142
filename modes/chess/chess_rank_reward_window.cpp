/*
 * Lists the reward rows of one ranking type and marks the one that holds the given place. The type
 * picks the texts and filters the table by Group, the same match by which ChessManager mails the
 * rewards.
 */
#include "modes/chess/chess_rank_reward_window.h"

#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "modes/chess/chess_manager.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr int LastOfAll = 1'000'000; // the table's end of the row for all others

// Places 1 to 1 read "1", 4 to 10 read "4~10", and 101 to LastOfAll read "101+".
std::string PlacesText(int first, int last) {
	if (first == last)
		return std::to_string(first);
	return last == LastOfAll ? fmt::format("{}+", first) : fmt::format("{}~{}", first, last);
}

}

void ChessRankRewardPresenter::OnOpened(const Args &args) {
	const auto ranking = args.Get<EChessRankType>(0, EChessRankType::Global);
	const bool isArea = ranking == EChessRankType::Area;
	const std::string areaName = ChessManager::AreaName(ChessManager::Ins().ChessData.CurArenaId);
	SetText("text_title", isArea ? Tr("Q3_Chess_14", areaName) : Tr("Q3_Chess_13"));
	SetText("last_result_text", Tr(isArea ? "Q3_Chess_16" : "Q3_Chess_15"));

	struct Prize {
		int first, last; // places
		std::vector<RewardShow> rewards;
	};
	// Rewards are rolled here and kept by the callback, so filling a row again can't change them.
	std::vector<Prize> prizes;
	for (const AutoChessRewardCfg &row : VadoZavu::TableMgr().GetTable<AutoChessRewardCfg>())
		if (row.Group == static_cast<int>(ranking))
			prizes.push_back({row.Rank.at(0), row.Rank.at(1), RewardTools::RollOnce(row.Reward)});
	FillList("rank_list", prizes.size(), [prizes, place = args.Get<int>(1)](int i, Pane row) {
		const auto &[first, last, rewards] = prizes[i];
		row.SetText("level", PlacesText(first, last));
		// Both ends count, as in the payout. A place below 1 marks nothing.
		row.SetPage("isSelf", place >= 1 && first <= place && place <= last);
		RewardTools::SetRewardList(row, "rewardList_text", rewards);
	});
}

}
