#pragma once

#include "ui/base_presenter.h"

namespace DOvid {

// Stops the battle and shows how it stands. The player goes on, or gives up.
class XPausePresenter : public JXLite::Window<> {
public:
	XPausePresenter() : Window("X_PauseWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnClosed() override;

private:
	void Surrender();
};

}
