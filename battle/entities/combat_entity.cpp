/*
 * Holds a fighter together: the constructor hangs the components on it, OnActive readies it for
 * another life and OnRelease takes down what the last one showed. A hit runs through TakeHurt,
 * which spends the shield, then the health, and enters the death state through OnTakeHurt. Changes
 * of attributes come back through OnAttributeChanged and are passed to the components. Small
 * counters, kept by skill and key, last until the next OnActive.
 */
#include "battle/entities/combat_entity.h"

#include "battle/buffs/buff_component.h"
#include "battle/effects/effect_helper.h"
#include "battle/effects/effect_manager.h"
#include "battle/effects/flash_effect.h"
#include "battle/effects/hero_statistics_manager.h"
#include "battle/entities/components/death_component.h"
#include "battle/entities/components/mono_component.h"
#include "battle/entities/components/state_component.h"
#include "battle/entities/components/ui_component.h"
#include "battle/skills/skill_component.h"
#include "battle/systems/base_battle.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "engine/core/clock.h"
#include "engine/physics/collider.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

using JXLite::VadoZavu;

namespace DOvid {
namespace {

// A model without the named child uses its own node, so the three points always refer to
// something.
engine::Node &ChildOrSelf(engine::Node &node, std::string_view name) {
	engine::Node *child = node.FindBelow(name);
	return child ? *child : node;
}

auto IsParam(int skillID, int key) {
	// The ids are captured by copy, because the predicate outlives this call.
	return [=](const auto &param) { return param.skillID == skillID && param.key == key; };
}

}

using enum AttrType;

XBattleObjData::XBattleObjData(engine::Node &node)
	: AnchorPoint(ChildOrSelf(node, "AnchorPoint")), AttackPoint(ChildOrSelf(node, "AttackPoint")),
	  HitPoint(ChildOrSelf(node, "HitPos")) {}

CombatEntity::CombatEntity(BaseBattle &battle, EntityType type, engine::Node &node)
	: Entity(battle, type, &node), AttrLogicComponent(AttrComponent, type == EntityType::Summon), _points(node),
	  _collider2D(node.GetBelow<engine::Collider>(true)) {
	// The components made here are there for the entity's whole life, and methods use the skill
	// and buff components without a test. The state and death components aren't made here, so they
	// are tested before use.
	node.Add<MonoComponent>(*this);
	_flashEffect = &node.GetOrAdd<FlashEffect>();
	_uiComponent = &AddComponent<UIComponent>(*this);
	_effectHelper = &AddComponent<EffectHelper>(*this);
	_skillComponent = &AddComponent<SkillComponent>(*this);
	_buffComponent = &AddComponent<BuffComponent>(*this, AttrComponent);
}

// Its lives

void CombatEntity::OnActive() {
	// The attributes are reset before the base class wakes, so that whatever starts there reads
	// fresh amounts.
	AttrComponent.Reset();
	Entity::OnActive();
	IsTriggerDead = false;
	UnPauseBattle();
	_conditionParams.clear();
	if (_stateComponent)
		_stateComponent->SetState(StateType::Idle);
	if (_flashEffect)
		_flashEffect->RevertTurnRed();
}

void CombatEntity::FixedUpdate() {
	Entity::FixedUpdate();
	// Asked after the base class's step, so a unit that stops being active during it gets no
	// attribute step.
	if (IsActive())
		AttrLogicComponent.OnFixedUpdate(engine::Clock::FixedStep);
}

void CombatEntity::OnRelease() {
	Entity::OnRelease();
	// Each call erases the entry that it is given, so the loop takes the last one until none is
	// left. Walking the vector with iterators would break on those erasures.
	while (!_attributeEffects.empty())
		UpdateAttributeEffect(_attributeEffects.back().id, false, 0);
	SameTargetConditionParams = 0;
}

void CombatEntity::OnBattleRoundEnd() {
	_buffComponent->CheckRemove(EBuffRemoveType::BattleRoundEnd);
}

// Questions

Vec2 CombatEntity::AnchorPosition() const {
	return _points.AnchorPoint.WorldPosition();
}
Vec2 CombatEntity::AtkPoint() const {
	return _points.AttackPoint.WorldPosition();
}
Vec2 CombatEntity::HitPoint() const {
	return _points.HitPoint.WorldPosition();
}

bool CombatEntity::IsDead() const {
	// Health below 1 is enough, and so is a death component that has left ALIVE. An entity without
	// a death component counts as dead whatever its health.
	return GetAttValue(HP) < 1 || !_deathComponent || _deathComponent->Type != DeathType::ALIVE;
}

bool CombatEntity::IsInConditionState(const Main::SkillConditionCfg &condition) const {
	// The condition's number is read as an attribute id: with condition 2 and a first parameter of
	// 50, it holds from 50 HP upward. Without parameters it never holds.
	return !condition.Params.empty() && GetAttValue(AttrType{condition.Condition}) >= condition.Params[0];
}

std::vector<const Main::SkillCfg *> CombatEntity::GetSkillCfg(int skillListID) const {
	std::vector<const Main::SkillCfg *> skills;
	// The groups of ids are flattened in order. Ids without a row are left out, so the result can
	// be shorter than the item's list, and an unknown item gives an empty one.
	if (const auto *item = VadoZavu::TableMgr().GetTable<Main::BattleItemsCfg>().Find(skillListID))
		for (const std::vector<int> &ids : item->SkillEffect)
			for (const int id : ids)
				if (const auto *skill = VadoZavu::TableMgr().GetTableData<Main::SkillCfg>(id))
					skills.push_back(skill);
	return skills;
}

void CombatEntity::UpdateProps(int equipID, bool isTriggeringNow) {
	// An id of 0 or less, or one without a row, adds nothing.
	if (const auto *equip = equipID > 0 ? VadoZavu::TableMgr().GetTableData<Main::XEquipCfg>(equipID) : nullptr)
		for (const int id : equip->Skill)
			_skillComponent->AddSkill(id, isTriggeringNow);
}

// Being hit

bool CombatEntity::TakeHurt(CombatEntity *from, int damage) {
	const int shield = GetAttValue(ShieldHP), health = GetAttValue(HP);
	// A shield that outlasts the hit takes all of it, and neither the statistics nor OnTakeHurt
	// hear of it. A shield equal to the damage isn't enough for this: it breaks, and the hit goes
	// on with 0.
	if (shield > damage) {
		AttrComponent.SetValue(ShieldHP, {.Add = static_cast<float>(-damage)});
		return false;
	}
	if (shield > 0) {
		AttrComponent.SetValue(ShieldHP, {.Override = 0});
		damage -= shield;
	}
	// Capped by the health that is left, so a blow of 50 against 20 HP is recorded as 20.
	const int dealt = std::min(health, damage), remaining = health - dealt;
	if (remaining < 1 && _deathComponent && IsActive())
		_deathComponent->Murderer = from;
	if (from)
		Battle.Statistics().UpdateDamage(from->ID, dealt, from->Camp);
	AttrComponent.SetValue(HP, {.Override = static_cast<float>(remaining)});
	OnTakeHurt();
	return remaining == 0;
}

void CombatEntity::OnTakeHurt() {
	if (IsDead() && _stateComponent)
		_stateComponent->SetState(StateType::Death);
}

void CombatEntity::AddBuff(int buffID, CombatEntity *attacker, int skillInsID, int skillID) {
	if (buffID > 0)
		_buffComponent->AddBuff(buffID, attacker, skillInsID, skillID);
	else
		JXLite::JXLiteLog::LogWarning("buffID:", buffID, " is invalid");
}

void CombatEntity::ShowFlash() {
	if (_flashEffect)
		_flashEffect->ShowFlash();
}

void CombatEntity::SetBornShow(int effectID) {
	Battle.Effects().ShowEffect(effectID, Position());
}

// Counters

std::optional<int> CombatEntity::GetConditionParam(int skillID, int key) const {
	const auto found = std::ranges::find_if(_conditionParams, IsParam(skillID, key));
	// An empty answer means never set, which differs from a stored 0.
	return found == _conditionParams.end() ? std::nullopt : std::optional(found->value);
}

void CombatEntity::SetConditionParam(int skillID, int key, int value) {
	// The old entry goes first, so that a skill and key have one value at most and the search can
	// stop at the first match.
	RemoveConditionParam(skillID, key);
	_conditionParams.push_back({skillID, key, value});
}

void CombatEntity::IncConditionParam(int skillID, int key, int value) {
	// A missing counter starts from 0: adding 2 and then 3 gives 2 and then 5.
	SetConditionParam(skillID, key, GetConditionParam(skillID, key).value_or(0) + value);
}

void CombatEntity::RemoveConditionParam(int skillID, int key) {
	std::erase_if(_conditionParams, IsParam(skillID, key));
}

// What the attributes tell

void CombatEntity::UpdateAttributeEffect(AttrType id, bool isShown, int effectId) {
	// Showing twice keeps the one effect, and hiding what isn't shown does nothing. The effect's
	// id matters only when showing, so OnRelease can pass 0.
	const auto shown = std::ranges::find(_attributeEffects, id, &AttributeEffect::id);
	if (isShown && shown == _attributeEffects.end()) {
		_attributeEffects.push_back({id, Battle.Effects().ShowEffect(effectId, *EntityObj)});
	} else if (!isShown && shown != _attributeEffects.end()) {
		// The node may be gone already; the entry is erased all the same, or the effect could
		// never be shown again.
		if (shown->node)
			Battle.Effects().ReleaseEffect(*shown->node);
		_attributeEffects.erase(shown);
	}
}

void CombatEntity::OnAttributeChanged(AttrType id) {
	// The copy is renewed before the components are told, so that they read the new health from
	// it.
	if (id == HP)
		CurrHP = GetAttValue(HP);
	TellComponents(&BaseComponent::OnAttributeChanged, id);
}

void CombatEntity::OnHealthRatio(int ratio) {
	_buffComponent->CheckRemove(EBuffRemoveType::AttributeChange, HP, ratio);
}

}
