/*
 * Draws one ranking line and places the filler element under a list that doesn't fill its height.
 */
#include "modes/chess/chess_rank_row.h"

#include "engine/ui/list.h"
#include "player/language/language_manager.h"
#include "player/tools/number_tools.h"

using namespace JXLite;

namespace Main {

void ChessRankRow::ShowIn(Pane row) const {
	// Pages 0 to 2 are the medals; page 3 serves any other position, -1 included.
	row.SetPage("rank_type", position >= 0 && position < Medals ? position : Medals);
	row.SetPage("is_self", isSelf);
	row.SetText("no", rank >= 1 ? std::to_string(rank) : Tr("ArenaLeaderboard_02"));
	row.SetText("name", name);
	row.SetText("score", CommonTools::FormatNum(points).text);
}

void ChessRankRow::FillRoom(Pane window) {
	auto &list = window.Child<engine::ui::List>("rank_list");
	engine::ui::Element &room = window.Child("room");
	// Five rows of 80 with gaps of 4 use 420. In a list 600 high, a room of 100 leaves 80 free and
	// sits 40 below the rows.
	const float used = static_cast<float>(list.Count()) * (list.RowSize().y + list.flow.gap.y);
	const float free = list.Height() - used - room.Height();
	room.SetVisible(free >= 0);
	room.SetY(list.Y() + used + free / 2);
}

}
