#pragma once

#include <functional>

#include "ui/base_presenter.h"

namespace Main {

// Says that the network failed and tries again: the action given as the argument runs once the window is gone, so that
// the next failure can open it anew.
class NetworkPromptWinPresenter : public JXLite::Window<> {
public:
	NetworkPromptWinPresenter() : Window("NetworkPromptWin", JXLite::UILayer::LoadingWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnClosed() override;

private:
	std::function<void()> _callback;
};

}
