#pragma once

#include <string>

#include "engine/async/task.h"
#include "framework/args.h"

namespace engine {
class Camera;
}

namespace JXLite {

enum class SceneType { SimScene = 1, DOvid = 2 };

// The hub or a battle. The scene manager makes a new one for each visit and runs its hooks in this order:
//
//	ConfigScene, ShowTypeLoading   it says what it is; its curtain closes
//	OnEnter                        its world is there, but nobody can see the scene yet as the current one
//	OnLoading                      everything that takes time
//	CloseTypeLoading, OnLoadComplete
//	OnUpdate                       every frame
//	OnExit
class BaseScene {
public:
	virtual ~BaseScene() = default;

	virtual void ConfigScene() = 0;
	virtual engine::Task<> ShowTypeLoading(std::string previousScene);
	virtual void OnEnter() {}
	virtual engine::Task<> OnLoading();
	virtual void CloseTypeLoading() {}
	virtual void OnLoadComplete() {}
	virtual void OnUpdate() {}
	virtual void OnExit() {}

	const std::string &Name() const { return _name; }
	const std::string &Path() const { return _path; }
	SceneType Type() const { return _type; }
	engine::Camera *MainCamera() const { return _camera; }

	// Asleep: the game calls none of these.
	bool IsLoadingFinished() const { return _isLoadingFinished; }
	bool IsLoadedFinished() const { return _isLoadedFinished; }

protected:
	std::string _name, _path;
	SceneType _type = SceneType::SimScene;
	Args _args;

private:
	friend class SceneManager;

	engine::Camera *_camera = nullptr; // of the scene's world, which goes when the scene does
	bool _isLoadingFinished = false, _isLoadedFinished = false;
};

}
