/*
 * Stretches a beam from the shot to one living target on every update and hits that target at
 * intervals. Update finds the target, shifts the shot along with its bullet group, sizes the beam,
 * and ends the shot when no target is left or the time is up. The beam's node is made once and
 * kept for later uses of the shot, so InitialSet has to reset the growth, the clock and the start
 * points.
 */
#include "battle/shots/lasers/shot_hold_laser_effect.h"

#include "battle/entities/hero/hero_animator_component.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/shots/global_shot_manager.h"
#include "battle/shots/new_bullet_group.h"
#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"
#include "engine/physics/collider.h"

namespace DOvid {

void ShotHoldLaserEffect::Read(Settings &read) {
	ShotBase::Read(read);
	read("Laser", Laser);
	read("LaserTotalTime", LaserTotalTime);
	read("HurtDuration", HurtDuration);
	read("tipOffset", tipOffset);
	read("Collider", StartsAtTarget);
}

void ShotHoldLaserEffect::InitialSet() {
	ShotBase::InitialSet();
	if (!_laser && !MakeBeam())
		return RePoolOrDestroy();
	_laser->SetActive(false); // until it is aimed
	_growth = {};
	_clock = {};
	_currTime = 0;
	_groupStart = BulletGroup()->GetNode().WorldPosition();
	_start = Position();
}

bool ShotHoldLaserEffect::MakeBeam() {
	_laser = Globals().MakePart(Laser);
	if (!_laser)
		return false;
	_laser->SetParent(GetNode(), false);
	_laserBody = _laser->Child("Body") ? _laser->Child("Body") : _laser;
	// Taken before Movement first writes a scale, which would otherwise be read back as the
	// template's.
	_bodyHeight = _laserBody->LocalScale().y;
	return true;
}

void ShotHoldLaserEffect::Update(float seconds) {
	_currTime += seconds;
	if (!SkillTarget())
		Skill().UpdateTarget();
	CombatEntity *target = SkillTarget();
	if (!target) {
		StopAttackAnim();
		return RePoolOrDestroy();
	}
	// The shot moves first, as the beam starts from its position.
	FollowGroup();
	Movement(*target, seconds);
	if (_currTime >= LaserTotalTime)
		RePoolOrDestroy();
}

CombatEntity *ShotHoldLaserEffect::SkillTarget() {
	const auto lives = [](const CombatEntity *entity) { return entity && entity->IsActive() && !entity->IsDead(); };
	// A target that died or was switched off is replaced by the skill's first one, but only if
	// that one lives.
	if (!lives(_skillTarget.Get()))
		_skillTarget = lives(Skill().FirstSkillTarget()) ? Skill().FirstSkillTarget() : nullptr;
	return _skillTarget.Get();
}

void ShotHoldLaserEffect::Movement(CombatEntity &target, float seconds) {
	const Vec2 end = target.Position(), source = StartsAtTarget ? end : Position();
	_laser->SetActive(true);
	_laser->SetWorldPosition(source);
	// The body points to the left, hence the half turn.
	_laserBody->SetWorldRotation(CalcObject::AngleBetweenVectors(source, end) - 180);
	_laserBody->SetLocalScale(Vec2{_growth.Step(source, end, ScaledSpeed() * seconds), _bodyHeight} + tipOffset);
	if (_clock.Tick(HurtDuration, seconds))
		OnHit(*target.EntityObj, 0);
}

// Once its group has moved sideways.
void ShotHoldLaserEffect::FollowGroup() {
	const NewBulletGroup *group = BulletGroup();
	// With the group's start at (2,1) and the shot's at (3,1), a group now at (5,4) puts the shot
	// at (6,4).
	if (group && group->GetNode().WorldPosition().x != _groupStart.x)
		GetNode().SetWorldPosition(group->GetNode().WorldPosition() - _groupStart + _start);
}

void ShotHoldLaserEffect::StopAttackAnim() const {
	if (Owner().Type == EntityType::Hero)
		static_cast<HeroEntity &>(Owner()).GetAnimator().SetStop();
}

void ShotHoldLaserEffect::Forget() {
	ShotBase::Forget();
	_skillTarget = nullptr;
}

}
