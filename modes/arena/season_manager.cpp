#include "modes/arena/season_manager.h"

#include "data/records/local_data_manager.h"
#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "hub/main_scene.h"
#include "modes/arena/arena_tools.h"
#include "modes/arena/season_rank_reset_window.h"
#include "modes/arena/season_settlement_window.h"
#include "modes/season_calendar.h"
#include "player/profile/player_manager.h"
#include "player/profile/rank_tool.h"
#include "player/rewards/reward_display.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr int SeasonRankType = 2;

PlayerDB &Profile() {
	return PlayerManager::Ins().PlayerData;
}

}

void SeasonManager::Init() {
	_seasons = SeasonCalendar::ByStart<ArenaSeasonCfg>();
	SeasonData();
}

void SeasonManager::EnterScene(BaseScene *scene) {
	CheckAndSettleSeason();
	if (_untold && dynamic_cast<MainScene *>(scene))
		_showing = ShowResult(*std::exchange(_untold, std::nullopt));
}

const ArenaSeasonCfg *SeasonManager::CurrentSeasonCfg() const {
	return SeasonCalendar::Running(_seasons);
}

const ArenaSeasonCfg *SeasonManager::FindPrevCloseSeasonCfg() const {
	return SeasonCalendar::LastBegun(_seasons);
}

const ArenaSeasonCfg *SeasonManager::FindNextCloseSeasonCfg() const {
	return SeasonCalendar::RunningOrNext(_seasons);
}

int64_t SeasonManager::CurrentEndTimestamp() const {
	const ArenaSeasonCfg *season = CurrentSeasonCfg();
	return season ? SeasonCalendar::EndOf(*season) : 0;
}

int64_t SeasonManager::SecondsLeft() const {
	return std::max<int64_t>(CurrentEndTimestamp() - CommonTools::GetUtcTimeStamp(), 0);
}

int SeasonManager::CupThreshold() {
	int below = 0;
	for (const ArenaRankCfg &rank : VadoZavu::TableMgr().GetTable<ArenaRankCfg>()) {
		if (rank.RankType == SeasonRankType)
			return below;
		below = rank.UpRank;
	}
	return 0;
}

bool SeasonManager::IsJoinSeason() {
	return *Profile().CupNum >= CupThreshold();
}

Main::SeasonData &SeasonManager::SeasonData() {
	return VadoZavu::DBMgr().Load<Main::SeasonData>();
}

// Joining

void SeasonManager::InitSeasonData() {
	const ArenaSeasonCfg *season = CurrentSeasonCfg();
	if (!season || !IsJoinSeason())
		return;
	Main::SeasonData &saved = SeasonData();
	if (saved.SeasonMaxCupNum == 0)
		saved.SeasonMaxCupNum = *Profile().CupNum;
	if (saved.JoinSeasonID != 0)
		return;
	saved.JoinSeasonID = season->ID;
	// The road pays anew in every season, but not below the threshold.
	const int baseRank = ArenaTools::RankIdAt(CupThreshold());
	Profile().CupReceiveRankLevels.Edit(
		[baseRank](auto &claimed) { std::erase_if(claimed, [baseRank](int rank) { return rank >= baseRank; }); });
}

void SeasonManager::NoteTrophies() {
	InitSeasonData();
	if (IsDuringSeason() && IsJoinSeason() && *Profile().CupNum > *SeasonData().SeasonMaxCupNum)
		SeasonData().SeasonMaxCupNum = *Profile().CupNum;
}

// The end of a season

bool SeasonManager::ShouldSeasonSettlement() const {
	const ArenaSeasonCfg *running = CurrentSeasonCfg();
	const int joined = SeasonData().JoinSeasonID;
	return joined != 0 && (!running || running->ID != joined);
}

void SeasonManager::CheckAndSettleSeason() {
	if (!ShouldSeasonSettlement())
		return InitSeasonData();
	_untold = Settle();
	InitSeasonData();
	VadoZavu::DBMgr().CheckSave();
}

SeasonManager::Result SeasonManager::Settle() {
	Main::SeasonData &saved = SeasonData();
	const auto rowAt = [season = *saved.JoinSeasonID](int cups) {
		return RankTool::GetRankRewardCfg(season, ArenaTools::RankIdAt(cups));
	};
	Result result;
	result.bestCups = saved.SeasonMaxCupNum;
	result.lastCups = Profile().CupNum;
	if (const ArenaRankRewardCfg *best = rowAt(result.bestCups))
		result.rewards = RewardTools::CommonItemDict2RewardShowList(RewardTools::FromPairs(best->SeasonReward));
	const ArenaRankRewardCfg *held = rowAt(result.lastCups);
	result.resetCups = held && held->SeasonRank != 0 ? held->SeasonRank : result.lastCups;

	RewardTools::ReceiveCommonItemDict(result.rewards, TAEvents::NewResChangeReason::SeasonSettlement);
	saved.JoinSeasonID = 0;
	saved.SeasonMaxCupNum = 0;
	Profile().CupNum = result.resetCups;
	return result;
}

engine::Task<> SeasonManager::ShowResult(Result result) {
	UIManager &windows = VadoZavu::UIMgr();
	co_await windows.ShowWindowAsync<SeasonSettlementPresenter>(Args(result.bestCups));
	if (!result.rewards.empty())
		co_await RewardPopPresenter::Show(result.rewards);
	const Args trophies(result.lastCups, CupThreshold(), result.resetCups);
	co_await windows.ShowWindowAsync<SeasonRankResetPresenter>(trophies);
}

}
