#pragma once

#include "ui/base_presenter.h"

namespace Main {

// The best players of the player's quarter, and the player's own line below. Its argument is a ChessRanking.
class ChessRankAreaPresenter : public JXLite::Window<> {
public:
	ChessRankAreaPresenter() : Window("ChessRankAreaWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnOpened(const JXLite::Args &args) override;
	void RefreshScreen() override;
};

}
