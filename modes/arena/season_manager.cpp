/*
 * Leads the player through the seasons of the ladder: joining, keeping the best count, settling,
 * and telling the outcome. A change of scene first settles a season that is over, or puts aside
 * one that another has replaced, and then joins the running one. The result is paid and recorded
 * at that point, and its windows wait in _untold for the main scene. A JoinSeasonID of 0 means
 * that no season is joined, and both joining and settling hinge on it.
 */
#include "modes/arena/season_manager.h"

#include "data/records/local_data_manager.h"
#include "data/records/progress/editions_data.h"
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

Shelf<SeasonEdition> &Aside() {
	return VadoZavu::DBMgr().Load<EditionsData>().ArenaSeasons;
}

// The road's ranks from the threshold on
bool PaysEverySeason(int rankId) {
	// Compares ids instead of trophies, which relies on ids rising along the road.
	return rankId >= ArenaTools::RankIdAt(SeasonManager::CupThreshold());
}

}

void SeasonManager::Init() {
	_seasons = SeasonCalendar::ByStart<ArenaSeasonCfg>();
	SeasonData();
}

void SeasonManager::EnterScene(BaseScene *scene) {
	// Settling happens on entering whatever scene comes next, while the telling needs the main
	// one. The exchange empties _untold before the windows start, so a result is told once.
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
	// Without a running season the end is 0, which makes the difference negative; the bound turns
	// that into 0.
	return std::max<int64_t>(CurrentEndTimestamp() - CommonTools::GetUtcTimeStamp(), 0);
}

int SeasonManager::RoadSeason() const {
	if (ShouldSeasonSettlement())
		return SeasonData().JoinSeasonID;
	const ArenaSeasonCfg *last = FindPrevCloseSeasonCfg();
	return last ? last->ID : 0;
}

// Goes through the table in its order and gives the UpRank of the row before the first season
// rank: rows of 100 and 300 followed by a season rank give 300. It is 0 if the first row is a
// season rank already or there is none.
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
	Main::SeasonData &saved = SeasonData();
	// Someone who was in this season before gets back in even with too few trophies now. The check
	// for 0 makes repeated calls harmless to a season already joined.
	if (season && saved.JoinSeasonID == 0 && (IsJoinSeason() || Aside().Has(season->ID))) {
		saved.JoinSeasonID = season->ID;
		TakeUp(Aside().TakeUp(season->ID));
	}
	if (season && IsJoinSeason() && saved.SeasonMaxCupNum == 0)
		saved.SeasonMaxCupNum = *Profile().CupNum;
}

void SeasonManager::NoteTrophies() {
	// Joining comes first, so a player who has just crossed the threshold has a season for the
	// best count to belong to.
	InitSeasonData();
	if (IsDuringSeason() && IsJoinSeason() && *Profile().CupNum > *SeasonData().SeasonMaxCupNum)
		SeasonData().SeasonMaxCupNum = *Profile().CupNum;
}

SeasonEdition SeasonManager::Joined() {
	const Main::SeasonData &saved = SeasonData();
	SeasonEdition season{.Trophies = Profile().CupNum, .Best = saved.SeasonMaxCupNum};
	// Claims below the threshold are left out: they belong to the player for good and not to a
	// season.
	std::ranges::copy_if(*Profile().CupReceiveRankLevels, std::back_inserter(season.Claimed), PaysEverySeason);
	season.IsPaid = Aside().TakeUp(saved.JoinSeasonID).IsPaid;
	return season;
}

void SeasonManager::PutAside(SeasonEdition season) {
	Main::SeasonData &saved = SeasonData();
	// The shelf is keyed by JoinSeasonID, so the edition has to be stored before the id is
	// cleared.
	Aside().PutAside(saved.JoinSeasonID, std::move(season));
	saved.JoinSeasonID = 0;
	saved.SeasonMaxCupNum = 0;
}

// A new one as well: then the road pays anew, but not below the threshold.
void SeasonManager::TakeUp(const SeasonEdition &season) {
	// Trophies are raised but never lowered here: 500 held and 800 put aside give 800, while 900
	// held stay 900. The best is then at least what is held.
	if (season.Trophies > Profile().CupNum)
		Profile().CupNum = season.Trophies;
	SeasonData().SeasonMaxCupNum = std::max<int>(season.Best, Profile().CupNum);
	Profile().CupReceiveRankLevels.Edit([&](auto &claimed) {
		// Claims from the threshold on are replaced by the season's own. A new season brings none,
		// so those ranks can be claimed again.
		std::erase_if(claimed, PaysEverySeason);
		claimed.insert(claimed.end(), season.Claimed.begin(), season.Claimed.end());
	});
}

// The end of a season

bool SeasonManager::ShouldSeasonSettlement() const {
	const int joined = SeasonData().JoinSeasonID;
	return joined != 0 && SeasonCalendar::IsOver<ArenaSeasonCfg>(joined);
}

void SeasonManager::CheckAndSettleSeason() {
	const ArenaSeasonCfg *running = CurrentSeasonCfg();
	const int joined = SeasonData().JoinSeasonID;
	// Remembered before Settle, which clears JoinSeasonID; asked afterwards, the same question
	// would be answered with no.
	const bool isOver = ShouldSeasonSettlement();
	if (isOver)
		_untold = Settle();
	else if (running && joined != 0 && running->ID != joined)
		PutAside(Joined());
	// Has to follow the settling or putting aside, since it joins only while no season is joined.
	InitSeasonData();
	if (!isOver)
		return;
	_untold->resetCups = Profile().CupNum; // the season that goes on may have kept more
	// A season that was paid earlier and cost no trophies this time leaves nothing to tell.
	if (_untold->isPaidBefore && _untold->resetCups == _untold->lastCups)
		_untold.reset();
	VadoZavu::DBMgr().CheckSave();
}

SeasonManager::Result SeasonManager::Settle() {
	const int season = SeasonData().JoinSeasonID;
	const auto rowAt = [season](int cups) { return RankTool::GetRankRewardCfg(season, ArenaTools::RankIdAt(cups)); };
	SeasonEdition left = Joined();
	Result result{.bestCups = left.Best, .lastCups = left.Trophies, .isPaidBefore = left.IsPaid};
	// No reward if the season has been paid already or the best count has no reward row.
	if (const ArenaRankRewardCfg *best = left.IsPaid ? nullptr : rowAt(left.Best))
		result.rewards = RewardTools::CommonItemDict2RewardShowList(RewardTools::FromPairs(best->SeasonReward));
	const ArenaRankRewardCfg *held = rowAt(left.Trophies);
	// SeasonRank is the count to fall back to, and 0 means no setback: with 1200 held, a value of
	// 1000 leaves 1000, and a value of 0 leaves 1200.
	const int kept = held && held->SeasonRank != 0 ? held->SeasonRank : left.Trophies;

	RewardTools::ReceiveCommonItemDict(result.rewards, TAEvents::NewResChangeReason::SeasonSettlement);
	// The mark goes onto the shelf with the edition, so a season that is taken up again and ends a
	// second time doesn't pay twice.
	left.IsPaid = true;
	PutAside(std::move(left));
	Profile().CupNum = kept;
	return result;
}

// The result is taken by value because the flow outlives the call that started it. The windows
// follow one another, each awaited before the next.
engine::Task<> SeasonManager::ShowResult(Result result) {
	UIManager &windows = VadoZavu::UIMgr();
	if (!result.isPaidBefore) // that window has a chest to open
		co_await windows.ShowWindowAsync<SeasonSettlementPresenter>(Args(result.bestCups));
	if (!result.rewards.empty())
		co_await RewardPopPresenter::Show(result.rewards);
	const Args trophies(result.lastCups, CupThreshold(), result.resetCups);
	co_await windows.ShowWindowAsync<SeasonRankResetPresenter>(trophies);
}

}
