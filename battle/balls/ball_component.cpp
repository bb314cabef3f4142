/*
 * Moves the hero's balls between a waiting queue and two lists of flying ones. OnUpdate counts
 * time and throws the first ready ball; RecycleBall takes it out of its list when the flight ends
 * and queues or dismisses it. The lists hold bare pointers, while the entities are made and
 * released through the battle's Entities(). A ball that has to go while it flies is only marked in
 * _willRemoveItems, and RecycleBall acts on the mark.
 */
#include "battle/balls/ball_component.h"

#include <cmath>

#include "battle/balls/base_ball_entity.h"
#include "battle/balls/ray_line_component.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_animator_component.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/skills/skill_component.h"
#include "battle/systems/base_battle.h"
#include "data/game_config.h"
#include "engine/app/engine.h"
#include "framework/utility/id_factory.h"
#include "hub/guide/guide_manager.h"
#include "player/data_manager.h"

namespace DOvid {
namespace {

bool HasMiniItem(const BaseBallEntity &ball) {
	return ball.EquipItem() && ball.EquipItem()->ItemType == EBattleItemType::MiniBall;
}

}

// Which balls he has

void BallComponent::AddInitMiniBall() {
	OnMiniBallNumbChange(0, _entity.GetAttValue(AttrType::MiniBallNumb));
}

void BallComponent::CreatMiniBall() {
	const int id = Main::GlobalInt(Main::GameConfig::GlobalConfig::Q7MiniBallID);
	CreateBall(std::make_shared<EquipedItem>(EquipedItem{id, 1, JXLite::IdFactory::NewGuid()}));
}

BaseBallEntity *BallComponent::CreateBall(EquipedItemPtr item) {
	BaseBallEntity *ball = _entity.Battle.Entities().CreateBallEntity(item->BattleItemId, _entity);
	if (!ball)
		return nullptr;
	Enqueue(*ball);
	// Whoever answers BallAdd can't count on the item yet, as it is set one line later.
	_entity.Battle.BallAdd(*ball);
	ball->SetEquipedItem(std::move(item));
	return ball;
}

void BallComponent::UpgradeBall(EquipedItemPtr item) {
	if (BaseBallEntity *ball = GetBallByEquipInsID(item->SelectInsId))
		ball->SetEquipedItem(std::move(item));
}

void BallComponent::RemoveBall(const EquipedItem &item) {
	BaseBallEntity *ball = GetBallByEquipInsID(item.SelectInsId);
	// Remove succeeds only for a waiting ball. One that was found but isn't waiting is in flight,
	// so its id is noted for RecycleBall.
	if (ball && _ballPool.Remove(ball))
		Dismiss(*ball);
	else if (ball)
		_willRemoveItems.push_back(item.SelectInsId);
}

void BallComponent::OnMiniBallNumbChange(int oldNum, int newNum) {
	// One of the two steps is idle: from 2 to 5 this gets -3 and removes none, then three are
	// made; from 5 to 2 it removes three and the loop doesn't run.
	RemoveMiniBall(oldNum - newNum);
	for (int count = oldNum; count < newNum; ++count)
		CreatMiniBall();
}

void BallComponent::RemoveMiniBall(int num) {
	// Walks a copy, because RemoveBall changes the queue. Balls already marked are passed over, or
	// two decreases in a row would count the same flying ball twice.
	for (BaseBallEntity *ball : GetAllBall(false))
		if (num > 0 && HasMiniItem(*ball) &&
			std::ranges::count(_willRemoveItems, ball->EquipItem()->SelectInsId) == 0) {
			RemoveBall(*ball->EquipItem());
			--num;
		}
}

void BallComponent::ReleaseAllBall() {
	// Dismiss leaves the lists alone, so they are emptied afterwards. The marks go too, as no
	// flight is left to end.
	for (BaseBallEntity *ball : GetAllBall(true))
		Dismiss(*ball);
	_ballPool = {};
	_activeBalls.clear();
	_consumableBalls.clear();
	_willRemoveItems.clear();
}

// Throwing

void BallComponent::UpdateAtkSpeed() {
	// Until this first runs the interval is the largest int, about 24 days, so nothing is thrown.
	_shootSpeed = _entity.GetAttValue(AttrType::ShootSpeed);
}

void BallComponent::OnAttributeChanged(AttrType id) {
	if (id == AttrType::ShootSpeed)
		UpdateAtkSpeed();
}

void BallComponent::OnFixedUpdate() {
	TickFlying(&Entity::FixedUpdate);
}

// What goes beyond the interval counts for the next one, so his rate is the same on every display.
void BallComponent::OnUpdate() {
	if (Main::GuideManager::IsStepOpen(Main::GameConfig::Guide::Guide102)) // first the player learns to aim
		return;
	TickFlying(&Entity::Update);
	_shootTimeCount += _entity.Battle.GetEngine().clock.Delta() * 1000.0;
	if (_shootTimeCount < _shootSpeed)
		return;
	// With an interval of 300, a count of 350 leaves 50, and so does 950, after a single throw.
	// The floor of 1 keeps fmod from a divisor of 0, which would give NaN.
	_shootTimeCount = std::fmod(_shootTimeCount, std::max(_shootSpeed, 1)); // one throw a frame: none is owed
	ShootBall(_entity.GetRayLineComponent().GetRayDir(), _entity.Position());
}

// Balls come home and skills throw more during the walk.
void BallComponent::TickFlying(void (Entity::*hook)()) {
	for (const auto *flying : {&_activeBalls, &_consumableBalls}) {
		_ticked = *flying;
		for (BaseBallEntity *ball : _ticked)
			(ball->*hook)();
	}
}

void BallComponent::ShootBall(Vec2 dir, Vec2 position) {
	if (BaseBallEntity *ball = GetBallFromPool()) {
		// Listed before it is launched, since RecycleBall ignores a ball that is in neither list.
		_activeBalls.push_back(ball);
		OnShootBall(*ball, dir, position);
		_entity.GetAnimator().PlayThrow();
	}
}

void BallComponent::ShotConsumableBall(BaseBallEntity &ball, Vec2 dir, Vec2 position) {
	_consumableBalls.push_back(&ball);
	OnShootBall(ball, dir, position);
}

// Those that aren't ready go behind the others of their rank.
BaseBallEntity *BallComponent::GetBallFromPool() {
	BaseBallEntity *ready = nullptr;
	_tempBallPool.clear();
	while (!ready && _ballPool.Count() > 0) {
		if (BaseBallEntity *ball = _ballPool.Dequeue(); ball->IsCanShoot())
			ready = ball;
		else
			_tempBallPool.push_back(ball);
	}
	// Put back only after the search: inside the loop, a rank in which none is ready would go
	// round for ever. With A, B, C of one rank and A not ready, B is thrown and C, A remain.
	for (BaseBallEntity *ball : _tempBallPool)
		Enqueue(*ball);
	return ready;
}

void BallComponent::OnShootBall(BaseBallEntity &ball, Vec2 dir, Vec2 position) {
	ball.OnActive();
	ball.Shoot(dir, position);
	_entity.Battle.BallShoot(ball);
}

void BallComponent::RecycleBall(BaseBallEntity &ball) {
	if (std::erase(_activeBalls, &ball) + std::erase(_consumableBalls, &ball) == 0)
		return; // a flight ends once
	ball.OnRelease();
	const bool isRemoved = ball.EquipItem() && std::erase(_willRemoveItems, ball.EquipItem()->SelectInsId) > 0;
	if (!isRemoved && ball.GetBallRecycle())
		Enqueue(ball);
	else
		Dismiss(ball);
	_entity.Battle.BallRecycle(ball);
}

void BallComponent::Dismiss(BaseBallEntity &ball) {
	CheckRecycleMiniBall(ball);
	_entity.Battle.Entities().ReleaseBallEntity(ball);
}

// A skill remembers the ball of its last hit: left with the hero, it would keep that from its pool for good.
void BallComponent::CheckRecycleMiniBall(BaseBallEntity &ball) {
	if (ball.BallType() != EBallType::Mini)
		return;
	for (const int id : ball.SkillInsIDS)
		_entity.GetSkillComponent().RemoveSkillByInsId(id);
	// With the list empty, OnTaken asks the hero for the skill anew in the next life.
	ball.UpdateSkillIDS();
}

void BallComponent::Enqueue(BaseBallEntity &ball) {
	_ballPool.Enqueue(&ball, ball.BallCfg.BallSort);
}

// Questions

std::vector<BaseBallEntity *> BallComponent::GetAllBall(bool includeOneTimeUse) const {
	std::vector<BaseBallEntity *> balls = _activeBalls;
	balls.insert(balls.end(), _ballPool.begin(), _ballPool.end());
	if (includeOneTimeUse)
		balls.insert(balls.end(), _consumableBalls.begin(), _consumableBalls.end());
	return balls;
}

// One-time balls in _consumableBalls are not searched, so neither question below finds them.
template <class Test> BaseBallEntity *BallComponent::FindBall(Test test) const {
	if (const auto waiting = std::ranges::find_if(_ballPool, test); waiting != _ballPool.end())
		return *waiting;
	const auto flying = std::ranges::find_if(_activeBalls, test);
	return flying == _activeBalls.end() ? nullptr : *flying;
}

BaseBallEntity *BallComponent::GetBallByEquipInsID(int equipInsId) const {
	return FindBall(
		[=](BaseBallEntity *ball) { return ball->EquipItem() && ball->EquipItem()->SelectInsId == equipInsId; });
}

BaseBallEntity *BallComponent::GetBallBySkillInsID(int skillInsId) const {
	return FindBall([=](BaseBallEntity *ball) { return std::ranges::count(ball->SkillInsIDS, skillInsId) > 0; });
}

}
