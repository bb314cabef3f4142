#pragma once

#include <vector>

#include "services/server/chess_service.h"
#include "ui/base_presenter.h"

namespace Main {

// The quarters against each other, with the three best marked on the city's map. Its argument is a ChessRanking.
class ChessRankGlobalPresenter : public JXLite::Window<> {
public:
	ChessRankGlobalPresenter() : Window("ChessRankGlobalWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnOpened(const JXLite::Args &args) override;
	void RefreshScreen() override;

private:
	void RefreshMap();

	std::vector<ChessAreaRankItem> _areas;
};

}
