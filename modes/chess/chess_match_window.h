#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Stands where the search for a game of chess would be. It asks nobody, so it stays until the player leaves.
class ChessMatchPresenter : public JXLite::Window<> {
public:
	ChessMatchPresenter() : Window("ChessMatchWin", JXLite::UILayer::Active) {}

	void OnCreated() override { CloseOn({"btn_cancel"}); }

	// Asleep: the game calls none of these.
	void SetMatchSuccess();
};

}
