#include "battle/windows/x_pause_window.h"

#include "battle/entities/hero/hero_entity.h"
#include "battle/systems/main_battle.h"
#include "battle/systems/turn_system.h"
#include "battle/windows/battle_window.h"
#include "battle/windows/item_cells.h"
#include "battle/windows/x_surrender_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace DOvid {

void XPausePresenter::OnCreated() {
	CloseOn({"btn_start"});
	OnClick("btn_surrender", [this] {
		VadoZavu::UIMgr().ShowWindow<XSurrenderPresenter>(Args(std::function<void()>([this] { Surrender(); })));
	});
}

void XPausePresenter::OnOpened(const Args &) {
	BattleWindow::HoldTime(*this);
	const std::vector<AttrShowItem> shown = ItemCells::ShownAttributes(BattleWindow::Hero());
	FillList("list_attr", shown.size(),
			 [shown](int index, Pane row) { ItemCells::FillAttribute(row, shown[static_cast<size_t>(index)]); });
	ItemCells::FillCarried(*this, "icon_ball");
	ItemCells::FillStatistics(*this);
}

void XPausePresenter::OnClosed() {
	BattleWindow::ReleaseTime(*this);
}

void XPausePresenter::Surrender() {
	Close();
	BattleWindow::Battle().GetSystem<TurnSystem>().SetTurnState(EBattleState::End, EBattleState::Lose);
}

}
