#include "framework/scene/scene_manager.h"

#include <malloc.h>

#include "engine/app/engine.h"
#include "engine/core/log.h"
#include "engine/world/camera.h"
#include "framework/events/app_events.h"
#include "framework/game.h"
#include "framework/va_dozavu.h"
#include "ui/ui_manager.h"

namespace JXLite {
namespace {

constexpr const char *HubSceneName = "Main";

}

engine::Task<> BaseScene::ShowTypeLoading(std::string) {
	co_await engine::NextFrame();
}
engine::Task<> BaseScene::OnLoading() {
	co_await engine::NextFrame();
}

engine::Task<> SceneManager::Begin(std::unique_ptr<BaseScene> scene, Args args) {
	if (_isSwitching) {
		engine::LogWarning("Another scene is being loaded: this request is left out");
		co_return;
	}
	_isSwitching = true;
	try {
		co_await Switch(std::move(scene), std::move(args));
	} catch (const std::exception &error) {
		_isSwitching = false; // a scene that fails to load must not bar the way to others
		if (onFailed)
			onFailed(error.what());
		throw;
	} catch (const engine::Cancelled &) {
		_isSwitching = false;
		throw;
	}
	_isSwitching = false;
}

engine::Task<> SceneManager::Switch(std::unique_ptr<BaseScene> next, Args args) {
	engine::Engine &engine = Game::Current().engine;
	if (_curScene)
		engine.KeepPicture(); // without its windows the old scene would flash up before the curtain is down
	const std::string previous = ClearPreScene();
	BaseScene &scene = *next;
	scene.ConfigScene();
	scene._args = std::move(args);
	co_await scene.ShowTypeLoading(previous);

	engine.clock.timeScale = 1;
	engine.world.Clear();
	engine.screen.ForgetPixels();
	engine.templates.LoadScene(scene.Path());
	_onWorldLoaded(scene.Name());
	co_await engine::NextFrame();
	scene.OnEnter();
	VadoZavu::StrEventMgr().Notify(JXLiteEventConfig::Scene::EnterScene, Args(&scene));
	_curScene = std::move(next);

	co_await engine::NextFrame();
	scene._camera = engine.MainCamera();
	co_await scene.OnLoading();
	malloc_trim(0); // gives the heap's holes back: that takes up to 10 ms, which nobody sees behind the curtain
	engine.screen.KeepRoom();
	scene._isLoadingFinished = true;
	scene.CloseTypeLoading();
	scene.OnLoadComplete();
	scene._isLoadedFinished = true;
	if (scene.Name() == HubSceneName)
		_hasEnteredSim = true;
}

// Returns the name of the scene that was left; empty at the first change.
std::string SceneManager::ClearPreScene() {
	if (!_curScene)
		return {};
	VadoZavu::UIMgr().CleanAll();
	_curScene->OnExit();
	VadoZavu::StrEventMgr().Notify(JXLiteEventConfig::Scene::ExitScene, Args(_curScene.get()));
	_left = std::move(_curScene);
	return _left->Name();
}

void SceneManager::DropScenes() {
	_curScene.reset();
	_left.reset();
}

void SceneManager::OnUpdate() {
	_left.reset();
	if (_curScene)
		_curScene->OnUpdate();
}

}
