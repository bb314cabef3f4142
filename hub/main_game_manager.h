#pragma once

#include "engine/async/task.h"
#include "framework/manager_host.h"

namespace Main {

// The managers that live only as long as one visit of the hub. There is none yet: CreateManager is their place.
// One that listens to events has to be Living: then its listening ends with it.
class MainGameManager final : public ManagerHost {
public:
	// The next visit begins with new ones. Not in OnDestroyed: the last hooks of other nodes may still call these.
	~MainGameManager() override {
		for (IManager *manager : Managers())
			JXLite::SingletonStore::Current().Dispose(typeid(*manager));
	}

	// Asleep: for flows that one call shall end together.
	engine::CancelGroup CancelHandler;
	const engine::CancelToken &Token() const { return CancelHandler.Token(); }

private:
	void CreateManager() override {}
};

}
