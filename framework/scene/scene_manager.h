#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/jxlite_log.h"
#include "framework/module.h"
#include "framework/scene/base_scene.h"

namespace JXLite {

// Changes from one scene to the next. When LoadScene returns, all windows are gone, the old scene has been left and
// there is no current one until the new scene has been entered.
class SceneManager : public Module {
public:
	using WorldLoaded = std::function<void(const std::string &scene)>;
	explicit SceneManager(WorldLoaded onWorldLoaded) : _onWorldLoaded(std::move(onWorldLoaded)) {}

	template <class T> void LoadScene(Args args = {}) { LoadSceneAsync<T>(std::move(args)); }
	// Ends when the new scene has completed its loading. Not for a window's flow, which would end with the old scene.
	template <class T> engine::Task<> LoadSceneAsync(Args args = {}) {
		return Begin(std::make_unique<T>(), std::move(args));
	}

	BaseScene *CurScene() const { return _curScene.get(); }
	// For those who can't do without it: that it isn't there, or another one, is an error in the log.
	template <class T> T *GetCurScene() const {
		T *scene = dynamic_cast<T *>(_curScene.get());
		if (!_curScene)
			JXLiteLog::LogError("当前场景为空，无法取到当前场景对象！");
		else if (!scene)
			JXLiteLog::LogError("当前场景不是类型为", engine::SimpleName<T>(), "的场景，无法获取！");
		return scene;
	}
	bool IsSwitchScene() const { return _isSwitching; }

	std::function<void(const std::string &why)> onFailed; // nothing is left to play: not even a way back

	void OnUpdate() override;
	void DropScenes(); // as the game ends: no hook runs

	// Asleep: the game calls none of these.
	bool HasEnteredSim() const { return _hasEnteredSim; }

private:
	engine::Task<> Begin(std::unique_ptr<BaseScene> scene, Args args);
	engine::Task<> Switch(std::unique_ptr<BaseScene> scene, Args args);
	std::string ClearPreScene();

	WorldLoaded _onWorldLoaded;
	std::unique_ptr<BaseScene> _curScene;
	std::unique_ptr<BaseScene> _left; // kept for a frame: it may be what asked for the change
	bool _isSwitching = false, _hasEnteredSim = false;
};

}
