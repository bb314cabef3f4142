#include "framework/game.h"

#include <cassert>

#include "engine/app/engine.h"
#include "framework/launcher.h"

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
	node.Add<Main::Launcher>();
	_launcher = node;
}

Game::~Game() {
	engine.scheduler.CancelAll(); // no flow may wake up in a game that is half gone
	if (_launcher)
		_launcher->Destroy();
	modules.DestroyAll(); // windows end while what they show is still there
	// Also what is kept across scenes: as it ends, it may still ask for the game.
	while (!engine.world.Root().Children().empty())
		engine.world.Root().Children().front()->Destroy();
	engine.ui.Top().DestroyChildren();
	engine.world.FreeDestroyed();
	engine.ui.FreeDestroyed();
}

}
