/*
 * Switches between the two ranking windows, which are separate windows shown along with this one.
 * OnOpened stores the ranking before it opens the first tab, and each switch passes it on, so
 * changing tabs needs no new request.
 */
#include "modes/chess/chess_rank_tag_window.h"

#include "modes/chess/chess_rank_area_window.h"
#include "modes/chess/chess_rank_global_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {

void ChessRankTagPresenter::OnCreated() {
	OnClick("btn_area", [this] { OnAreaBtnClick(); });
	OnClick("btn_global", [this] { OnGlobalBtnClick(); });
	OnClick("btn_return", [this] { OnCloseBtnClick(); });
}

void ChessRankTagPresenter::OnOpened(const Args &args) {
	_ranking = args.Get<ChessRanking>(0);
	SetPage("tab", "area");
	OnAreaBtnClick();
}

void ChessRankTagPresenter::OnAreaBtnClick() {
	VadoZavu::UIMgr().ShowWindow<ChessRankAreaPresenter>(Args(_ranking));
	VadoZavu::UIMgr().HideWindow<ChessRankGlobalPresenter>();
}

void ChessRankTagPresenter::OnGlobalBtnClick() {
	VadoZavu::UIMgr().ShowWindow<ChessRankGlobalPresenter>(Args(_ranking));
	VadoZavu::UIMgr().HideWindow<ChessRankAreaPresenter>();
}

void ChessRankTagPresenter::OnCloseBtnClick() {
	// Closing this window doesn't cover the rankings, so both are hidden as well.
	Close();
	VadoZavu::UIMgr().HideWindow<ChessRankAreaPresenter>();
	VadoZavu::UIMgr().HideWindow<ChessRankGlobalPresenter>();
}

}
