#pragma once

#include <deque>

#include "ui/base_presenter.h"

namespace Main {

// Congratulates the player on a new level and pays its rewards, once he has seen what has raised it. A level that is
// reached while the window is open is celebrated next, so it is opened through Show alone.
class ProsperityUpgradePresenter : public JXLite::Window<> {
public:
	static void Show(int level);

	ProsperityUpgradePresenter() : Window("ProsperityUpgradeWin", JXLite::UILayer::TopWin) {}
	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override { ShowOpen(); }
	void OnClosed() override;

private:
	static engine::Task<> Celebrate(int level);
	void ShowOpen();
	void SetView(int level);
	void OnCloseClick();

	std::deque<int> _levels; // the first is on the screen
};

}
