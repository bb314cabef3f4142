/*
 * Places, sizes and aims a skill's telegraph according to its WarningType. Create leaves the node
 * switched off; Show lays it out once and places it, and OnFrame keeps placing it for a short
 * time. After that only a TrackLaser goes on following its target, until Hide lets go of the
 * skill. The skill pointer is both the source of all data and the sign that it is shown.
 */
#include "battle/shots/warnings/early_warning.h"

#include "battle/effects/asset_cache_manager.h"
#include "battle/skills/base_skill.h"
#include "battle/systems/base_battle.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/va_dozavu.h"

namespace DOvid {

void EarlyWarning::Read(Settings &read) {
	read("WarningType", WarningType);
	read("EarlyWarningPos", Pos);
	read("Offset", Offset);
	if (WarningType == EarlyWarningType::TrackLaser) {
		_parts = LaserParts(GetNode());
		_trackEffect = GetNode().Child("warning_circle");
	}
}

EarlyWarning *EarlyWarning::Create(BaseBattle &battle, int effectId) {
	const auto *row = effectId == 0 ? nullptr : JXLite::VadoZavu::TableMgr().GetTableData<Main::EffectCfg>(effectId);
	if (!row)
		return nullptr;
	engine::Node *node = battle.Assets().Instantiate(row->Path, WarningTools::Parent(battle.GetEngine().world));
	if (!node)
		return nullptr;
	node->SetActive(false);
	// A template that brings its own EarlyWarning keeps the settings it was loaded with; otherwise
	// the defaults hold.
	return &node->GetOrAdd<EarlyWarning>();
}

void EarlyWarning::Show(const BaseSkill &skill) {
	_duration = 0;
	GetNode().SetActive(true);
	// Only the step from hidden to shown lays it out. A second Show just restarts the placing
	// time.
	if (!std::exchange(_skill, &skill))
		LayOut();
	SetPosition();
}

void EarlyWarning::Hide() {
	GetNode().SetActive(false);
	_skill = nullptr;
}

void EarlyWarning::LayOut() {
	// A radius of 2 makes the rectangle 2 * 1.65 = 3.3 wide.
	constexpr float rectangleWidth = 0.75f * 2 * 1.1f; // for a radius of 1
	engine::Node &node = GetNode();
	const std::vector<float> &radius = _skill->Config.WarningRadius;
	const float size = radius.empty() ? 0 : radius.front();
	// A laser without a target isn't aimed below, and keeps this rotation instead of the one from
	// its last use.
	node.SetWorldRotation(0);
	switch (WarningType) {
		case EarlyWarningType::Rectange:
			return node.SetLocalScale(node.LocalScale() * WarningTools::FactorToWidth(node, size * rectangleWidth));
		case EarlyWarningType::Sprint:
			// Only the width follows the radius; the lane keeps its length.
			return node.SetLocalScale(node.LocalScale() * Vec2{WarningTools::FactorToWidth(node, size), 1});
		case EarlyWarningType::Circle: return;
		case EarlyWarningType::Ellipse: {
			if (radius.size() == 2)
				node.SetLocalScale({radius[0], radius[1]});
			// The particles fill the time until the shot: a charge of 300 and a delay of 200
			// milliseconds give 0.5 s.
			const int milliseconds = _skill->Config.ChargeTime + _skill->GetDelayShotTimeCfg();
			return WarningTools::PlayOutOver(node, static_cast<float>(milliseconds) / 1000);
		}
		case EarlyWarningType::TrackLaser:
		case EarlyWarningType::StaticLaser: return Aim();
	}
}

void EarlyWarning::OnFrame() {
	_duration += GetEngine().clock.Delta();
	// With frames of 0.02 s it is placed at 0.02 and 0.04, and stays put from 0.06 on.
	if (_skill && _duration <= WarningTools::PlacingTime)
		SetPosition();
}

void EarlyWarning::OnLateFrame() {
	if (_skill && WarningType == EarlyWarningType::TrackLaser && _duration > WarningTools::PlacingTime)
		Aim();
}

void EarlyWarning::SetPosition() {
	const CombatEntity &owner = *_skill->Owner, *target = _skill->FirstSkillTarget();
	engine::Node &node = GetNode();
	switch (WarningType) {
		case EarlyWarningType::Rectange: return node.SetWorldPosition(owner.Position());
		case EarlyWarningType::Sprint: return node.SetWorldPosition(owner.Position() + Offset);
		case EarlyWarningType::Circle: return;
		case EarlyWarningType::Ellipse:
			return node.SetWorldPosition(target && Pos == EarlyWarningPos::Target ? target->HitPoint()
																				  : owner.Position());
		case EarlyWarningType::TrackLaser:
		case EarlyWarningType::StaticLaser: return node.SetWorldPosition(owner.AtkPoint());
	}
}

void EarlyWarning::Aim() {
	// Without a target the beam keeps its last direction and length.
	if (const CombatEntity *target = _skill->FirstSkillTarget())
		AimBeam(GetNode(), _skill->Owner->AtkPoint(), target->HitPoint(), _parts, _trackEffect);
}

}
