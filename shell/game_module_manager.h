#pragma once

#include "framework/manager_host.h"

namespace Main {

// The managers that live as long as the game.
class GameModuleManager final : public ManagerHost {
public:
	void OnStart() override; // names its node, which is the launcher's

private:
	void CreateManager() override;
};

}
