/*
 * Keeps attribute values by id and applies changes to them. A change enters SetValue, which may
 * refuse or trim it, updates the value, brings health in line with its maximum and then tells the
 * owner, even when the number stayed the same. Shares are turned into plain amounts by AmountOf
 * beforehand. Reading creates a missing attribute, which is why the getters aren't const.
 * CopyFrom, SetBaseValue and the two bulk updates write to the values directly and tell nobody.
 */
#include "player/attributes/attribute_component.h"

#include "data/game_config.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/attributes/attribute_owner.h"
#include "player/tools/number_tools.h"

using JXLite::VadoZavu;
using Main::AttributeCfg;
using Main::SaturateToInt;
using Main::GameConfig::PERCENT_W;

namespace DOvid {

using enum AttrType;

namespace {

// Counts in parts of PERCENT_W: 250 of 1000 gives a quarter of it. The test keeps a maximum of 0
// from dividing by zero.
int RatioOf(float health, int max) {
	return max == 0 ? 0 : SaturateToInt(health / static_cast<float>(max) * PERCENT_W);
}

}

// Setting up

void AttributeComponent::Add(AttrType id, float value) {
	if (_attrSet.contains(id)) {
		SetValue(id, {.Override = value});
		return;
	}
	// A new attribute is written directly, so the owner gets only OnAttributeChanged, without the
	// further calls that Announce makes for health, freezing and the like.
	_attrSet.try_emplace(id, id, value);
	TellChange(id);
}

void AttributeComponent::SetAttribute(const engine::OrderedMap<int, int> &values) {
	for (const auto &[id, value] : values)
		if (value != 0)
			Add(AttrType{id}, static_cast<float>(value));
}

void AttributeComponent::InitDefaultValue() {
	for (const AttributeCfg &row : VadoZavu::TableMgr().GetTable<AttributeCfg>())
		Add(AttrType{row.ID}, static_cast<float>(row.DefaultNumb));
}

void AttributeComponent::CopyFrom(const AttributeComponent &other) {
	// Overwrites what both sets have and adds what is new; attributes that only this set has stay.
	for (const auto &[id, value] : other._attrSet)
		_attrSet.try_emplace(id, value).first->second = value.Clone();
}

void AttributeComponent::CulLevelValue(float healthFactor, float attackFactor) {
	const auto whole = [this](AttrType id) { return static_cast<float>(GetValue(id)); };
	// The maximum goes first, because health is then set to the new one. With a factor of 1.5, a
	// maximum of 1000 becomes 1500 and health 1500. Attack never falls below 1: 3 times 0.2 is
	// raised from 0.6 to 1.
	SetValue(MaxHP, {.Override = healthFactor * whole(MaxHP)});
	SetValue(HP, {.Override = whole(MaxHP)});
	SetValue(BasicAtk, {.Override = std::max(attackFactor * whole(BasicAtk), 1.f)});
}

void AttributeComponent::CulAttrValues(const KFValue &growth) {
	// The result replaces the value, so a share is the whole new amount and not a gain: 12000 per
	// 10000 turns a current 50 into 60.
	const AttrParamFlag flag = growth.flag == AttrParamFlag::Percent ? AttrParamFlag::CurPercent : growth.flag;
	SetValue(growth.key, {.Override = AmountOf({growth.key, flag, growth.value})});
}

void AttributeComponent::UpdateAllCur2BaseAttr() {
	for (auto &[id, value] : _attrSet)
		value.UpdateCur2BaseValue();
}

void AttributeComponent::UpdateAllBaseAttr2CurrAttr() {
	for (auto &[id, value] : _attrSet)
		value.UpdateBase2CurValue();
}

// Reading

AttributeValue &AttributeComponent::Attribute(AttrType id) {
	if (auto found = _attrSet.find(id); found != _attrSet.end())
		return found->second;
	// The entry stays in the set and the owner isn't told, so a mere reading can add to what
	// AttrSet and CopyFrom see.
	return _attrSet.try_emplace(id, id, GetDefaultValue(id)).first->second;
}

float AttributeComponent::GetDefaultValue(AttrType id) {
	const AttributeCfg *row = VadoZavu::TableMgr().GetTable<AttributeCfg>().Find(static_cast<int>(id));
	return row ? static_cast<float>(row->DefaultNumb) : 0;
}

float AttributeComponent::AmountOf(const KFValue &change) {
	// Percent is a share of the base value, CurPercent of the current one: with a base of 200 and
	// a current 300, 1000 per 10000 gives 20 or 30.
	switch (change.flag) {
		case AttrParamFlag::Percent: return change.value * GetBaseValueF(change.key) / PERCENT_W;
		case AttrParamFlag::CurPercent: return change.value * GetValueF(change.key) / PERCENT_W;
		default: return change.value;
	}
}

float AttributeComponent::GetAttrByArgs(const std::vector<int> &param) {
	if (param.size() < 3)
		return 0;
	const KFValue amount = KFValue::From(param[0], param[1], param[2]);
	using enum AttrParamFlag;
	if (amount.flag == Percent || amount.flag == Value || amount.flag == CurPercent)
		return AmountOf(amount);
	JXLite::JXLiteLog::Log("获取属性无法使用helpparam");
	return 0;
}

bool AttributeComponent::HasResist(AttrType id) {
	switch (id) {
		case Frozen: return GetValue(FrozenResist) > 0;
		case Repel: return GetValue(RepelResist) > 0;
		case Dizziness: return GetValue(DizzinessResist) > 0;
		default: return false;
	}
}

std::vector<std::string> AttributeComponent::GetAllAttr() const {
	std::vector<std::string> texts;
	for (const auto &[id, value] : _attrSet)
		if (value.Config() && value.Config()->IfShow != 0)
			texts.push_back(fmt::format("{},{}", NameOf(id), value.CurValue()));
	return texts;
}

// Changing

float AttributeComponent::SetValue(AttrType id, AttributeModifier modifier) {
	// Only a positive Add is resisted; a reduction or an override still gets through. Resisted is
	// the largest float, so callers must test for it before they use the answer as a difference.
	if (HasResist(id) && modifier.Add > 0)
		return Resisted;
	if (id == HP && modifier.Add > 0)
		modifier.Add = std::min(modifier.Add, GetValueF(MaxHP) - GetValueF(HP));

	AttributeValue &value = Attribute(id);
	const float before = value.CurValue();
	value.UpdateValue(modifier);
	const float now = value.CurValue();

	// A lowered maximum pulls health down before the owner hears of the change.
	if (id == MaxHP)
		KeepHealthWithinMax();
	CheckAttributeEffect(value, before);
	if (id == MaxHP)
		SyncHp(modifier, before);
	if (_owner && id == HP && modifier.Add > 0)
		_owner->OnHealed(SaturateToInt(modifier.Add));
	Announce(id, before, now);
	return now - before;
}

void AttributeComponent::AddValue(const KFValue &change) {
	SetValue(change.key, {.Add = AmountOf(change)});
}

void AttributeComponent::SetBaseValue(AttrType id, float value) {
	Attribute(id).SetBaseValue(value);
	if (id == MaxHP)
		KeepHealthWithinMax();
}

int AttributeComponent::BloodReturn(int value) {
	// Part of a point isn't healed: with 9.5 missing and a value of 20, the answer is 9.
	const int missing = SaturateToInt(std::floor(GetValueF(MaxHP) - GetValueF(HP)));
	if (missing < 1)
		return 0;
	const int healed = std::min(missing, value);
	SetValue(HP, {.Add = static_cast<float>(healed)});
	return healed;
}

void AttributeComponent::KeepHealthWithinMax() {
	if (GetValueF(HP) > GetValueF(MaxHP))
		Attribute(HP).UpdateValue({.Override = GetValueF(MaxHP)});
}

// What is added to the maximum is added to health too; what it is multiplied by is not.
void AttributeComponent::SyncHp(const AttributeModifier &ofMax, float maxBefore) {
	// An override that raises the maximum from 1000 to 1200 gains 200. One that is absent, or
	// doesn't raise it, leaves Add to decide.
	const float gain = ofMax.Override > maxBefore ? *ofMax.Override - maxBefore : ofMax.Add;
	if (gain == 0)
		return;
	// A loss isn't taken from health, only capped: when the maximum drops from 1000 to 900, health
	// of 950 becomes 900 but 700 stays.
	if (gain > 0)
		Attribute(HP).UpdateValue({.Add = gain});
	KeepHealthWithinMax();
	TellChange(HP);
}

// Telling the owner

void AttributeComponent::CheckAttributeEffect(const AttributeValue &value, float before) const {
	// Only a real change counts, and any value other than 0 asks for the effect to be on.
	if (_owner && value.CurValue() != before && value.Config() && value.Config()->EffectId > 0)
		_owner->UpdateAttributeEffect(value.Name(), value.CurValue() != 0, value.Config()->EffectId);
}

void AttributeComponent::Announce(AttrType id, float before, float now) {
	if (!_owner)
		return;
	TellChange(id);
	switch (id) {
		case HP: _owner->OnHealthChanged(before, now); [[fallthrough]];
		case MaxHP: return _owner->OnHealthRatio(RatioOf(now, GetValue(MaxHP)));
		case MiniBallNumb: return _owner->OnMiniBallNumb(before, now);
		case Frozen: return _owner->OnFrozen(before, now);
		case Dizziness: return _owner->OnDizziness(before, now);
		case Poisoning: return _owner->OnPoisoning(before, now);
		default: return;
	}
}

void AttributeComponent::TellChange(AttrType id) const {
	if (_owner)
		_owner->OnAttributeChanged(id);
}

}
