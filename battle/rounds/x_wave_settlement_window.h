#pragma once

#include "ui/base_presenter.h"

namespace DOvid {

// Between two rounds: the trophies won and the lamps left, with the one that has just come or gone. The arguments are
// whether the round was won, how many were played, and how many won.
class XWaveSettlementPresenter : public JXLite::Window<> {
public:
	XWaveSettlementPresenter() : Window("X_WaveSettlementWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;

private:
	engine::Task<> SetView(bool isWon, int played, int won);
	engine::Task<> FlyTrophy(Pane slot);
	engine::Task<> UnlockNext();
	void FillMarks(std::string_view list, int count, int lit);
	void Retreat();

	bool _canClick = false;
};

}
