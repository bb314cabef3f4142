#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Writes the game's version where the loading screens show it.
void ShowVersion(engine::ui::Component &content);

class LoadingView : public JXLite::BaseView {
public:
	void SetUIConfig() override { Use("LoadingNewWin", JXLite::UILayer::LoadingWin, JXLite::CacheTime::Once); }
	void OnCreated() override { ShowVersion(Content()); }
};

// The loading screen while the game starts. LoadingWinTool drives its bar.
class LoadingPresenter : public JXLite::Window<LoadingView> {
public:
	void OnOpened(const JXLite::Args &args) override;
	void SetProgress(int percent);
};

}
