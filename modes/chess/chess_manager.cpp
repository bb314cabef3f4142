/*
 * Runs the player's part in a chess season from joining to payout. CheckAndEnterChess looks up the
 * running season, writes its id into the saved ChessData and, if no quarter is chosen yet, opens
 * the choice that ends in SetArea. Each scene entry calls CheckAndSettleSeason, which closes a
 * joined season that no longer runs: it fetches the ranking, clears the record and mails the
 * rewards. CurrentSeasonCfg is only as fresh as the last IsDuringSeason, so code that needs it
 * calls that first.
 */
#include "modes/chess/chess_manager.h"

#include "account/mail/mail_manager.h"
#include "data/records/local_data_manager.h"
#include "data/tables/mode_rows.h"
#include "framework/jxlite_log.h"
#include "modes/chess/chess_window.h"
#include "modes/chess/select_area_window.h"
#include "modes/season_calendar.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_tools.h"
#include "services/server/chess_service.h"
#include "services/server/service_manager.h"
#include "ui/common/tip_hud_window.h"
#include "ui/common/waitting_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

ChessService &Server() {
	return *VadoZavu::ServiceMgr().GetService<ChessService>();
}

// By its position in the list, whatever the server calls its rank; 0 when it isn't listed.
int PlaceOfArea(const std::vector<ChessAreaRankItem> &areas, int area) {
	// The search runs from the back, so of duplicates the last one counts. With four areas and the
	// match at index 2, rend() - last is 3, the place counted from 1; without a match last equals
	// rend() and the result is 0.
	const auto last = std::ranges::find(areas.rbegin(), areas.rend(), area, &ChessAreaRankItem::area);
	return static_cast<int>(areas.rend() - last);
}

void MailReward(EChessRankType ranking, int place) {
	for (const AutoChessRewardCfg &row : VadoZavu::TableMgr().GetTable<AutoChessRewardCfg>()) {
		// Both ends of Rank belong to the row. The first row that fits is mailed and ends the
		// search; a place that fits no row sends nothing.
		if (row.Group != static_cast<int>(ranking) || place < row.Rank.at(0) || place > row.Rank.at(1))
			continue;
		std::vector<Item> items;
		for (const RewardShow &reward : RewardTools::RollOnce(row.Reward))
			items.push_back({reward.Id, reward.Number});
		return MailManager::Ins().CreateLocalMailFromID(row.EmailID, std::move(items), {place});
	}
}

}

ChessManager::ChessManager() : BaseManager(32), ChessData(VadoZavu::DBMgr().Load<Main::ChessData>()) {}

engine::Task<bool> ChessManager::CheckAndEnterChess() {
	if (!IsDuringSeason()) {
		SimTools::ShowStringTipHud(Tip{.Content = Tr("不在赛季期间")});
		co_return false;
	}
	// A season joined earlier keeps its id here, since only SettleSeason clears it. Otherwise its
	// reward would be lost.
	if (ChessData.JoinSeasonID == 0)
		ChessData.JoinSeasonID = CurrentSeasonCfg->ID;
	if (ChessData.CurArenaId < 1)
		co_return co_await WaitFor(OpenAreaChoice());
	VadoZavu::UIMgr().ShowWindow<ChessPresenter>();
	co_return false;
}

engine::Task<> ChessManager::OpenAreaChoice() {
	int suggested = 0;
	// The request comes before both windows, so a failure opens neither. Offline the suggestion
	// stays 0.
	if (!ServiceConstant::IsOffline())
		suggested = co_await Server().GetArea();
	VadoZavu::UIMgr().ShowWindow<ChessPresenter>();
	VadoZavu::UIMgr().ShowWindow<SelectAreaPresenter>(Args(suggested));
}

engine::Task<> ChessManager::SetArea(int area) {
	// If the server refuses by throwing, CurArenaId keeps its old value and WaitFor reports the
	// failure.
	if (!ServiceConstant::IsOffline())
		co_await Server().SetArea(area);
	ChessData.CurArenaId = area;
}

engine::Task<bool> ChessManager::WaitFor(engine::Task<> request) {
	VadoZavu::UIMgr().ShowWindow<WaittingPresenter>();
	bool hasWorked = true;
	try {
		co_await std::move(request);
	} catch (const std::exception &failure) {
		if (!ServiceConstant::IsOffline()) // which is a way to play, and no fault
			JXLiteLog::LogError(failure.what());
		SimTools::ShowStringTipHud("Tips_network_error_1");
		hasWorked = false;
	}
	// Reached after success and failure alike, because the catch doesn't rethrow; otherwise the
	// waiting window would stay up.
	VadoZavu::UIMgr().HideWindow<WaittingPresenter>();
	co_return hasWorked;
}

bool ChessManager::ShouldSeasonSettlement() {
	// IsDuringSeason must stand before the comparison: it refreshes CurrentSeasonCfg and rules out
	// null. Having joined season 3, the player is due for settlement when 4 runs or when none
	// does.
	return ChessData.JoinSeasonID != 0 && (!IsDuringSeason() || CurrentSeasonCfg->ID != ChessData.JoinSeasonID);
}

// One at a time: a scene may be entered while the ranking is still on its way. What fails is tried at the next scene.
engine::Task<> ChessManager::CheckAndSettleSeason() {
	if (_isSettling || !ShouldSeasonSettlement())
		co_return;
	_isSettling = true;
	try {
		co_await SettleSeason();
	} catch (const std::exception &failure) {
		JXLiteLog::LogError("The chess season isn't settled: ", failure.what());
	}
	// Cleared after a failure too, or no later scene could settle the season.
	_isSettling = false;
}

// A season that the table has lost can't be asked for, and ends unranked.
engine::Task<> ChessManager::SettleSeason() {
	const auto *season = VadoZavu::TableMgr().GetTable<AutoChessSeasonCfg>().Find(ChessData.JoinSeasonID);
	ChessRanking ranking;
	if (season && !ServiceConstant::IsOffline())
		ranking = co_await Server().GetRankList(SeasonCalendar::StartOf(*season));
	// Must be read before CurArenaId is cleared below.
	const int areaRank = PlaceOfArea(ranking.area_rank_list, ChessData.CurArenaId);

	// Cleared only once the ranking has arrived. A request that throws leaves the record as it
	// was, still due for settlement.
	ChessData.JoinSeasonID = 0;
	ChessData.CurArenaId = 0;
	ChessData.TotalPoint = 0;
	PlayerManager::Ins().PlayerData.AutoChessCupNum = 0;
	// An unranked player gets no mail, not even for the place of their quarter.
	if (ranking.rank < 1)
		co_return;
	MailReward(EChessRankType::Area, ranking.rank);
	MailReward(EChessRankType::Global, areaRank);
	MailManager::Ins().RefreshMailList(); // the scene has filled the mailbox while the ranking was on its way
}

bool ChessManager::IsDuringSeason() {
	RefreshSeasonCfg();
	return CurrentSeasonCfg != nullptr;
}

int64_t ChessManager::GetSeasonEndTimestamp(const AutoChessSeasonCfg &season) {
	return SeasonCalendar::EndOf(season);
}

const AutoChessSeasonCfg *ChessManager::FindCurrentSeasonCfg() {
	return SeasonCalendar::Running(SeasonCalendar::ByStart<AutoChessSeasonCfg>());
}

const AutoChessSeasonCfg *ChessManager::FindNextCloseSeasonCfg() {
	return SeasonCalendar::RunningOrNext(SeasonCalendar::ByStart<AutoChessSeasonCfg>());
}

const AutoChessSeasonCfg *ChessManager::FindPrevCloseSeasonCfg() {
	return SeasonCalendar::LastBegun(SeasonCalendar::ByStart<AutoChessSeasonCfg>());
}

std::string ChessManager::AreaName(int area) {
	const auto *row = VadoZavu::TableMgr().GetTable<AutoChessAreaCfg>().Find(area);
	return row ? Tr(row->Language) : "";
}

}
