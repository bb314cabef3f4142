/*
 * Shows the season, points and card days, and leads to the other chess windows. The texts are set
 * when the screen opens and again when the card window closes, while OnSecond keeps the countdown.
 * For the rankings a task asks the server under the waiting window and opens the tabs only when
 * the answer is there.
 */
#include "modes/chess/chess_window.h"

#include "data/tables/mode_rows.h"
#include "hub/tabs/main_tag_window.h"
#include "modes/chess/chess_manager.h"
#include "modes/chess/chess_match_window.h"
#include "modes/chess/chess_rank_tag_window.h"
#include "modes/chess/chess_vip_window.h"
#include "modes/season_calendar.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/tools/number_tools.h"
#include "services/server/chess_service.h"
#include "services/server/service_manager.h"
#include "ui/common/common_rules_window.h"
#include "ui/common/res_bar.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

engine::Task<> OpenRankings(int64_t tag) {
	const ChessRanking ranking = co_await VadoZavu::ServiceMgr().GetService<ChessService>()->GetRankList(tag);
	VadoZavu::UIMgr().ShowWindow<ChessRankTagPresenter>(Args(ranking));
}

// The failure of the inner task ends in WaitFor, so the rankings simply don't open and the player
// gets the toast.
engine::Task<> AskForRankings(int64_t tag) {
	co_await ChessManager::WaitFor(OpenRankings(tag));
}

}

void ChessPresenter::OnCreated() {
	ResourcesBar::Host(*this).SetShopCallback([this] { Close(); }); // the shop would lie beneath
	OnClick("btn_return", [this] { OnCloseClick(); });
	OnClick("btn_rank", [this] { OnRankBtnClick(); });
	OnClick("btn_challeng", [] { VadoZavu::UIMgr().ShowWindow<ChessMatchPresenter>(); });
	OnClick("vip", [] { VadoZavu::UIMgr().ShowWindow<ChessVipPresenter>(); });
	OnClick("loader_rule",
			[] { VadoZavu::UIMgr().ShowWindow<CommonRulesPresenter>(Args(Tr("Q3_Chess_02"), Tr("Q3_Chess_03"))); });
}

// The second that is running doesn't count.
void ChessPresenter::OnSecond() {
	// This is the season last looked up and may have ended since; the sign of the time left then
	// hides the countdown.
	const AutoChessSeasonCfg *season = ChessManager::Ins().CurrentSeasonCfg;
	// With the end at 100, second 90 leaves 9, second 99 leaves 0 and is still shown, and second
	// 100 gives -1 and hides it.
	const int64_t left =
		season ? ChessManager::GetSeasonEndTimestamp(*season) - CommonTools::GetUtcTimeStamp() - 1 : -1;
	SetVisible("countdown", left >= 0);
	SetText("text_time", left >= 0 ? Tr("Common_Left_Time") + CommonTools::GetRemainFormatTime(left) : "");
}

void ChessPresenter::RefreshView() {
	const ChessManager &chess = ChessManager::Ins();
	const int cardDays = PlayerManager::Ins().PlayerData.ChessVipCount;
	// Between seasons there is no row to name, so a fixed title stands in.
	SetText("text_title", Tr(chess.CurrentSeasonCfg ? chess.CurrentSeasonCfg->NameKey : "Q3_Chess_02"));
	SetText("text_damage", CommonTools::FormatNum(chess.ChessData.TotalPoint).text);
	SetPage("comp_main/state", cardDays > 0);
	SetText("text_vip_remind", Tr("Q3_Chess_08", cardDays));
}

void ChessPresenter::OnCloseClick() {
	// The tab window can be absent, and the chess screen closes all the same.
	if (auto *tabs = VadoZavu::UIMgr().GetWindow<MainTagPresenter>())
		tabs->BottomTagChange(SystemDefine::EMainBtnTag::Combat, true);
	Close();
}

void ChessPresenter::OnRankBtnClick() {
	// Looked up anew, so a season that ended while the screen was open isn't asked for. The
	// season's start is the tag that SettleSeason sends as well.
	if (ChessManager &chess = ChessManager::Ins(); chess.IsDuringSeason())
		Start(AskForRankings(SeasonCalendar::StartOf(*chess.CurrentSeasonCfg)));
}

}
