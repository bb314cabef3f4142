#pragma once

#include <memory>
#include <string>

#include "framework/module.h"
#include "framework/scene/base_scene.h"

namespace JXLite {

// Changes from one scene to the next. When LoadScene returns, all windows are gone, the old scene has been left and
// there is no current one until the new scene has been entered.
class SceneManager : public Module {
public:
	template <class T> void LoadScene(Args args = {}) { Begin(std::make_unique<T>(), std::move(args)); }

	BaseScene *CurScene() const { return _curScene.get(); }
	template <class T> T *GetCurScene() const { return dynamic_cast<T *>(_curScene.get()); }
	bool IsSwitchScene() const { return _isSwitching; }
	bool HasEnteredSim() const { return _hasEnteredSim; }

	void OnUpdate() override;

private:
	void Begin(std::unique_ptr<BaseScene> scene, Args args);
	engine::Task<> Switch(std::unique_ptr<BaseScene> scene, Args args);
	std::string LeaveScene();

	std::unique_ptr<BaseScene> _curScene;
	std::unique_ptr<BaseScene> _left; // kept for a frame: it may be what asked for the change
	bool _isSwitching = false, _hasEnteredSim = false;
};

}
