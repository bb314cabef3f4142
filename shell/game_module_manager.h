#pragma once

#include <vector>

#include "engine/world/component.h"
#include "framework/args.h"
#include "framework/base_manager.h"

namespace Main {

// The registry of all managers of the city side. StartGame makes them and initialises them by priority; from then on
// they are told of scenes, new days and frames.
class GameModuleManager final : public engine::Component {
public:
	void OnCreated() override;
	void OnFixedStep() override;
	void OnFrame() override;

	void StartGame();
	void AddManager(IManager &manager); // once each; equal priorities keep the order in which they came
	const std::vector<IManager *> &Managers() const { return _mgrList; }

	void OnApplicationFocus(bool hasFocus);
	void OnApplicationQuit();

private:
	void CreateManager();
	void OnEnterScene(const JXLite::Args &args);
	void OnExitScene(const JXLite::Args &args);
	void OnDailyChange(const JXLite::Args &args);

	std::vector<IManager *> _mgrList; // singletons, owned by the game
	bool _isStart = false;
};

}
