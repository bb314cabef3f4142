/*
 * Applies rows of attribute, flag and number to a buff's carrier and undoes them when the buff
 * ends. OnAdd fixes the damage bonus and starts the ticks. A tick that passes TakeTick gives the
 * rows their amounts through AmountOf and applies them in ChangeAttribute, where health takes a
 * detour through ChangeOfHealth. Remember sums what OnRevert later subtracts. A change may end the
 * buff in mid-tick, so the loop asks IsRemoved before each row.
 */
#include "battle/buffs/attr_buff.h"

#include "battle/buffs/buff_component.h"
#include "battle/effects/effect_manager.h"
#include "battle/effects/hero_statistics_manager.h"
#include "battle/entities/combat_entity.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/skills/skill_list_tool.h"
#include "battle/systems/base_battle.h"
#include "data/game_config.h"
#include "data/tables/shared_rows.h"
#include "engine/app/engine.h"
#include "framework/jxlite_log.h"
#include "player/tools/number_tools.h"
#include "player/tools/random_tools.h"

using JXLite::JXLiteLog;
using Main::XBuffCfg;
using Main::GameConfig::PERCENT_W;

namespace DOvid {

using enum AttrType;

namespace {

enum Place { Id, Flag, Number, ID_KEY_FALG_VALUE_LEN }; // in a row of effects or of help
enum HelpSource { OfCarrier = 0, OfCaster = 1 };

bool IsWellFormed(std::span<const int> row) {
	if (row.size() != ID_KEY_FALG_VALUE_LEN)
		JXLiteLog::LogError("ChangeAttribute:ID_KEY_FALG_VALUE_LEN");
	return row.size() == ID_KEY_FALG_VALUE_LEN;
}

float GetAttrValue(AttributeComponent &attributes, std::span<const int> row) {
	return IsWellFormed(row) ? attributes.AmountOf(KFValue::From(row[Id], row[Flag], row[Number])) : -1;
}

}

AttrBuff::AttrBuff(const XBuffCfg &row, BuffComponent &holder, const BuffSource &source)
	: BaseBuff(row, holder, source), _attributes(holder.Attributes()),
	  _fighter(dynamic_cast<CombatEntity *>(&Mounter)) {}

void AttrBuff::OnAdd() {
	if (Config.DisplayEffect > 0)
		_effectNode = Mounter.Battle.Effects().ShowEffect(Config.DisplayEffect, *Mounter.EntityObj);
	if (Attacker)
		_hurtAddtion = static_cast<float>(Attacker->GetAttValue(DmgInc) + Attacker->GetAttValue(BuffHurtAdd) -
										  _attributes.GetValue(Shield)) /
					   PERCENT_W;
	// Comes last, because a buff without an interval ticks inside this call and already needs the
	// damage bonus.
	StartTicking();
}

void AttrBuff::OnExecute() {
	if (!TakeTick())
		return;
	const auto work = Mounter.Battle.Statistics().WorkFor(Worker);
	const auto &changed = Mounter.Battle.SkillLists().GetBuffValue(Config, &XBuffCfg::EffectParam);
	const auto &rows = changed.empty() ? Config.EffectParam : changed;
	for (size_t index = 0; index < rows.size() && !IsRemoved(); ++index) {
		if (!IsWellFormed(rows[index]))
			continue;
		Row row = rows[index];
		// Resistance ends the whole tick: the rows before this one stay applied, those after it
		// are skipped.
		if (AttrType{row[Id]} == Frozen && row[Number] > 0 && _attributes.HasResist(Frozen))
			break;
		// A Row is only a view, so the drawn numbers need an owner that lives until the amount is
		// read.
		std::vector<int> drawn;
		if (AttrType{row[Id]} == RandomAttr)
			row = drawn = DrawAttribute(rows[index]);
		ChangeAttribute(AttrType{row[Id]}, std::floor(AmountOf(row, index)));
	}
	if (IsRemoved()) // by its own last change, which then wasn't taken back with the others
		OnRevert();
}

bool AttrBuff::TakeTick() {
	// With ApplyTimes 3 the counter lets ticks through at 0, 1 and 2 and refuses from 3 on; 0 sets
	// no limit.
	if (Config.ApplyTimes != 0 && _currApplyTimes++ >= Config.ApplyTimes)
		return false;
	if (!Attacker) {
		JXLiteLog::Log("Attacker or Mounter is null:", ID);
		return false;
	}
	if (!Mounter.IsActive())
		return false;
	// A negative Rate skips the draw, and a Rate of 0 refuses every tick, as no draw lies below 0.
	if (Config.Rate >= 0 && Mounter.Battle.GetEngine().random.Int(0, static_cast<int>(PERCENT_W)) >= Config.Rate)
		return false;
	return !_fighter || _attributes.GetValue(HP) > 0;
}

// One of the caster's attributes that the player is shown.
std::vector<int> AttrBuff::DrawAttribute(const std::vector<int> &row) const {
	std::vector<Main::CommonTools::AttributeCandidate> shown;
	for (const auto &[id, value] : Attacker->AttrComponent.AttrSet())
		if (value.Config() && value.Config()->IfShow != 0)
			shown.push_back({value.Config(), value.CurValueInt()});
	return Main::CommonTools::OnRandomAttr(shown, row);
}

float AttrBuff::AmountOf(Row row, size_t index) const {
	if (AttrParamFlag{row[Flag]} == AttrParamFlag::Percent)
		return GetAttrValue(_attributes, row);
	if (AttrParamFlag{row[Flag]} != AttrParamFlag::HelpValue)
		return static_cast<float>(row[Number]);
	// Help rows pair with effect rows by index: effect row 1 with Number 1 reads help row 1
	// against the caster's attributes, with Number 0 against the carrier's. Without a match the
	// amount is 0.
	const auto &help = Mounter.Battle.SkillLists().GetBuffValue(Config, &XBuffCfg::HelpParam);
	if (index >= help.size() || (row[Number] != OfCarrier && row[Number] != OfCaster))
		return 0;
	return GetAttrValue(row[Number] == OfCaster ? Attacker->AttrComponent : _attributes, help[index]);
}

void AttrBuff::ChangeAttribute(AttrType id, float configured) {
	if (id == HP && configured < 0 && Mounter.Type == EntityType::Hero && Mounter.Battle.HasLastBossFallen())
		return;
	const Change change = id == HP ? ChangeOfHealth(configured) : Change{configured};
	const float answer = _attributes.SetValue(id, {.Add = std::floor(change.amount)});
	const float delta = answer == AttributeComponent::Resisted ? 0 : answer;
	// The answer is remembered, not the request. If SetValue ended the buff, OnRevert has already
	// run, and this entry waits for the second call at the end of OnExecute.
	Remember(id, delta);
	if (!_fighter)
		return;
	if (id == HP) {
		if (delta < 0)
			Mounter.Battle.Conditions().TriggerDead(Attacker.Get(), *_fighter);
		// The sign of configured decides, so that a hit which shield points swallow whole still
		// counts as one.
		if (configured < 0) // a heal neither flashes nor reddens the screen
			_fighter->OnTakeHurt();
	}
	Show(id, Main::SaturateToInt(delta), change.hurtType);
	if ((id == HP || id == ShieldHP) && configured < 0 && Mounter.Type == EntityType::Hero)
		_fighter->ShowFlash();
}

// Shield points are used up here; what is answered is left for health.
AttrBuff::Change AttrBuff::ChangeOfHealth(float configured) {
	// Only hostile buffs scale, and never below 0, which would turn harm into healing: -10 with a
	// bonus of 0.25 becomes -12.5, which ChangeAttribute floors to -13.
	const float factor = Type() == EBuffType::HostileAttr ? std::max(1 + _hurtAddtion, 0.f) : 1;
	const float missing = std::floor(_attributes.GetValueF(MaxHP) - _attributes.GetValueF(HP));
	const float amount = std::min(configured * factor, missing);
	if (amount >= 0)
		return {amount, amount > 0 ? EHurtType::Hemophagia : EHurtType::Damage};
	// Comes before the shield, so that an immune carrier loses no shield points either.
	if (_attributes.GetValue(Unbeatable) > 0)
		return {0, EHurtType::Unbeatable};
	const auto shield = static_cast<float>(_attributes.GetValue(ShieldHP));
	// A shield of 30 against -50 drops to 0 and leaves -20 for health; against -10 it drops to 20
	// and leaves 0.
	if (shield > 0)
		_attributes.SetValue(ShieldHP, {.Override = std::max(shield + amount, 0.f)});
	return {std::min(shield + amount, 0.f)};
}

void AttrBuff::Remember(AttrType id, float delta) {
	if (id == HP || id == MaxHP || id == ShieldHP)
		return;
	if (const auto total = std::ranges::find(_changeValue, id, &Total::id); total != _changeValue.end())
		total->value += delta;
	else
		_changeValue.push_back({id, delta});
}

void AttrBuff::Show(AttrType id, int delta, EHurtType hurtType) const {
	const bool isHurt = id == HP && delta < 0 && Attacker != _fighter;
	if (isHurt || hurtType == EHurtType::Unbeatable)
		Mounter.Battle.Effects().ShowDamage(*_fighter, delta, hurtType, Config.DamageColor);
	if (!isHurt)
		return;
	Mounter.Battle.Statistics().UpdateDamage(Attacker->ID, -delta, Attacker->Camp);
	Mounter.Battle.Statistics().RecordDamage(-delta, Attacker->Camp);
}

void AttrBuff::OnRevert() {
	// The list is emptied before it is applied, so a second call takes back only what was
	// remembered since.
	for (const Total &total : std::exchange(_changeValue, {}))
		_attributes.SetValue(total.id, {.Add = -total.value});
	if (const auto effect = std::exchange(_effectNode, nullptr))
		effect->Stop();
}

}
