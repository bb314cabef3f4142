/*
 * Owns the battle's manager and passes fixed steps and frames on to it between StartBattle and
 * StopBattle; CreateGameManager must come before StartBattle.
 */
#include "battle/dovid_launcher.h"

#include "battle/game_manager.h"
#include "battle/systems/main_battle.h"

namespace DOvid {

// Defined here because the unique_ptr needs the complete GameManager to delete it.
DOvidLauncher::DOvidLauncher() = default;
DOvidLauncher::~DOvidLauncher() = default;

GameManager &DOvidLauncher::CreateGameManager(const JXLite::Args &sceneArgs) {
	_gameManager = std::make_unique<GameManager>(GetEngine(), sceneArgs);
	return *_gameManager;
}

void DOvidLauncher::StopBattle() {
	_isStart = false;
	if (_gameManager)
		_gameManager->Battle().CancelTokens.CancelAll();
}

void DOvidLauncher::OnFixedStep() {
	if (_isStart)
		_gameManager->OnFixedUpdate();
}

void DOvidLauncher::OnFrame() {
	if (_isStart)
		_gameManager->OnUpdate();
}

void DOvidLauncher::OnDestroyed() {
	// Cancels running work while the manager still exists.
	StopBattle();
	_gameManager.reset();
}

}
