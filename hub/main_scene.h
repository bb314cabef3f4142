#pragma once

#include "framework/scene/base_scene.h"
#include "framework/singleton.h"

#include <cstdint>

namespace Main {

// What outlasts one visit of the hub.
struct HubVisits : JXLite::Singleton<HubVisits> {
	int64_t EnterTime = 0; // seconds since 1970 at which the hub last stood
	bool IsFirstEnter = true;
};

// The city, to which the game returns after every battle. It has no rules of its own: it brings the music and the
// windows up in their order. Its arguments go on to the campaign window.
class MainScene : public JXLite::BaseScene {
public:
	void ConfigScene() override;
	engine::Task<> ShowTypeLoading(std::string previousScene) override;
	void OnEnter() override;
	engine::Task<> OnLoading() override;
	void CloseTypeLoading() override;
	void OnLoadComplete() override;
	void OnExit() override;

private:
	engine::Task<> InitSimUI();
};

}
