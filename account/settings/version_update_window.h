#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Sends the player to the game's page for a newer version, and stays: only a developer can close it. It may come before
// the language tables are ready.
class VersionUpdatePresenter : public JXLite::Window<> {
public:
	VersionUpdatePresenter() : Window("VersionUpdateWin", JXLite::UILayer::GMWin) {}

	void OnCreated() override;
};

}
