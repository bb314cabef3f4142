/*
 * Keeps the units of a battle and moves them between play and the pools. A Create function takes a
 * pooled entity or has the factory make one, which Own then keeps; it is listed as in play and its
 * life is started. A Release function takes it off the list, ends its life and mostly pools it for
 * later. The lists and pools hold plain pointers, while _owned holds the entities themselves, so a
 * pointer to a released unit still leads to an existing object. The ticks, pauses and questions
 * work on the lists of those in play.
 */
#include "battle/entities/entity_manager.h"

#include "battle/balls/ball_component.h"
#include "battle/balls/base_ball_entity.h"
#include "battle/battle_events.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/entities/components/death_component.h"
#include "battle/entities/entity_factory.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/layers.h"
#include "battle/shots/shoot_manager.h"
#include "battle/summons/summon_entity.h"
#include "battle/summons/summon_registry.h"
#include "battle/systems/base_battle.h"
#include "battle/systems/map_system.h"
#include "data/tables/battle_rows.h"
#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/va_dozavu.h"
#include "player/attributes/periphery_attr_manager.h"
#include "player/heroes/hero_role_manager.h"

using JXLite::VadoZavu;

namespace DOvid {
namespace {

// A ball knows one master for all its lives.
int64_t BallKey(int id, const HeroEntity &master) {
	// The master's InsID fills the upper half and the ball's row the lower: master 3 and row 7
	// give 3 * 2^32 + 7 = 12884901895. The row must not be negative, or its sign bits would cover
	// the master's half.
	return int64_t{master.InsID} << 32 | id;
}

}

EntityManager::EntityManager(BaseBattle &battle)
	: _battle(battle), _root(battle.GetEngine().world.Add("EntitiesRoot")), _heroRoot(_root.AddChild("PlayerRoot")),
	  _ballRoot(_root.AddChild("BallRoot")), _monsterRoot(_root.AddChild("MonsterRoot")),
	  _player(std::make_unique<PlayerEntity>(battle)), _summons(std::make_unique<SummonRegistry>(battle)) {
	VadoZavu::StrEventMgr().AddEvent(BattleEventType::BattleRoundEnd, *this, &EntityManager::OnBattleRoundEnd);
}

// Defined here, where the types that the unique_ptr members must delete are complete.
EntityManager::~EntityManager() = default;

template <class Kind> Kind *EntityManager::Own(std::unique_ptr<Kind> entity) {
	// A null from the factory passes through unrecorded, so callers may nest the two calls and
	// check once.
	Kind *made = entity.get();
	if (made)
		_owned.push_back(std::move(entity));
	return made;
}

// Coming into play

void EntityManager::CreatHeroEntitys() {
	const auto lineup = Main::HeroRoleManager::Ins().GetAllHeroWithLocation();
	// Only the hero in the first place of the lineup is brought in. Without him there is no battle
	// to run, hence the exception and not a null.
	if (lineup.empty() || !CreateHero(*lineup.begin()->second, ECamp::Player, DOvidConfig::Player::HeroPos))
		throw std::runtime_error("there is no hero to fight it");
}

HeroEntity *EntityManager::CreateHero(const Main::HeroData &data, ECamp camp, Vec2 position) {
	// This way always builds a new hero and doesn't look into the pool, unlike CreateHeroEntity.
	return Enter(Own(EntityFactory::CreateHero(_battle, data, _heroRoot)), camp, position);
}

HeroEntity *EntityManager::CreateHeroEntity(const Main::HeroCardCfg &card, ECamp camp, Vec2 position) {
	HeroEntity *hero = _heroPool.Get(card.ID);
	// A new hero gets the card's figure for level 1.
	return Enter(hero ? hero : Own(EntityFactory::CreateHeroEntity(_battle, card, 1, _heroRoot)), camp, position);
}

HeroEntity *EntityManager::Enter(HeroEntity *hero, ECamp camp, Vec2 position) {
	if (!hero)
		return nullptr;
	hero->Camp = camp;
	// An opponent's hero lies on the monsters' layer, so that MonoComponent::MonsterOf finds him
	// as it finds a monster.
	hero->EntityObj->SetLayer(camp == ECamp::Opponent ? LayerUtility::MonsterLayer : LayerUtility::PlayerLayer);
	hero->EntityObj->SetWorldPosition(position);
	hero->EntityObj->SetActive(true);
	// Listed before his life begins, so he already counts as in play during OnActive. Monsters are
	// listed only after theirs.
	_allHeros.push_back(hero);
	hero->OnActive();
	return hero;
}

// The node is switched on first: that resets its figure, and would wipe a birth that had begun.
MonsterEntity *EntityManager::CreateMonsterEntity(int id, Vec2 position, std::span<const float> levelPowerUp,
												  std::span<const KFValue> wavePowerUp) {
	// The row is looked up only when the pool has nothing to give. An unknown id yields null and
	// leaves the lists untouched.
	MonsterEntity *monster = _monsterPool.Get(id);
	if (!monster)
		if (const auto *row = _battle.Assets().GetRow<Main::XMonsterCfg>("XMonster", id))
			monster = Own(EntityFactory::CreateMonsterEntity(_battle, *row, _monsterRoot));
	if (!monster)
		return nullptr;
	monster->EntityObj->SetWorldPosition(position);
	monster->EntityObj->SetActive(true);
	monster->OnActive(levelPowerUp, wavePowerUp);
	_allMonsters.push_back(monster);
	return monster;
}

BaseBallEntity *EntityManager::CreateBallEntity(int id, HeroEntity &master) {
	// The key includes the master, so a hero never gets a ball that was built for another.
	BaseBallEntity *ball = _ballPool.Get(BallKey(id, master));
	if (!ball)
		if (const auto *row = _battle.Assets().GetRow<Main::BattleItemsCfg>("BattleItems", id))
			ball = Own(EntityFactory::CreateBallEntityNew(_battle, *row, master, _ballRoot));
	if (!ball)
		return nullptr;
	_allBallEntities.push_back(ball);
	ball->OnTaken();
	return ball;
}

engine::Node *EntityManager::CreateBlock(Vec2 position) {
	engine::Node *tile = EntityFactory::CreateTile(_battle, _heroRoot);
	if (tile)
		tile->SetWorldPosition(position);
	return tile;
}

// Steps

void EntityManager::FixedUpdate() {
	Tick(&Entity::FixedUpdate);
}

void EntityManager::Update() {
	Tick(&Entity::Update);
}

// Balls are stepped by their hero's queue. Monsters that come during the walk wait for the next one.
void EntityManager::Tick(void (Entity::*hook)()) {
	// The heroes are walked in place, so a hook must not bring one in or take one off the list.
	for (HeroEntity *hero : _allHeros)
		(hero->*hook)();
	// A monster released during the walk is still in this copy, but it is inactive by then, and
	// Entity::Tick calls none of its components.
	_ticked = _allMonsters;
	for (MonsterEntity *monster : _ticked)
		(monster->*hook)();
}

void EntityManager::OnPauseBattle() {
	// For a plain CombatEntity this only forbids walking, and its ticks go on. SetActive is what
	// stops the ticks.
	std::ranges::for_each(_allHeros, &CombatEntity::PauseBattle);
	std::ranges::for_each(_allMonsters, &CombatEntity::PauseBattle);
	_summons->OnPauseBattle();
}

void EntityManager::OnUnPauseBattle() {
	std::ranges::for_each(_allHeros, &CombatEntity::UnPauseBattle);
	std::ranges::for_each(_allMonsters, &CombatEntity::UnPauseBattle);
	_summons->OnUnPauseBattle();
}

void EntityManager::SetActive(bool isActive) {
	const auto set = [isActive](Entity *entity) { entity->SetActive(isActive); };
	std::ranges::for_each(_allHeros, set);
	std::ranges::for_each(_allMonsters, set);
	for (SummonEntity *summon : _summons->All())
		summon->SetActive(isActive);
}

void EntityManager::OnBattleRoundEnd(const JXLite::Args &) {
	std::ranges::for_each(_allHeros, &CombatEntity::OnBattleRoundEnd);
	// Walked on a copy, so that a monster may leave the list while it handles the round's end.
	std::ranges::for_each(std::vector(_allMonsters), &CombatEntity::OnBattleRoundEnd);
}

// Leaving play

void EntityManager::ReleaseMonster(MonsterEntity &monster) {
	// Leaving the list comes first and serves as the guard: a second call for the same life finds
	// nothing and returns, so no monster gets into the pool twice.
	if (std::erase(_allMonsters, &monster) == 0)
		return;
	monster.OnRelease();
	monster.EntityObj->SetActive(false);
	// Pooled last, once the life has ended and the node is off, so that the pool holds only
	// monsters ready for a new life.
	_monsterPool.Release(monster.ID, &monster);
}

void EntityManager::ReleaseBallEntity(BaseBallEntity &ball) {
	if (std::erase(_allBallEntities, &ball) == 0)
		return;
	ball.OnRelease();
	// This must be the same key that CreateBallEntity asks for, or the ball would never be found
	// again.
	_ballPool.Release(BallKey(ball.ID, ball.MasterEntity), &ball);
}

void EntityManager::ReleaseAllMonsterEntity() {
	while (!_allMonsters.empty()) {
		// The map lets go of the monster while it is still in play. ReleaseMonster then shortens
		// the list, which is what ends the loop.
		_battle.GetSystem<MapSystem>().RemoveMonsterFromMap(*_allMonsters.back());
		ReleaseMonster(*_allMonsters.back());
	}
}

void EntityManager::ReleaseAllBallEntity() {
	// The heroes' ball components give back their own balls first, and the loop below takes what
	// is left.
	for (HeroEntity *hero : _allHeros)
		hero->GetBallComponent().ReleaseAllBall();
	while (!_allBallEntities.empty()) // those that were never thrown
		ReleaseBallEntity(*_allBallEntities.back());
}

void EntityManager::ReleaseHero(HeroEntity &hero, bool forceRemove) {
	if (std::ranges::count(_allHeros, &hero) == 0)
		return;
	// Without force only his life ends: he stays in the list with his node switched on, and isn't
	// pooled.
	if (!forceRemove)
		return hero.OnRelease();
	DestroySingleHero(hero);
	_heroPool.Release(hero.ID, &hero);
}

void EntityManager::DestroySingleHero(HeroEntity &hero) {
	// The hero isn't pooled here. ReleaseHero does that itself afterwards, while heroes cleared by
	// OnDestroyHeros stay out of the pool.
	if (std::erase(_allHeros, &hero) == 0)
		return;
	hero.OnRelease();
	hero.EntityObj->SetActive(false);
}

void EntityManager::SetLeftMonsterDead(bool isUnscaleTime) {
	// A copy again, since a death may take the monster off the list. SystemKilled leaves no
	// experience or drops.
	for (MonsterEntity *monster : std::vector(_allMonsters))
		if (!monster->IsDead())
			monster->GetDeathComponent()->Death(DeathType::SystemKilled, isUnscaleTime);
}

void EntityManager::OnDestroyHeros() {
	while (!_allHeros.empty())
		DestroySingleHero(*_allHeros.back());
	_battle.Shots().ParkGroups();
}

void EntityManager::OnEndBattle() {
	OnDestroyHeros();
	ReleaseAllMonsterEntity();
}

// Questions

std::vector<HeroEntity *> EntityManager::GetHerosByCamp(ECamp camp) const {
	// The caller gets a list of his own, which stays valid when heroes come or go.
	std::vector<HeroEntity *> heroes = _allHeros;
	std::erase_if(heroes, [camp](const HeroEntity *hero) { return hero->Camp != camp; });
	return heroes;
}

BaseBallEntity *EntityManager::GetBallBySkillInsId(int skillInsId) const {
	// Searches only the balls in play, and the first that carries the skill instance wins.
	for (BaseBallEntity *ball : _allBallEntities)
		if (std::ranges::count(ball->SkillInsIDS, skillInsId) > 0)
			return ball;
	return nullptr;
}

bool EntityManager::IsHaveBoss() const {
	// A boss that is dead but still listed doesn't count.
	return std::ranges::any_of(_allMonsters,
							   [](const MonsterEntity *monster) { return monster->IsBoss() && !monster->IsDead(); });
}

float EntityManager::GetHeroMaxRateOfFightToGridCount() {
	// Worked out once and then kept, so later changes to the lineup or its attributes don't show.
	// A result of 0 isn't taken as known and is worked out again at the next call.
	if (_heroFightToGridSizeRate > 0)
		return _heroFightToGridSizeRate;
	Main::PeripheryAttrManager &sums = Main::PeripheryAttrManager::Ins();
	for (const auto &[location, hero] : Main::HeroRoleManager::Ins().GetAllHeroWithLocation()) {
		// The sums are brought up to the hero's level before they are read. The highest BasicAtk
		// wins: 120, 300 and 250 give 300.
		sums.UpdateAttr(hero->Uid, hero->Lv);
		if (AttributeComponent *attributes = sums.GetAttrComponent(hero->Uid))
			_heroFightToGridSizeRate =
				std::max(_heroFightToGridSizeRate, static_cast<float>(attributes->GetValue(AttrType::BasicAtk)));
	}
	return _heroFightToGridSizeRate;
}

}
