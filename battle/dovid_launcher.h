#pragma once

#include <memory>

#include "engine/world/component.h"
#include "framework/args.h"

namespace DOvid {

class GameManager;

// The first node of the battle's scene, so that the battle steps before anything that it has put into the world. It
// owns the battle, which thus ends with the scene.
class DOvidLauncher final : public engine::Component {
public:
	DOvidLauncher();
	~DOvidLauncher() override;

	GameManager &CreateGameManager(const JXLite::Args &sceneArgs);
	void StartBattle() { _isStart = true; }
	void StopBattle();

	void OnFixedStep() override;
	void OnFrame() override;
	void OnDestroyed() override;

private:
	std::unique_ptr<GameManager> _gameManager;
	bool _isStart = false;
};

}
