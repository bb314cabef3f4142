#pragma once

#include <vector>

#include "engine/world/component.h"
#include "framework/args.h"
#include "framework/base_manager.h"

namespace Main {

// Keeps managers in the order of their priorities, and tells them of scenes, new days, frames and the player's absence
// for as long as its node lives.
class ManagerHost : public engine::Component {
public:
	void OnCreated() override;
	void OnFixedStep() override;
	void OnFrame() override;

	void StartGame();					// makes the managers and initialises them; frames reach them from here on
	void AddManager(IManager &manager); // once each; equal priorities keep the order in which they came
	const std::vector<IManager *> &Managers() const { return _mgrList; }

	void OnApplicationQuit();

private:
	virtual void CreateManager() = 0;
	void OnEnterScene(const JXLite::Args &args);
	void OnExitScene(const JXLite::Args &args);
	void OnDailyChange(const JXLite::Args &args);
	void OnApplicationFocus(bool hasFocus);

	std::vector<IManager *> _mgrList; // singletons, owned by the game
	bool _isStart = false;
};

}
