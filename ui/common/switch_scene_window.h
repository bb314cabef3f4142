#pragma once

#include <functional>

#include "engine/tween/tweens.h"
#include "ui/base_presenter.h"

namespace Main {

// The curtain between two scenes: two panels meet over the screen, and part again when CloseView is called. Its
// arguments are what to do when it has closed and when it has opened; both may be left out.
class SwitchScenePresenter : public JXLite::Window<> {
public:
	SwitchScenePresenter() : Window("SwitchSceneWin", JXLite::UILayer::LoadingWin) {}

	// For the hooks of scenes. At the game's start there is no curtain: the loading window covers everything anyway.
	static engine::Task<> Lower(std::string previousScene);
	static void Lift();

	void OnOpened(const JXLite::Args &args) override;
	void OpenView();  // covers the screen
	void CloseView(); // reveals it, and hides the window

private:
	engine::Tween Slide(float fromCover, float toCover, float seconds, engine::TimeKind time);

	std::function<void()> _closeCallback, _openCallback;
};

}
