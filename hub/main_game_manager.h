#pragma once

#include "engine/async/task.h"
#include "framework/manager_host.h"

namespace Main {

// The managers that live only as long as one visit of the hub. There is none yet: CreateManager is their place.
class MainGameManager final : public ManagerHost {
public:
	// Asleep: for flows that one call shall end together.
	engine::CancelGroup CancelHandler;
	const engine::CancelToken &Token() const { return CancelHandler.Token(); }

private:
	void CreateManager() override {}
};

}
