#include "framework/game.h"

#include <cassert>

#include "engine/app/engine.h"
#include "framework/scene/scene_manager.h"
#include "ui/ui_manager.h"

namespace JXLite {
namespace {
// Windows and managers reach the game through VadoZavu and Ins, which name no object. One game runs at a time.
Game *current = nullptr;
}

Game &Game::Current() {
	assert(current && "no game is running");
	return *current;
}

Game::Game(engine::Engine &gameEngine, const StartOptions &startOptions) : engine(gameEngine), options(startOptions) {
	current = this;
	engine::Node &node = engine.world.Add("Launcher");
	node.KeepAcrossScenes();
	_launcher = node;
}

// From the top down: whatever ends still finds all that it stands on.
Game::~Game() {
	engine.scheduler.CancelAll(); // no flow may wake up in a game that is half gone
	if (UIManager *windows = modules.Find<UIManager>())
		windows->CleanAll();
	if (_launcher)
		_launcher->Destroy(); // tells the managers and the database that the game ends
	if (SceneManager *scenes = modules.Find<SceneManager>())
		scenes->DropScenes();
	SweepEngine();
	singletons.DisposeAll();
	modules.DestroyAll();
	SweepEngine();
	singletons.DisposeAll(); // those that a module's last words have made anew
	if (!_isKilled)
		engine.preferences.Save();
	current = nullptr;
}

// The engine outlives the game, so nothing of the game may stay in it, not even what outlives scenes.
void Game::SweepEngine() {
	engine.scheduler.CancelAll();
	engine.ui.Top().DestroyChildren();
	while (!engine.world.Root().Children().empty())
		engine.world.Root().Children().back()->Destroy();
	engine.world.FreeDestroyed();
	engine.ui.FreeDestroyed();
}

}
