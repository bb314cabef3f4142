#pragma once

#include <memory>
#include <vector>

#include "battle/battle_config.h"
#include "framework/utility/pools.h"

namespace DOvid {

class BaseBattle;
class CombatEntity;
class SummonEntity;
enum class StateType;

// Owns a battle's summons and lists those in play. Nothing gives them steps or frames. Skills that summon don't come
// here: they put monsters on the grid.
class SummonRegistry {
public:
	explicit SummonRegistry(BaseBattle &battle);
	~SummonRegistry();

	const std::vector<SummonEntity *> &All() const { return _allSummons; }

	SummonEntity *CreateSummon(int monsterId, Vec2 position, CombatEntity *summoner); // none without row or template
	void ReleaseSummon(SummonEntity &summon);
	void ReleaseAllSummon();

	void OnPauseBattle();
	void OnUnPauseBattle();
	void StopAllAnimation(); // these two switch their movement
	void StartAllAnimation();
	void SetMonsterState(StateType state);
	void ShowMonsterEventFlag(bool isShow);

private:
	SummonEntity *Make(int monsterId);

	BaseBattle &_battle;
	std::vector<std::unique_ptr<SummonEntity>> _owned;
	std::vector<SummonEntity *> _allSummons;
	JXLite::MultiPlePool<int, SummonEntity *> _summonPool{"SummonPool"};
};

}
