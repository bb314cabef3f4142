#pragma once

#include <string>

#include "engine/core/type_name.h"
#include "framework/singleton.h"

namespace JXLite {
class BaseScene;
}

namespace Main {

// A part of the city side that lives as long as the game, or as one visit of the hub. Its host calls the hooks of all
// managers in the order of their priorities.
class IManager {
public:
	virtual ~IManager() = default;

	int Priority = 0;
	std::string Name;

	virtual void Init() {}	   // the player's records can be loaded from here on
	virtual void OnUpdate() {} // every frame, in battles too
	virtual void OnFixedUpdate() {}
	virtual void EnterScene(JXLite::BaseScene *) {} // before the new scene is the current one
	virtual void ExitScene(JXLite::BaseScene *) {}
	virtual void OnDailyChange() {}
	virtual void OnApplicationFocus(bool /* has it */) {}
	virtual void OnApplicationQuit() {}
};

// `class PlayerManager : public BaseManager<PlayerManager>`, reached as PlayerManager::Ins().
template <class T> class BaseManager : public JXLite::Singleton<T>, public IManager {
protected:
	explicit BaseManager(int priority) {
		Priority = priority;
		Name = engine::SimpleName<T>();
	}
};

}
