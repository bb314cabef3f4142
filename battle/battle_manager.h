#pragma once

#include <memory>

#include "framework/args.h"

namespace DOvid {

class EntityManager;
class GameManager;
class MainBattle;
class OpponentManager;
class SkillSelectionManager;
class TwoCamps;

// The battle's rules and those who take part in it, stepped in that order.
class BattleManager {
public:
	explicit BattleManager(GameManager &game);
	~BattleManager();

	void CreateBattle(const JXLite::Args &sceneArgs);
	void OnFixedUpdate();
	void OnUpdate();

	MainBattle &Battle() const { return *_battle; }

	// These sleep through a battle of the campaign.
	SkillSelectionManager &SkillSelection() const { return *_skillSelectionManager; }
	OpponentManager &Opponents() const { return *_opponentManager; }
	TwoCamps &Camps() const { return *_camps; }

private:
	void InitPlayerData();

	std::unique_ptr<MainBattle> _battle;
	std::unique_ptr<EntityManager> _entityManager;
	std::unique_ptr<SkillSelectionManager> _skillSelectionManager;
	std::unique_ptr<OpponentManager> _opponentManager;
	std::unique_ptr<TwoCamps> _camps;
};

}
