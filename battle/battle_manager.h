#pragma once

#include <memory>

#include "framework/args.h"

namespace DOvid {

class EntityManager;
class GameManager;
class MainBattle;

// The battle's rules and those who take part in it, stepped in that order.
class BattleManager {
public:
	explicit BattleManager(GameManager &game);
	~BattleManager();

	void CreateBattle(const JXLite::Args &sceneArgs);
	void OnFixedUpdate();
	void OnUpdate();

	MainBattle &Battle() const { return *_battle; }
	EntityManager &Entities() const { return *_entityManager; }

private:
	void InitPlayerData();

	std::unique_ptr<MainBattle> _battle;
	std::unique_ptr<EntityManager> _entityManager;
};

}
