// What comes of a shot's contacts.
#include "battle/shots/base/shot_base.h"

#include "battle/balls/base_ball_entity.h"
#include "battle/entities/components/mono_component.h"
#include "battle/shots/new_bullet_group.h"
#include "battle/shots/patterns/base_pattern.h"
#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/target_factory.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "engine/physics/collider.h"

namespace DOvid {
namespace {

// Attributes count in parts of 10000: 2000 per time, three times, gives 0.6. The product is formed
// in 64 bits so that it can't overflow.
float Increase(const CombatEntity &attacker, AttrType perTime, int times) {
	return static_cast<float>(int64_t{times} * attacker.GetAttValue(perTime)) / 10000;
}

}

void ShotBase::OnContactBegan(const engine::Contact &contact) {
	if (!_hasEnded)
		contact.IsSolid() ? OnCollisionEnter(contact) : OnTriggerEnter(contact.other->GetNode());
}

void ShotBase::OnContactEnded(const engine::Contact &contact) {
	// The owner may have left the battle before the contact ends, and the exit hooks may need it.
	if (!_hasEnded && _skill->Owner)
		contact.IsSolid() ? OnCollisionExit(contact.other->GetNode()) : OnTriggerExit(contact.other->GetNode());
}

void ShotBase::OnCollisionEnter(const engine::Contact &contact) {
	engine::Node &other = contact.other->GetNode();
	// Only air walls throw a shot back, and only while rebounds are left. With a count of 1 the
	// first wall reflects it, and the second goes to OnHit like anything else.
	const bool mayRebound = IsCatapultOnTheWall && _counts.wallRebounds < CatapultOnTheWallCount;
	if (!mayRebound || other.Layer() != LayerUtility::AirWallLayer)
		return OnHit(other, 0);
	PerformReboundAction(contact.normal);
	++_counts.wallRebounds;
}

// Balls are looked at before entities, and only by shots on the enemy bullet layer. A null answer
// doesn't mean that the shot lives on, so callers must not go on using it as if it did.
CombatEntity *ShotBase::OnHitCheck(engine::Node &other) {
	if (_hasEnded || !_skill->Battle.InBattle())
		return nullptr;
	if (GetNode().Layer() == LayerUtility::EnemyBulletLayer && other.Layer() == LayerUtility::BallLayer) {
		MeetBall(other);
		return nullptr;
	}
	if (!IsIgnoreObstacle && other.Layer() == LayerUtility::ObstacleLayer) {
		RePoolOrDestroy();
		return nullptr;
	}
	CombatEntity *target = MonoComponent::EntityOf(other);
	return target && target->Camp != Owner().Camp ? target : nullptr;
}

void ShotBase::MeetBall(engine::Node &other) {
	const auto *link = other.GetAbove<BallMonoCompoment>();
	if (!link || std::ranges::count(RicochetOffBallTypes, link->BallEntity.BallCfg.Type) == 0) {
		ShowStopped();
		return RePoolOrDestroy();
	}
	BaseBallEntity &ball = link->BallEntity;
	// Only the ball changes course here; the shot's upward direction, mirrored at the line between
	// the two, becomes the ball's new one.
	ball.Shoot(glm::reflect(GetNode().Up(), CalcObject::DirectionTo(Position(), ball.Position())), ball.Position());
}

// Without it, a shot that a ball has caught would seem to vanish.
void ShotBase::ShowStopped() {
	if (StoppedEffect != 0)
		_skill->DoEffect(StoppedEffect, Position());
}

void ShotBase::OnHit(engine::Node &other, float dmgAddition) {
	CombatEntity *target = OnHitCheck(other);
	if (!target)
		return;
	// The count covers the whole life and includes this contact, so the first one is 1.
	const int contacts = ++_counts.contacts;
	TowardsTargetAlways = nullptr;
	_skill->SetAttackSameTargetTimes(target);
	if (_multiplier)
		dmgAddition += _multiplier->ChangeMultiplierNum;

	switch (BulletHurtType{_skill->Config.HurtType}) {
		case BulletHurtType::Area: return Hit(*target, dmgAddition);
		case BulletHurtType::OnlyOne: Hit(*target, dmgAddition); return RePoolOrDestroy();
		case BulletHurtType::MaxCount: {
			// With a count of 3 the hits get no bonus, then one, then two, and the third ends the
			// shot. Once the emitter is gone the limit falls to 1, so a shot that has already hit
			// somebody ends at its next contact without hurting.
			const int most = BulletGroup() ? BulletGroup()->Pattern()->PenetrasionCount : 1;
			if (contacts <= most)
				Hit(*target, dmgAddition + Increase(Owner(), AttrType::PenetrasionDmgInc, contacts - 1));
			if (contacts >= most)
				RePoolOrDestroy();
			return;
		}
		case BulletHurtType::MaxCatapultCount: return Bounce(*target, dmgAddition);
		case BulletHurtType::Distance: return;
	}
}

void ShotBase::Hit(CombatEntity &target, float dmgAddition) {
	_skill->OnCollisionEnter({.Skill = _skill.get(),
							  .Attacker = _skill->Owner,
							  .Target = target,
							  .DmgAddition = dmgAddition,
							  .CritType = _critType});
}

// From target to target

void ShotBase::Bounce(CombatEntity &target, float dmgAddition) {
	IsTowardsPlayer = false;
	if (!IsNeedCatapult())
		return RePoolOrDestroy();
	Hit(target, dmgAddition + Increase(Owner(), AttrType::CatapultDmgInc, _counts.bounces));
	AddList(target);
	if (!PerformCatapultAction(false) || ++_counts.bounces > _maxCatapultCount)
		RePoolOrDestroy();
}

// A lucky bounce begins the count anew, so such a chain has neither a limit nor a bonus.
bool ShotBase::IsNeedCatapult() {
	constexpr int luckyLimit = 4;
	if (IsCatapult)
		return _counts.bounces <= _maxCatapultCount;
	// The chance is in parts of 10000 and is rolled anew at each contact.
	if (ProbabilityCatapult <= 0 || ProbabilityCatapult < static_cast<float>(GetEngine().random.Int(0, 10001)))
		return false;
	_counts.bounces = 0;
	_maxCatapultCount = luckyLimit;
	return true;
}

void ShotBase::AddList(CombatEntity &entity) {
	// The dead are left out, and nobody is listed twice, so the size of the chain tells how many
	// different entities it holds.
	if (!entity.IsDead() && std::ranges::count(_catapultEntityList, &entity, &engine::Ref<CombatEntity>::Get) == 0)
		_catapultEntityList.emplace_back(entity);
}

bool ShotBase::PerformCatapultAction(bool isFromHero) {
	CombatEntity *next = NextCatapultTarget(isFromHero);
	if (!next)
		return false;
	HeadFor(next->HitPoint());
	TowardsTarget = next;
	return true;
}

// Prefers somebody whom the chain hasn't hit. Failing that, a chain of two or more goes back to
// its earliest living member.
CombatEntity *ShotBase::NextCatapultTarget(bool isFromHero) {
	auto &chain = _catapultEntityList;
	std::erase_if(chain, [](const engine::Ref<CombatEntity> &entity) { return entity->IsDead(); });
	// Listing the owner keeps it from being chosen as a fresh target.
	if (const std::vector<int> &filter = _skill->GetFilterConditiontCfg(); filter.size() > 2 && filter[2] == 1)
		AddList(Owner());

	TargetFactory &targets = _skill->Battle.Targets();
	if (CombatEntity *fresh = targets.SelectTarget(*_skill, Position(), EnemyOf(Owner().Camp), chain))
		return fresh;
	if (chain.size() >= 2)
		return chain.front().Get();
	// The way by the hero costs two bounces, one to him and one back. With a limit of 3 it is open
	// after one bounce but not after two.
	if (!IsCatapultPlayer || _maxCatapultCount - _counts.bounces < 2)
		return nullptr;
	// The hero himself sends the shot back to the one it came from, instead of to another hero.
	if (isFromHero)
		return chain.empty() ? nullptr : chain.front().Get();
	IsTowardsPlayer = true;
	return targets.SelectHeroTarget(*_skill, Owner().Camp);
}

// From walls

void ShotBase::PerformReboundAction(Vec2 normal) {
	// The direction is taken from the node's rotation, not from Trajectory, and both agree again
	// afterwards. The normal must have length 1 for the reflection to be true.
	Trajectory = glm::reflect(CalcObject::RotationToShotVector(GetNode().WorldRotation()), normal);
	GetNode().SetWorldRotation(CalcObject::AngleOf(Trajectory));
}

void ShotBase::ReboundFromScreen(Vec2 normal, bool isCounted) {
	// Once the counted rebounds are used up the call does nothing, and the shot keeps its course.
	// Uncounted ones have no limit and use none up.
	if (isCounted && _counts.screenRebounds >= CatapultOnTheScreenCount)
		return;
	PerformReboundAction(normal);
	_counts.screenRebounds += isCounted;
}

}
