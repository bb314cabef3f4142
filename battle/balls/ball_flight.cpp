// How a ball flies: the fixed step, its contacts and the way home.
#include "battle/balls/base_ball_entity.h"

#include <glm/geometric.hpp>

#include "battle/balls/ball_component.h"
#include "battle/balls/ball_system.h"
#include "battle/balls/hit_info.h"
#include "battle/buffs/buff_component.h"
#include "battle/entities/components/mono_component.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/systems/base_battle.h"
#include "battle/systems/map_system.h"
#include "data/tables/battle_enums.h"
#include "engine/app/engine.h"
#include "engine/physics/collider.h"

namespace DOvid {
namespace {

constexpr float HorizontalAngleThreshold = 5, HorizontalOffsetAngle = -20; // degrees
constexpr float OutsideMargin = 0.5f, LookBack = 0.1f;					   // world units
constexpr double FirstOutsideCheck = 0.1, HomeFlightTime = 0.2;			   // seconds
constexpr float HomeSpeed = 20;

bool IsNearlyHorizontal(Vec2 direction) {
	return std::abs(direction.y) < std::sin(glm::radians(HorizontalAngleThreshold));
}

// All but a nearly upright face count as front or back.
Vec2 HitDirectionOf(Vec2 normal) {
	if (std::abs(normal.x) > 10 * std::abs(normal.y))
		return {normal.x > 0 ? 1 : -1, 0};
	return {0, normal.y > 0 ? 1 : -1};
}

}

void BaseBallEntity::SetDirection(Vec2 direction) {
	constexpr float shortest = 1e-5f;
	if (glm::length(direction) >= shortest)
		_direction = glm::normalize(direction);
	_wasWayFree = false;
	if (BallCharacter{BallCfg.BallCharacter} == BallCharacter::Piercing) // foot first; lanterns hang upright
		_look.SetUp(-_direction);
}

void BaseBallEntity::DoOffset(float angle) {
	SetDirection(engine::Affine::Turn(glm::radians(angle)) * _direction);
}

void BaseBallEntity::FixedUpdate() {
	Entity::FixedUpdate();
	if (Status != EBallStatus::Fly)
		return;
	_checkTime += engine::Clock::FixedStep;
	if (_checkTime > FirstOutsideCheck && IsOutsideField())
		return Recycle();
	BallMoveUpdate();
}

// Frames and steps don't keep time with each other. The picture is shown between the last two steps, so it moves evenly
// and never overshoots a wall.
void BaseBallEntity::Update() {
	Entity::Update();
	if (Status == EBallStatus::Fly)
		_look.SetLocalPosition((_stepStart - Position()) * (1 - Battle.GetEngine().clock.StepShare()));
}

bool BaseBallEntity::IsOutsideField() const {
	const MapSystem &map = Battle.GetSystem<MapSystem>();
	const Vec2 place = Position();
	return place.x < map.LeftWall->WorldPosition().x - OutsideMargin ||
		   place.x > map.RightWall->WorldPosition().x + OutsideMargin ||
		   place.y < map.BottomWall->WorldPosition().y - OutsideMargin ||
		   place.y > map.TopWall->WorldPosition().y + OutsideMargin;
}

void BaseBallEntity::BallMoveUpdate() {
	const float distance = static_cast<float>(engine::Clock::FixedStep) * Speed;
	_stepStart = Position();
	const engine::Hit hit = LookAhead(distance);
	if (!hit)
		return EntityObj->SetWorldPosition(_stepStart + _direction * distance);

	CombatEntity *monster = MonoComponent::MonsterOf(hit.collider->GetNode());
	const bool isReflect = OnArriveHitPoint(hit);
	const Vec2 in = _direction, out = glm::reflect(in, hit.normal);
	if (isReflect)
		SetDirection(out);
	if (Status == EBallStatus::Fly)
		EntityObj->SetWorldPosition(isReflect ? hit.point : _stepStart + in * distance);

	Battle.GetSystem<BallSystem>().BallHit(
		{*this, hit.point, hit.normal, in, out, HitDirectionOf(hit.normal), isReflect}, monster);
	if (monster && BallCharacter{BallCfg.BallCharacter} == BallCharacter::SpentAtFirstHit)
		Recycle();
}

// A ray passes over what contains its start, and a monster may have walked over the ball since the last step. So the
// ray starts a little way back, on the stretch that was found free.
engine::Hit BaseBallEntity::LookAhead(float distance) {
	const float back = _wasWayFree ? std::min(LookBack, distance) : 0;
	const engine::Hit hit = Battle.GetEngine().physics.CastRay(Position() - _direction * back, _direction,
															   back + distance, BallSystem::AllInTheWay);
	_wasWayFree = !hit;
	return hit;
}

bool BaseBallEntity::OnArriveHitPoint(const engine::Hit &hit) {
	if (BallSystem::IsRecycleWall(hit)) {
		_eBallSpaceMoveState = EBallSpaceMoveState::AfterHitBottomWall;
		StopAndFly2Player();
		return false;
	}
	if (&hit.collider->GetNode() == Battle.GetSystem<MapSystem>().TopWall)
		_eBallSpaceMoveState = EBallSpaceMoveState::AfterHitTopWall;
	if (IsNearlyHorizontal(_direction)) // or it would go to and fro for ever
		DoOffset(HorizontalOffsetAngle);
	return !BallSystem::IsMonster(hit) || CheckMonsterReflect();
}

bool BaseBallEntity::CheckMonsterReflect() const {
	using enum BallCharacter;
	const BallCharacter character{BallCfg.BallCharacter};
	const bool pierces = character == Piercing || character == SpentAtFirstHit ||
						 (character == Rebounding && GetAttValue(AttrType::IsPenetrate) > 0);
	return !pierces || (GetAttValue(AttrType::IsPenetrateExpansion) >= 1 &&
						_eBallSpaceMoveState == EBallSpaceMoveState::AfterHitTopWall);
}

void BaseBallEntity::StopAndFly2Player() {
	if (Status != EBallStatus::Fly)
		return;
	const Vec2 home = MasterEntity.Position();
	SetDirection(home - Position());
	Status = EBallStatus::Recycling;
	Speed = HomeSpeed;
	if (!SkillInsIDS.empty())
		MasterEntity.GetBuffComponent().CheckRemove(EBuffRemoveType::RecycleByHero, SkillInsIDS);
	_buffComponent.CheckRemove(EBuffRemoveType::RecycleByHero);
	_look.SetLocalPosition({0, 0});
	Battle.GetEngine()
		.tweens
		.Change(*this, Position(), home, HomeFlightTime, [this](Vec2 place) { EntityObj->SetWorldPosition(place); })
		.OnDone([this] { Recycle(); });
}

void BaseBallEntity::Recycle() {
	MasterEntity.GetBallComponent().RecycleBall(*this);
}

}
