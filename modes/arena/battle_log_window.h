#pragma once

#include "ui/base_presenter.h"

namespace Main {

// The reports of the latest battles against other players. The player's own side shows them as they are today.
class BattleLogPresenter : public JXLite::Window<> {
public:
	BattleLogPresenter() : Window("BattleLogWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override { CloseOn({"btn_close", "btn_mask"}); }
	void OnOpened(const JXLite::Args &) override;
};

}
