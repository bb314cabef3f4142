#pragma once

#include <memory>

#include "battle/systems/cancel_token_manager.h"
#include "battle/systems/system_entity.h"
#include "engine/core/signal.h"

namespace engine {
class Engine;
}

namespace DOvid {

class AssetCacheManager;
class EffectManager;
class EntityManager;
class GameManager;
class HeroStatisticsManager;
class ShootManager;
class SkillConditionLogic;
class SkillListTool;
class TargetFactory;

// A battle: its state, the checks that end it, and the way to everything that takes part in it. Whatever lives in a
// battle is handed this; what may outlast it, a flow or a node's component, keeps a Ref.
class BaseBattle : public SystemEntity {
public:
	explicit BaseBattle(GameManager &game);
	~BaseBattle() override;

	GameManager &Game() const { return _game; }
	engine::Engine &GetEngine() const { return _engine; }
	EntityManager &Entities() const { return *_entities; }
	TargetFactory &Targets() const { return *_targetFactory; }
	SkillConditionLogic &Conditions() const { return *_conditions; }
	SkillListTool &SkillLists() const { return *_skillLists; }
	ShootManager &Shots() const { return *_shots; }
	AssetCacheManager &Assets() const;
	EffectManager &Effects() const;
	HeroStatisticsManager &Statistics() const;

	BattleInfo BattleData;
	int Kills = 0; // monsters that the hero has put out
	CancelTokenManager CancelTokens;
	engine::Signal<int> TrapFinished; // with the instance id of the skill whose areas end

	void Start(engine::Task<> flow); // it ends when the battle is decided or left

	EBattleState GetBattleState() const { return _battleState; }
	virtual void SetBattleState(EBattleState state) { _battleState = state; }
	bool InBattle() const { return _battleState >= EBattleState::Prepare && _battleState <= EBattleState::Pause; }
	bool IsFinished() const { return _battleState > EBattleState::Pause; }
	int GetCurrTurnNum() const; // the wave; 0 before the first

	void SetEntities(EntityManager &entities) { _entities = &entities; }
	virtual void BattleBegin();
	virtual void OnUpdate() { Tell(&SystemBase::OnUpdate); }
	virtual void Prepare();
	void PauseBattle();
	void UnPauseBattle();

	// Around every choice: the skills of balls and props are taken away, and given back as they are now.
	void SelectSkillBegin();
	void SelectSkillEnd();

	bool IsAsGoodAsWon() const;		// only the last deaths are still being played
	bool HasLastBossFallen() const; // while that is still being played, nobody hurts the hero any more
	// Each answers whether it ended the battle. Once it is finished none does.
	bool CheckBattleFail();
	bool CheckBattleSuccess();
	void BattleEndedEarlier();					 // the fall of the last boss has been played
	virtual void BattleEnd(EBattleState result); // for the turn system, through which every end goes

protected:
	void Init(const BattleInfo &info);
	virtual void InitSystem() = 0;

private:
	bool End(EBattleState result);

	GameManager &_game;
	engine::Engine &_engine;
	EntityManager *_entities = nullptr; // the battle manager's
	std::unique_ptr<TargetFactory> _targetFactory;
	std::unique_ptr<SkillConditionLogic> _conditions;
	std::unique_ptr<SkillListTool> _skillLists;
	std::unique_ptr<ShootManager> _shots;
	EBattleState _battleState = EBattleState::None;
	int _oldMiniBallNumb = 0; // as the choice began: a change outside a choice brings no spark
};

}
