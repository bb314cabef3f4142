#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Writes the game's name and version where the loading screens show them. There may be no tables yet.
void ShowTitle(engine::ui::Component &content);

// The loading screen while the game starts. LoadingWinTool drives its bar.
class LoadingPresenter : public JXLite::Window<> {
public:
	LoadingPresenter() : Window("LoadingNewWin", JXLite::UILayer::LoadingWin) {}

	void OnCreated() override { ShowTitle(Content()); }
	void OnOpened(const JXLite::Args &args) override;
	engine::Task<> DoCloseAnimation() override;
	void SetProgress(int percent);
};

}
