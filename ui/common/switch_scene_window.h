#pragma once

#include <functional>

#include "ui/base_presenter.h"

namespace Main {

class SwitchSceneView : public JXLite::BaseView {
public:
	void SetUIConfig() override { Use("SwitchSceneWin", JXLite::UILayer::LoadingWin, JXLite::CacheTime::Once); }
	void OnOpened(const JXLite::Args &args) override;
	void CloseTween();
	void OpenTween();

private:
	void Slide(float leftFrom, float leftTo, float rightFrom, float rightTo, float seconds, engine::TimeKind time,
			   std::function<void()> onDone);

	std::function<void()> _closeCallback, _openCallback;
};

// The curtain between two scenes: two panels meet over the screen, and part again when CloseView is called. Its
// arguments are what to do when it has closed and when it has opened; both may be left out.
class SwitchScenePresenter : public JXLite::Window<SwitchSceneView> {
public:
	void OnOpened(const JXLite::Args &) override { View().CloseTween(); }
	void CloseView() { View().OpenTween(); }
};

}
