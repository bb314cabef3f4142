#include "modes/chess/chess_rank_row.h"

#include "player/language/language_manager.h"
#include "player/tools/number_tools.h"

using namespace JXLite;

namespace Main {

void ChessRankRow::ShowIn(Pane row) const {
	row.SetPage("rank_type", position >= 0 && position < Medals ? position : Medals);
	row.SetPage("is_self", isSelf);
	row.SetText("no", rank >= 1 ? std::to_string(rank) : Tr("ArenaLeaderboard_02"));
	row.SetText("name", name);
	row.SetText("score", CommonTools::FormatNum(points).text);
}

}
