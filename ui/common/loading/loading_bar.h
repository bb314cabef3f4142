#pragma once

#include "engine/async/task.h"
#include "engine/core/living.h"
#include "framework/singleton.h"

namespace engine::ui {
class Component;
}

namespace Main {

class LoadingPresenter;

// The bar from the first frame to the first scene. It climbs a point at a time towards what has been reached, so that
// the player sees it move; at 100 the loading window closes.
class LoadingWinTool : public JXLite::Singleton<LoadingWinTool> {
public:
	void ShowPanel();  // the boot panel, before there are windows
	void ChangeView(); // the loading window takes its place
	void SetProgress(int target);

	// They go on only once the window has closed, and only a developer can close it.
	static engine::Task<> ShowUpdateWindow();

	// Asleep: the game calls none of these.
	static engine::Task<> CheckNeedUpdate(); // when the server demands a newer version

private:
	engine::Task<> Climb();
	engine::Task<> EndLoading();
	engine::Task<> CheckAnnouncement();
	void DestroyPanel();

	engine::Ref<engine::ui::Component> _panel;
	int _updateValue = 0, _newValue = 0;
};

}
