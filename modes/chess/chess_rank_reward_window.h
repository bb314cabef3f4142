#pragma once

#include "ui/base_presenter.h"

namespace Main {

// What the places of a chess ranking are paid at the season's end. Its arguments are an EChessRankType and the place
// to mark.
class ChessRankRewardPresenter : public JXLite::Window<> {
public:
	ChessRankRewardPresenter() : Window("ChessRankRewardWin", JXLite::UILayer::TagWin) {}

	void OnCreated() override { CloseOn({"btn_close", "btn_mask"}); }
	void OnOpened(const JXLite::Args &args) override;
};

}
