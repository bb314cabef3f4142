/*
 * Shows the ranking inside the player's quarter from the ChessRanking it is handed, without asking
 * the server again. The player's own line is built first and also serves to recognise them in the
 * list.
 */
#include "modes/chess/chess_rank_area_window.h"

#include "modes/chess/chess_manager.h"
#include "modes/chess/chess_rank_reward_window.h"
#include "modes/chess/chess_rank_row.h"
#include "modes/mode_parts.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "services/server/chess_service.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {

void ChessRankAreaPresenter::OnOpened(const Args &args) {
	const auto ranking = args.Get<ChessRanking>(0);
	PlayerManager &player = PlayerManager::Ins();
	// Position is rank less one: rank 1 gives 0 and a medal, while an unranked 0 gives -1 and
	// none.
	const ChessRankRow own{ranking.rank - 1, ranking.rank, player.GetPlayerName(), ranking.rank_value, true};
	SetText("level_title", Tr("Q3_Chess_12", ChessManager::AreaName(ChessManager::Ins().ChessData.CurArenaId)));
	own.ShowIn(Inside("self_rank"));
	ModeParts::SetPortrait(Inside("self_rank/portrait"), player.PlayerData.AvatarID, player.PlayerData.AvatarFrameID);

	// The server may still have an older name of the player.
	FillList("rank_list", ranking.rank_list.size(), [own, players = ranking.rank_list](int i, Pane row) {
		// The callback holds its own copy of the players, as the ranking is a local of OnOpened.
		const ChessRankItem &item = players[i];
		// Without the check for at least 1, an unranked player would match an item whose rank is
		// 0.
		const bool isSelf = own.rank >= 1 && item.rank == own.rank;
		ChessRankRow{i, item.rank, isSelf ? own.name : item.name, item.rank_value, isSelf}.ShowIn(row);
		ModeParts::SetPortrait(row.Inside("portrait"), item.icon, item.frame);
	});
	RefreshScreen();
	OnClick("btn_reward", [place = own.rank] {
		VadoZavu::UIMgr().ShowWindow<ChessRankRewardPresenter>(Args(EChessRankType::Area, place));
	});
}

void ChessRankAreaPresenter::RefreshScreen() {
	ChessRankRow::FillRoom(*this);
}

}
