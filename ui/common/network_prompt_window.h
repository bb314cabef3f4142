#pragma once

#include <functional>

#include "ui/base_presenter.h"

namespace Main {

class NetworkPromptWinView : public JXLite::BaseView {
public:
	void SetUIConfig() override { Use("NetworkPromptWin", JXLite::UILayer::LoadingWin, JXLite::CacheTime::Once); }
};

// Says that the network failed and tries again: the action given as the argument runs once the window is gone, so that
// the next failure can open it anew. Its texts are plain English, since no language may have been chosen yet.
class NetworkPromptWinPresenter : public JXLite::Window<NetworkPromptWinView> {
public:
	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnClosed() override;

private:
	std::function<void()> _callback;
};

}
