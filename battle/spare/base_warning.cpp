/*
 * Shows a warning on the field for a set time. CreateWarning instantiates the template, adds the
 * component for the kind and calls OnActive, which stores the data, restarts the timer and lets
 * the kind set its size or aim through Show. After that OnFrame counts the time, lets the kind
 * follow whom it marks while the placing window is open, and raises the hide flag at the end; the
 * lane and the tracking laser also turn in OnLateFrame.
 */
#include "battle/spare/base_warning.h"

#include "battle/effects/asset_cache_manager.h"
#include "battle/entities/combat_entity.h"
#include "battle/shots/support/calc_object.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "engine/core/log.h"

namespace DOvid {

namespace {

BaseWarning &AddKind(engine::Node &node, EarlyWarningType type) {
	switch (type) {
		case EarlyWarningType::Sprint: return node.Add<SprintWarning>();
		case EarlyWarningType::Ellipse: return node.Add<EllipseWarning>();
		case EarlyWarningType::TrackLaser: return node.Add<TrackLaserWarning>();
		case EarlyWarningType::StaticLaser: return node.Add<StaticLaserWarning>();
		default: return node.Add<CircleWarning>();
	}
}

}

BaseWarning *BaseWarning::CreateWarning(BaseBattle &battle, const WarningData &data) {
	if (data.WarningType == EarlyWarningType::Rectange)
		return nullptr;
	engine::Node *node = battle.Assets().Instantiate(data.Path, WarningTools::Parent(battle.GetEngine().world));
	if (!node)
		return nullptr;
	BaseWarning &warning = AddKind(*node, data.WarningType);
	warning.OnActive(data);
	return &warning;
}

void BaseWarning::OnCreated() {
	_initScale = GetNode().LocalScale();
}

void BaseWarning::OnActive(const WarningData &data) {
	// Show reads the data, so it must be stored first; the rotation is cleared before Show too, or
	// it would undo a beam's aim.
	_data = data;
	_timer = 0;
	_isHide = false;
	GetNode().SetWorldRotation(0);
	Show();
}

void BaseWarning::OnFrame() {
	_timer += GetEngine().clock.Delta();
	if (IsBeingPlaced())
		SetPosition();
	if (_timer >= _data.DurationTime && !std::exchange(_isHide, true))
		_timer = 0;
}

void EllipseWarning::Show() {
	if (!_data.Scale)
		return engine::LogError("EllipseWarning args is Invalid");
	GetNode().SetLocalScale(*_data.Scale);
	WarningTools::PlayOutOver(GetNode(), _data.DurationTime);
}

void EllipseWarning::SetPosition() {
	if (const auto &marked = _data.Pos == EarlyWarningPos::Target ? _data.Target : _data.Caster)
		GetNode().SetWorldPosition(marked->HitPoint());
}

void SprintWarning::Show() {
	if (!_data.ChargeDistance)
		return engine::LogError("SprintWarning args is null");
	const float factor = WarningTools::FactorToWidth(GetNode(), *_data.ChargeDistance);
	// Only the length follows the charge distance: an x scale of 2 and a factor of 1.5 give 3,
	// while y goes back to the scale kept by OnCreated.
	GetNode().SetLocalScale({GetNode().LocalScale().x * factor, _initScale.y});
}

void SprintWarning::SetPosition() {
	if (_data.Caster)
		GetNode().SetWorldPosition(_data.Caster->Position() + WarningTools::SprintOffset);
}

void SprintWarning::OnLateFrame() {
	if (!_data.Caster || !IsBeingPlaced())
		return;
	const Vec2 way = _targetPos - _data.Caster->Position();
	// With a positive x scale the way is reversed: a caster at (5, 0) with its goal at (1, 0) has
	// the way (-4, 0), and the angle is taken of (4, 0). Outside the placing window the lane keeps
	// its last angle.
	GetNode().SetWorldRotation(CalcObject::AngleOf(_data.Caster->EntityObj->LocalScale().x > 0 ? -way : way));
}

void StaticLaserWarning::Show() {
	if (_data.Caster && _data.Target)
		AimBeam(GetNode(), _data.Caster->HitPoint(), _data.Target->HitPoint());
}

void StaticLaserWarning::SetPosition() {
	if (_data.Caster)
		GetNode().SetWorldPosition(_data.Caster->HitPoint());
}

void TrackLaserWarning::OnCreated() {
	BaseWarning::OnCreated();
	_parts = LaserParts(GetNode(), "");
	_trackEffect = GetNode().Child("TrackEffect");
}

void TrackLaserWarning::Show() {
	if (!_data.Caster || !_data.Target)
		return engine::LogError("TrackLaserWarning target or caster is null");
	Aim();
}

void TrackLaserWarning::SetPosition() {
	if (_data.Caster)
		GetNode().SetWorldPosition(_data.Caster->HitPoint());
}

// Runs from Show and again in every late frame, so the beam follows both ends outside the placing
// window too. If either is missing, the beam stays as it lay.
void TrackLaserWarning::Aim() {
	if (!_data.Caster || !_data.Target)
		return;
	SetPosition();
	AimBeam(GetNode(), _data.Caster->HitPoint(), _data.Target->HitPoint(), _parts, _trackEffect);
}

}
