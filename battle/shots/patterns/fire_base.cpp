/*
 * Decides on each fixed step whether an emitter fires, and makes a shot when its interval allows.
 * WantsToFire chooses by the pattern's FireCommand between a held key or the volley's switch, a
 * timed hold and the automatic trigger. The pattern and the bullet group must both be known first,
 * as a step without either makes nothing. The group also leads to the skill, whose loss or
 * finished battle counts as having stopped.
 */
#include "battle/shots/patterns/fire_base.h"

#include "battle/shots/global_shot_manager.h"
#include "battle/shots/new_bullet_group.h"
#include "battle/shots/patterns/base_pattern.h"
#include "battle/shots/shoot_manager.h"
#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"

namespace DOvid {

// How far the target walks while the shot crosses the gap. A speed value of 5000 is 0.5, so with
// trajectory.x at 1, a gap of 6 and a shot speed of 3 the lead is 1. It is never negative, so the
// caller picks the direction; a shot speed of zero gives no lead instead of a division by zero.
float LeadOn(const CombatEntity &target, float gap, Vec2 trajectory, float shotSpeed) {
	const float speed = target.GetAttValueF(AttrType::Speed) / 10000;
	if (!target.CanWalk() || speed <= 0 || shotSpeed == 0)
		return 0;
	return std::abs(speed * trajectory.x * gap / shotSpeed);
}

void FireBase::Read(Settings &read) {
	read("Shot", Shot);
	read("ShotSpeed", ShotSpeed);
	read("LocalPitch", LocalPitch);
	read("LocalOffset", LocalOffset);
	read("ParentToEmitter", ParentToEmitter);
	read("SpriteOverride", SpriteOverride);
	read("SpriteColor", SpriteColor);
	read("IsUseFireSuccessProbability", IsUseFireSuccessProbability);
	read("FireSuccessProbability", FireSuccessProbability);
	read("makeNodeOnly", makeNodeOnly);
	read("fireType", fireType);
}

// Leaves out the chance to fire and fireType, which stay this emitter's own.
void FireBase::CopySettings(const FireBase &from) {
	Shot = from.Shot;
	ShotSpeed = from.ShotSpeed;
	LocalPitch = from.LocalPitch;
	LocalOffset = from.LocalOffset;
	ParentToEmitter = from.ParentToEmitter;
	SpriteOverride = from.SpriteOverride;
	SpriteColor = from.SpriteColor;
	makeNodeOnly = from.makeNodeOnly;
}

void FireBase::Join(BasePattern &pattern, int sortOrder) {
	_controller = &pattern;
	_sortOrder = sortOrder;
}

bool FireBase::ChcekFireSuccessProbability() const {
	if (!IsUseFireSuccessProbability)
		return true;
	// A chance of 0 needs its own test, as a roll of 0 would pass the comparison; 10000 passes
	// with every roll.
	return FireSuccessProbability != 0 && GetEngine().random.Int(0, 10000) <= FireSuccessProbability;
}

void FireBase::SetTarget(CombatEntity &target) {
	_target = target;
}

CombatEntity *FireBase::Target() const {
	return _target.Get();
}

void FireBase::DoFire(bool isOn) {
	// Reset on both switches, so no count is carried from one volley into the next.
	FirstShotCounterReset();
	_doFire = isOn;
}

Vec2 FireBase::AngleToPercentage() const {
	return CalcObject::RotationToShotVector(GetNode().WorldRotation());
}

void FireBase::OnFixedStep() {
	if (_target && !_target->IsActive() && !_doFire)
		_target = nullptr; // or its pool could never hand it out again
	if (makeNodeOnly || !_controller || !_bulletGroup)
		return;
	std::shared_ptr<BaseSkill> skill = _bulletGroup->Skill();
	// A volley that the battle's end has cut short never switches its emitters off.
	_hasStoppedFiring = !skill || skill->Battle.IsFinished() || !WantsToFire();
	if (_hasStoppedFiring)
		return OnStoppedFiring();
	GlobalShotManager &globals = skill->Battle.Shots().Globals();
	if (ShootAtCurrentInterval(globals))
		InstantiateShot(globals, std::move(skill));
}

void FireBase::OnDisabled() {
	_target = nullptr;
	// A scripted emitter that is enabled again thus stays silent until the next volley switches it
	// on.
	_doFire = false;
	_hasStoppedFiring = true;
	OnStoppedFiring();
}

ShotBase *FireBase::MakeShot(GlobalShotManager &globals) {
	ShotBase *shot = Shot.empty() ? nullptr : globals.MakeShot(Shot);
	if (!shot)
		Shot.clear(); // one error is enough
	return shot;
}

// The four ways to fire

bool FireBase::WantsToFire() {
	switch (_controller->FireCommand) {
		case CommandType::Manual: return ButtonPress();
		case CommandType::ManualAutoHold: return ButtonPressAutoHold();
		case CommandType::Automatic: return AutoFire();
		case CommandType::AutomaticAutoHold: return AutoHoldTemplate(_controller->TriggerAutoFire);
	}
	return false;
}

bool FireBase::ButtonPress() {
	if (fireType == EFireType::Script)
		return _doFire;
	// WentKeyDown has to run first, as it updates _wasKeyDown. The step that sees the press
	// doesn't fire yet: up, down, down gives false, false, true.
	const bool isHeld = !WentKeyDown() && _wasKeyDown;
	if (!isHeld)
		FirstShotCounterReset();
	return isHeld;
}

bool FireBase::ButtonPressAutoHold() {
	return AutoHoldTemplate(WentKeyDown());
}

// Since the last fixed step: the input knows only of this frame, and some frames have no step.
bool FireBase::WentKeyDown() {
	const bool wasDown = std::exchange(_wasKeyDown, GetEngine().input.IsKeyDown(_controller->CommandKey));
	return _wasKeyDown && !wasDown;
}

bool FireBase::AutoFire() {
	// Resets as long as the step before had no trigger, so automatic fire begins with a fresh
	// counter.
	if (!_triggered)
		FirstShotCounterReset();
	_triggered = _controller->TriggerAutoFire;
	return _triggered;
}

bool FireBase::AutoHoldTemplate(bool command) {
	// Only the command that begins a hold resets the counter; further ones during the hold neither
	// restart nor lengthen it.
	if (command && !std::exchange(_autoHold, true))
		FirstShotCounterReset();
	if (_autoHold && !_autoHoldCounter.Flag) {
		_autoHoldCounter.Run(_controller->AutoHoldDuration, engine::Clock::FixedStep);
		return true;
	}
	// Reached when the hold has run out, and also while there is none. If the trigger stayed set,
	// an AutomaticAutoHold emitter would begin a new hold on its next step.
	_autoHold = _controller->TriggerAutoFire = false;
	_autoHoldCounter.Reset();
	return false;
}

}
