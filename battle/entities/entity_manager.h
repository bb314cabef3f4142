#pragma once

#include <memory>
#include <span>
#include <vector>

#include "battle/battle_config.h"
#include "data/attr_type.h"
#include "engine/core/living.h"
#include "framework/args.h"
#include "framework/utility/pools.h"

namespace engine {
class Node;
}

namespace Main {
struct HeroCardCfg;
struct HeroData;
}

namespace DOvid {

class BaseBallEntity;
class BaseBattle;
class Entity;
class HeroEntity;
class MonsterEntity;
class PlayerEntity;
class SummonRegistry;

// Owns everybody in a battle, lists those who are in play in the order in which they came, and steps heroes and
// monsters. Whoever leaves play is switched off and waits in a pool, so an entity's memory stays for the whole battle.
class EntityManager final : public engine::Living {
public:
	explicit EntityManager(BaseBattle &battle);
	~EntityManager() override;

	// Killing or summoning changes these lists: who does so during a walk walks a copy.
	const std::vector<HeroEntity *> &Heros() const { return _allHeros; }
	const std::vector<MonsterEntity *> &Monsters() const { return _allMonsters; } // the dying too
	PlayerEntity &Player() const { return *_player; }
	SummonRegistry &Summons() const { return *_summons; } // the campaign has none
	HeroEntity *FirstHero() const { return _allHeros.empty() ? nullptr : _allHeros.front(); }
	engine::Node &Root() const { return _root; }

	// Coming into play. Nothing comes of a row or template that is missing.
	void CreatHeroEntitys(); // the one on the lineup's lowest location; throws without one
	HeroEntity *CreateHero(const Main::HeroData &hero, ECamp camp, Vec2 position);
	HeroEntity *CreateHeroEntity(const Main::HeroCardCfg &card, ECamp camp, Vec2 position); // from the pool
	MonsterEntity *CreateMonsterEntity(int id, Vec2 position, std::span<const float> levelPowerUp = {},
									   std::span<const KFValue> wavePowerUp = {});
	BaseBallEntity *CreateBallEntity(int id, HeroEntity &master); // switched off until it is thrown

	void FixedUpdate();
	void Update();
	void OnPauseBattle();
	void OnUnPauseBattle();
	void SetActive(bool isActive); // of all who fight

	// Leaving it
	void ReleaseMonster(MonsterEntity &monster);
	void ReleaseBallEntity(BaseBallEntity &ball);
	void ReleaseAllMonsterEntity();			  // without a death
	void DestroySingleHero(HeroEntity &hero); // his balls go with him
	void SetLeftMonsterDead(bool isUnscaleTime);
	void OnDestroyHeros();

	std::vector<HeroEntity *> GetHerosByCamp(ECamp camp) const;
	BaseBallEntity *GetBallBySkillInsId(int skillInsId) const;
	bool IsHaveBoss() const;						   // a living one
	float GetHeroMaxRateOfFightToGridCount();		   // the highest attack in the lineup; -1 without heroes
	size_t MadeCount() const { return _owned.size(); } // one that keeps growing shows a forgotten Ref

	// Asleep: the game calls none of these.
	const std::vector<BaseBallEntity *> &BallEntities() const { return _allBallEntities; }
	engine::Node *CreateBlock(Vec2 position); // a tile
	void ReleaseAllBallEntity();
	void ReleaseHero(HeroEntity &hero, bool forceRemove); // into the pool; without force he stays, and only rests
	void OnEndBattle(); // nobody stays; the campaign leaves that to the end of its scene
	static bool MonsterLimit(int count) { return count >= DOvidConfig::Wave::MaxMonsterCount; }

private:
	template <class Kind> Kind *Own(std::unique_ptr<Kind> entity);
	HeroEntity *Enter(HeroEntity *hero, ECamp camp, Vec2 position);
	void Tick(void (Entity::*hook)());
	void OnBattleRoundEnd(const JXLite::Args &);

	BaseBattle &_battle;
	engine::Node &_root, &_heroRoot, &_ballRoot, &_monsterRoot;
	std::unique_ptr<PlayerEntity> _player;
	std::unique_ptr<SummonRegistry> _summons;
	std::vector<std::unique_ptr<Entity>> _owned;
	std::vector<HeroEntity *> _allHeros;
	std::vector<MonsterEntity *> _allMonsters, _ticked;
	std::vector<BaseBallEntity *> _allBallEntities;
	JXLite::MultiPlePool<int, HeroEntity *> _heroPool{"HeroPool"};
	JXLite::MultiPlePool<int, MonsterEntity *> _monsterPool{"MonsterEntityPool"};
	JXLite::MultiPlePool<int64_t, BaseBallEntity *> _ballPool{"BallEntityPool"};
	float _heroFightToGridSizeRate = -1;
};

}
