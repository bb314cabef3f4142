#pragma once

#include "battle/battle_config.h"
#include "engine/async/task.h"

namespace DOvid {

class BaseBallEntity;
class BaseBattle;
class CombatEntity;
struct HitInfo;

// One share of a battle's rules. It hears what happens to the battle as a whole, after the systems that were added
// before it. What it throws before the battle has begun sends the player back to the hub.
class SystemBase : public engine::Living {
public:
	explicit SystemBase(BaseBattle &battle) : Battle(battle) {}

	BaseBattle &Battle;

	virtual void OnInit() {} // all systems are there, the hero isn't
	virtual engine::Task<> OnLoading() { return {}; }
	virtual void OnLoadingFinished() {}
	virtual void OnBattleBegin() {}
	virtual void OnFixUpdate() {}
	virtual void OnUpdate() {}
	virtual void OnBattleEnd(EBattleState /* result */) {}

	virtual void OnPrepare() {}
	virtual void OnPauseBattle() {}
	virtual void OnUnPauseBattle() {}
	virtual void OnSelectSkillBegin() {}
	virtual void OnSelectSkillEnd() {}

	virtual void OnBallAdd(BaseBallEntity &) {}
	virtual void OnBallShoot(BaseBallEntity &) {}
	virtual void OnBallHitCombatEntity(const HitInfo &, CombatEntity &) {}
	virtual void OnBallHitWall(const HitInfo &) {}
	virtual void OnBallRecycle(BaseBallEntity &) {}
};

}
