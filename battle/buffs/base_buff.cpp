/*
 * Keeps the clock of a buff and decides when it ends. The constructor settles the duration, but
 * nothing ticks or runs out until StartTicking is called. OnFixedUpdate then counts towards the
 * next tick and the end, and CheckRemove has the holder unlist the buff, which calls back OnRemove
 * and, through it, OnRevert.
 */
#include "battle/buffs/base_buff.h"

#include "battle/buffs/buff_component.h"
#include "battle/effects/hero_statistics_manager.h"
#include "battle/entities/combat_entity.h"
#include "battle/skills/skill_list_tool.h"
#include "battle/systems/base_battle.h"
#include "data/game_config.h"
#include "engine/core/clock.h"
#include "framework/jxlite_log.h"
#include "framework/utility/id_factory.h"

using Main::XBuffCfg;

namespace DOvid {
namespace {

constexpr auto StepMilliseconds = static_cast<int>(engine::Clock::FixedStep * 1000);
constexpr int ShortestInterval = 11; // milliseconds
constexpr int Endless = -1;

enum class Comparison { AtMost = 0, Below = 1, Equal = 2, Above = 3, AtLeast = 4 };

bool Holds(int value, Comparison comparison, int threshold) {
	switch (comparison) {
		case Comparison::AtMost: return value <= threshold;
		case Comparison::Below: return value < threshold;
		case Comparison::Equal: return value == threshold;
		case Comparison::Above: return value > threshold;
		case Comparison::AtLeast: return value >= threshold;
	}
	return false;
}

}

BaseBuff::BaseBuff(const XBuffCfg &row, BuffComponent &holder, const BuffSource &source)
	: Config(row), ID(row.ID), InsID(JXLite::IdFactory::NewGuid()), SkillInsId(source.skillInsID),
	  SkillID(source.skillID), Attacker(source.attacker), Mounter(holder.Mounter()),
	  Worker(Mounter.Battle.Statistics().Worker()), _holder(holder), _duration(Duration()) {}

EBuffType BaseBuff::Type() const {
	return EBuffType{Config.BuffType};
}

std::optional<int64_t> BaseBuff::Duration() const {
	const int64_t lifeTime = Mounter.Battle.SkillLists().GetBuffValue(Config, &XBuffCfg::LifeTime);
	if (lifeTime == Endless)
		return {};
	if (Type() != EBuffType::HostileAttr || !Attacker || Attacker->IsDead())
		return lifeTime;
	constexpr auto whole = static_cast<int64_t>(Main::GameConfig::PERCENT_W);
	// Multiplied before dividing, as these are whole numbers: 3000 with an addition of a fifth of
	// whole gives 3600.
	return lifeTime * (whole + Attacker->GetAttValue(AttrType::BuffDurationAdd)) / whole;
}

void BaseBuff::StartTicking() {
	// Set before the tick, since that tick may remove the buff, and OnRemove must have the last
	// word on this flag.
	_isActive = true;
	if (Config.Interval < ShortestInterval)
		OnExecute();
}

void BaseBuff::OnFixedUpdate() {
	if (!_isActive)
		return;
	_sinceTick += StepMilliseconds;
	if (Config.Interval > 0 && _sinceTick >= Config.Interval) {
		// The excess is dropped, so an interval is rounded up to whole steps: with steps of 20,
		// one of 50 ticks every 60.
		_sinceTick = 0;
		OnExecute();
	}
	_dealtTime += StepMilliseconds;
	if (_duration && _dealtTime >= *_duration)
		CheckRemove(EBuffRemoveType::TimeOver);
}

void BaseBuff::CheckRemove(EBuffRemoveType moment, AttrType attrType, int value) {
	// Each row names one moment; a buff that names another than TimeOver outlives its duration.
	if (moment != EBuffRemoveType{Config.RemoveTime})
		return;
	if (moment != EBuffRemoveType::AttributeChange || IsThresholdPassed(attrType, value))
		_holder.RemoveBuff(*this);
}

bool BaseBuff::IsThresholdPassed(AttrType attrType, int value) const {
	const std::vector<int> &param = Config.RemoveTimeParam;
	// Attribute, comparison and threshold: with 1 and 100 as the last two, a value of 99 removes
	// the buff and 100 doesn't.
	if (param.size() >= 3)
		return attrType == AttrType{param[0]} && Holds(value, Comparison{param[1]}, param[2]);
	JXLite::JXLiteLog::Log("XXXXXXXX,移除时机参数值没配或者配置的不对，buff id：", ID);
	return false;
}

void BaseBuff::OnRemove() {
	_isActive = false;
	_isRemoved = true;
	OnRevert();
}

}
