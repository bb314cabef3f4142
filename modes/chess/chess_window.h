#pragma once

#include "ui/base_presenter.h"

namespace Main {

// The chess screen: the season, the player's points and card days, and the ways to a game, the rankings and the cards.
// ChessManager::CheckAndEnterChess opens it.
class ChessPresenter : public JXLite::Window<> {
public:
	ChessPresenter() : Window("ChessWin", JXLite::UILayer::Active) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override { RefreshView(); }
	void OnSecond() override;

	void RefreshView();

private:
	void OnCloseClick();
	void OnRankBtnClick();
};

}
