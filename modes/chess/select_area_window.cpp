/*
 * Lets the player pick a quarter from the list and sends the choice through ChessManager. Choices
 * are handled as positions in _areaList, which is filled and sorted once on creation; only
 * SetArean turns a position back into an id.
 */
#include "modes/chess/select_area_window.h"

#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "modes/chess/chess_manager.h"

using namespace JXLite;

namespace Main {

void SelectAreaPresenter::OnCreated() {
	for (const AutoChessAreaCfg &area : VadoZavu::TableMgr().GetTable<AutoChessAreaCfg>())
		_areaList.push_back(area.ID);
	std::ranges::sort(_areaList);
	OnClick("btn_sure", [this] { Start(SetArean(_selectArenaIndex)); });
}

void SelectAreaPresenter::OnOpened(const Args &args) {
	const auto suggested = std::ranges::find(_areaList, args.Get<int>(0));
	// A suggestion that isn't in the list, such as an unknown id, falls back to the first quarter.
	Select(suggested == _areaList.end() ? 0 : static_cast<int>(suggested - _areaList.begin()));
}

void SelectAreaPresenter::Select(int position) {
	_selectArenaIndex = position;
	// The whole list is filled again so that the earlier choice loses its mark.
	FillList("list", _areaList.size(), [this](int i, Pane row) {
		row.SetText("title", ChessManager::AreaName(_areaList[i]));
		row.SetPage("isSelect", i == _selectArenaIndex);
		row.Content().onClick.Set([this, i] { Select(i); });
	});
	for (int i = 0; i < std::ssize(_areaList); ++i)
		SetPage(fmt::format("area/n{}/state", i + 1), i == position);
}

engine::Task<> SelectAreaPresenter::SetArean(int position) {
	const bool isTaken = co_await ChessManager::WaitFor(ChessManager::Ins().SetArea(_areaList.at(position)));
	// After a failure the window stays, and the player can try again.
	if (isTaken)
		Close();
}

}
