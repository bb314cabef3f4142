#pragma once

#include "framework/manager_host.h"

namespace Main {

// The managers that live as long as the game.
class GameModuleManager final : public ManagerHost {
	void CreateManager() override;
};

}
