/*
 * Carries a cast from the skill to the emitters: Init hands the group to each emitter and places
 * it, and DoFire settles aim and crit before it starts the pattern's volley as a task of the
 * battle. What the shots are told, such as layer and crit, lies in public fields that have to be
 * set before that task starts. A critical volley may lead to a second DoFire, and OnFrame goes on
 * aiming until the battle is finished.
 */
#include "battle/shots/new_bullet_group.h"

#include "battle/shots/patterns/base_pattern.h"
#include "battle/shots/patterns/fire_base.h"
#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"

namespace DOvid {

void NewBulletGroup::Read(Settings &read) {
	read("SetTargetDirection", SetTargetDirection);
	read("FollowTargetDirection", FollowTargetDirection);
	read("IsSetAdvance", IsSetAdvance);
	read("ParallelTargetDirection", ParallelTargetDirection);
	read("ParallelTargetDirectionAngleOffset", ParallelTargetDirectionAngleOffset);
	read("CritShare", CritShare);
	read("CritResetCD", CritResetCD);
	read("ResetInterval", ResetInterval);
	_spreadPattern = GetNode().GetBelow<BasePattern>(true);
}

void NewBulletGroup::Init(const std::shared_ptr<BaseSkill> &skill, engine::Node &parent, Vec2 position) {
	_skill = skill;
	engine::Node &node = GetNode();
	node.Each([this](engine::Node &below) {
		if (auto *emitter = below.Get<FireBase>())
			emitter->Init(*this);
	});
	node.SetParent(parent, false);
	node.SetActive(true);
	node.SetLocalRotation(0);
	node.SetLocalScale(1);
	node.SetWorldPosition(position);
	const bool isHostile = skill->Owner->Type == EntityType::Monster;
	LayerIndex = isHostile ? LayerUtility::EnemyBulletLayer : LayerUtility::PlayerBulletLayer;
	// Comes after the position is set, as the direction is measured from there.
	SetRotation(*skill->Owner);
}

void NewBulletGroup::SetRotation(const CombatEntity &owner) {
	constexpr float leastDistance = 1e-3f; // below it, the way there is only rounding
	const Vec2 away = GetNode().WorldPosition() - owner.AtkPoint();
	if (SetTargetDirection && glm::length(away) > leastDistance)
		GetNode().SetUp(away);
}

engine::Task<> NewBulletGroup::DoFire(std::shared_ptr<BaseSkill> skill, int delayShotTime) {
	// Read before the delay, so the volley turns to where the aim point was when DoFire began.
	TargetPos = skill->AimPoint();
	if (delayShotTime >= 1)
		co_await engine::Milliseconds(delayShotTime);
	CritCheck(skill);
	if (FollowTargetDirection || ParallelTargetDirection)
		Aim(*skill); // the first shots leave before the next frame's turn
	skill->Battle.Start(_spreadPattern->DoFire(skill, TargetPos));
}

void NewBulletGroup::CritCheck(const std::shared_ptr<BaseSkill> &skill) {
	if (!CritShare)
		return;
	// The rate counts in ten-thousandths: at 2500, a roll of 2499 is a crit and one of 2500 is
	// not.
	const bool isCrit = GetEngine().random.Real(0, 10000) < skill->Owner->GetAttValueF(AttrType::CritRate);
	CritType = isCrit ? ESkillCrit::Crit : ESkillCrit::NoCrit;
	// FireAgain clears the flag before it fires, so a repeat that is critical too lands in the
	// other branch: it starts no third volley, and sets the flag again for the next cast.
	if (isCrit && CritResetCD && _isCanCritReset)
		skill->Battle.Start(FireAgain(skill));
	else
		_isCanCritReset = true;
}

engine::Task<> NewBulletGroup::FireAgain(std::shared_ptr<BaseSkill> skill) {
	const engine::Ref<NewBulletGroup> self(*this);
	// With a ShootDuation of 100, three emitters 50 apart and a ResetInterval of 200, this waits
	// 450 milliseconds and two fixed steps.
	co_await engine::Milliseconds(_spreadPattern->VolleyLength() + FixedStepMilliseconds + ResetInterval);
	// Only a cast brings a place to shoot from without a target.
	if (!self || (skill->Type() == ESkillType::Trajectory && !skill->FirstSkillTarget()))
		co_return;
	_isCanCritReset = false;
	co_await DoFire(skill, 0);
}

void NewBulletGroup::OnFrame() {
	if (const std::shared_ptr<BaseSkill> skill = Skill(); skill && !skill->Battle.IsFinished())
		Aim(*skill);
}

// A living target gives a new angle; without one the last angle is applied again, so the group
// doesn't swing away when its target dies.
void NewBulletGroup::Aim(const BaseSkill &skill) {
	if (const CombatEntity *target = skill.Target.Get(); target && !target->IsDead()) {
		const Vec2 here = GetNode().WorldPosition();
		if (FollowTargetDirection)
			_lastAim = CalcObject::AngleBetweenVectors(here, AimPointOn(*target));
		else if (ParallelTargetDirection)
			_lastAim = ParallelTargetDirectionAngleOffset + CalcObject::AngleOf({0, target->HitPoint().y - here.y});
		else
			return;
	}
	GetNode().SetWorldRotation(_lastAim);
}

Vec2 NewBulletGroup::AimPointOn(const CombatEntity &target) const {
	Vec2 point = target.HitPoint();
	if (IsSetAdvance && !_spreadPattern->FireScripts().empty()) {
		const FireBase &first = *_spreadPattern->FireScripts().front();
		// The first emitter's angle and speed stand for the whole row. The angle is the one from
		// before this turn, and the lead lowers the aim point.
		point.y -= LeadOn(target, point.x - GetNode().WorldPosition().x, first.AngleToPercentage(), first.ShotSpeed);
	}
	return point;
}

}
