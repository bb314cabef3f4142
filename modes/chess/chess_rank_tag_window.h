#pragma once

#include "services/server/chess_service.h"
#include "ui/base_presenter.h"

namespace Main {

// The tabs over the two chess rankings. Its argument is the server's ChessRanking, which it hands to both.
class ChessRankTagPresenter : public JXLite::Window<> {
public:
	ChessRankTagPresenter() : Window("ChessRankTagWin", JXLite::UILayer::TagWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;

private:
	void OnAreaBtnClick();
	void OnGlobalBtnClick();
	void OnCloseBtnClick();

	ChessRanking _ranking;
};

}
