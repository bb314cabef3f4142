#pragma once

#include "ui/base_presenter.h"

namespace Main {

void OpenCommunityPage(); // in the player's browser

// Invites the player to the game's community page, and pays for the first visit. No button leads here.
class FacebookPresenter : public JXLite::Window<> {
public:
	FacebookPresenter() : Window("FacebookWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;

private:
	void Skip();
};

}
