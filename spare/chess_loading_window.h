#pragma once

#include <string_view>

#include "ui/base_presenter.h"

namespace Main {

// The players of a game of chess, each with a bar that fills in fits and starts. Its argument is a vector of the
// opponents' OpponentMatchData. No game is ever found, so nothing opens it and nothing follows it.
class ChessLoadingPresenter : public JXLite::Window<> {
public:
	ChessLoadingPresenter() : Window("ChessLoadingWin", JXLite::UILayer::Active) {}

	void OnOpened(const JXLite::Args &args) override;

	void SetSpawnInfo(std::string_view icon, std::string_view description);
	bool IsEverybodyReady() const { return _stillLoading == 0; }

private:
	engine::Task<> RunProgress(JXLite::Pane row);

	int _stillLoading = 0; // players
};

}
