/*
 * Tells for each rank of the ladder whether its reward is locked, open or claimed, and pays it
 * out. The state isn't stored: StateOf works it out from the player's trophies and the list of
 * claimed ranks in the profile. Claim adds to that list, which is what keeps a rank from paying
 * twice.
 */
#include "modes/arena/q3_rank_tools.h"

#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "modes/arena/arena_tools.h"
#include "modes/arena/season_manager.h"
#include "player/profile/player_manager.h"
#include "player/profile/rank_tool.h"
#include "player/rewards/reward_display.h"
#include "services/analytics/change_reasons.h"

#include <algorithm>

namespace Main::Q3RankTools {
namespace {

constexpr size_t RewardsOfARank = 2;

const ArenaRankRewardCfg *RewardRow(int rankId) {
	return RankTool::GetRankRewardCfg(SeasonManager::Ins().RoadSeason(), rankId);
}

RankItemState StateOf(int rankId) {
	const PlayerDB &profile = PlayerManager::Ins().PlayerData;
	// Ids are compared, so they must rise with the trophies. This comes before the look at the
	// claims: a claimed rank shows as locked once the trophies fall below it, and as claimed again
	// when they return.
	if (rankId > ArenaTools::RankIdAt(profile.CupNum))
		return RankItemState::Lock;
	return std::ranges::count(*profile.CupReceiveRankLevels, rankId) ? RankItemState::Receive : RankItemState::Normal;
}

bool CanClaim(int rankId) {
	// A rank without a reward can't be claimed, so it doesn't light the mark for open rewards
	// either.
	return StateOf(rankId) == RankItemState::Normal && !GetRankReward(rankId).empty();
}

}

std::vector<RankItem> GetRankItems() {
	std::vector<RankItem> items;
	// A rank begins where the one before it ends: if the first has an UpRank of 100, the second
	// gets a PreCup of 100. The table has to list the ranks from the lowest up.
	for (const ArenaRankCfg &rank : JXLite::VadoZavu::TableMgr().GetTable<ArenaRankCfg>())
		items.push_back({&rank, StateOf(rank.ID), items.empty() ? 0 : items.back().Config->UpRank});
	return items;
}

RewardMap GetRankReward(int rankId) {
	const ArenaRankRewardCfg *row = RewardRow(rankId);
	if (!row)
		return {};
	// Only the first two entries count; a row with one gives that one.
	return RewardTools::FromPairs(std::span(row->RankReward).first(std::min(row->RankReward.size(), RewardsOfARank)));
}

RewardMap GetSeasonReward(int rankId) {
	const ArenaRankRewardCfg *row = RewardRow(rankId);
	return row ? RewardTools::FromPairs(row->SeasonReward) : RewardMap();
}

bool GetRankCabGetReward() {
	return std::ranges::any_of(JXLite::VadoZavu::TableMgr().GetTable<ArenaRankCfg>(), CanClaim, &ArenaRankCfg::ID);
}

std::vector<RewardShow> Claim(int rankId) {
	if (!CanClaim(rankId))
		return {};
	// Drawn once, and the same result is granted and returned, so the player sees what was really
	// received.
	const RewardMap opened = RewardTools::CalRandomItems(GetRankReward(rankId));
	PlayerManager::Ins().PlayerData.CupReceiveRankLevels.Edit([rankId](auto &claimed) { claimed.push_back(rankId); });
	RewardTools::ReceiveCommonItemDict(opened, JXLite::TAEvents::NewResChangeReason::Q3RankReceive);
	return RewardTools::CommonItemDict2RewardShowList(opened);
}

}
