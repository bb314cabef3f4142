/*
 * Lists the quarters by their order in the ranking and marks the leading ones on the map. OnOpened
 * keeps the list in _areas because both the row callback and RefreshMap read it afterwards, so it
 * must be set before either runs.
 */
#include "modes/chess/chess_rank_global_window.h"

#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "modes/chess/chess_manager.h"
#include "modes/chess/chess_rank_reward_window.h"
#include "modes/chess/chess_rank_row.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {

void ChessRankGlobalPresenter::OnOpened(const Args &args) {
	_areas = args.Get<ChessRanking>(0).area_rank_list;
	const int ownArea = ChessManager::Ins().ChessData.CurArenaId;
	FillList("rank_list", _areas.size(), [this, ownArea](int i, Pane row) {
		const ChessAreaRankItem &item = _areas[i];
		ChessRankRow{i, item.rank, ChessManager::AreaName(item.area), item.rank_value, item.area == ownArea}.ShowIn(
			row);
	});
	RefreshScreen();
	const auto own = std::ranges::find(_areas, ownArea, &ChessAreaRankItem::area);
	// A quarter missing from the ranking passes place 0, which marks no row in the reward window.
	OnClick("btn_reward", [place = own == _areas.end() ? 0 : own->rank] {
		VadoZavu::UIMgr().ShowWindow<ChessRankRewardPresenter>(Args(EChessRankType::Global, place));
	});
}

void ChessRankGlobalPresenter::RefreshScreen() {
	ChessRankRow::FillRoom(*this);
	RefreshMap();
}

// A place that nobody holds, or a quarter that isn't on the map, gets no medal.
void ChessRankGlobalPresenter::RefreshMap() {
	const Pane world = Inside("world");
	for (const AutoChessAreaCfg &area : VadoZavu::TableMgr().GetTable<AutoChessAreaCfg>())
		world.SetPage(fmt::format("n{}/state", area.ID), area.ID == ChessManager::Ins().ChessData.CurArenaId);
	// Medals go by position in the list, not by the item's rank: position 0 moves icon_no1.
	for (size_t place = 0; place < ChessRankRow::Medals; ++place) {
		const engine::ui::Element *quarter =
			place < _areas.size() ? world.Content().FindChild(fmt::format("n{}", _areas[place].area)) : nullptr;
		engine::ui::Element &medal = world.Child(fmt::format("icon_no{}", place + 1));
		medal.SetVisible(quarter != nullptr);
		// Centres the medal on the quarter. A quarter at x 100 that is 80 wide and a medal 20 wide
		// give 100 + (80 - 20) / 2 = 130.
		if (quarter)
			medal.SetPosition(quarter->Position() + (quarter->Size() - medal.Size()) / 2.f);
	}
}

}
