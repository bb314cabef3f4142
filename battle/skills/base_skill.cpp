/*
 * Carries a skill from its cool-down through the cast and the hits to a follow-up skill.
 * UpdateCDTime marks it ready once the time since _releaseTS is up, and ResetCDTime starts the
 * next round. BeginCast settles the target and the cool-down before the effect, and
 * OnCollisionEnter takes each hit through the hooks in a fixed order. Follow-ups by chance start
 * in OnShootFinished, those by state or event in NextSkillConditionCheck, both through the owner's
 * skill component.
 */
#include "battle/skills/base_skill.h"

#include "battle/buffs/buff_component.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/effects/hero_statistics_manager.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/shots/warnings/early_warning.h"
#include "battle/skills/damage_args.h"
#include "battle/skills/skill_component.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/skills/skill_condition_manager.h"
#include "battle/skills/skill_list_tool.h"
#include "battle/skills/target_factory.h"
#include "battle/systems/base_battle.h"
#include "data/enum_names.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/jxlite_log.h"
#include "framework/utility/id_factory.h"
#include "framework/va_dozavu.h"

using JXLite::VadoZavu;
using Main::SkillCfg;

namespace DOvid {
namespace {

constexpr int ShortestCooldown = 50;	   // milliseconds
constexpr float SlowestAttackRate = 0.01f; // of the usual one
constexpr int SameTargetKey = 0;		   // among the owner's counters

std::string NameOf(EAttackTargetType type) {
	const std::string_view name = Main::NameOf(type);
	// A value without a name is shown as its number, so the log still tells which one it was.
	return name.empty() ? std::to_string(static_cast<int>(type)) : std::string(name);
}

}

BaseSkill::BaseSkill(const SkillCfg &row, CombatEntity &owner)
	: Config(row), ID(row.ID), InsID(JXLite::IdFactory::NewGuid()), Owner(owner), Battle(owner.Battle) {
	if (row.BuffCondition.size() < row.BuffId.size())
		JXLite::JXLiteLog::LogWarning("Skill ", ID, " never gives the buffs that lack a BuffCondition");
	InitCD();
	InitEarlyWarning();
}

BaseSkill::~BaseSkill() {
	// The telegraph's node hangs under a root of its own, so it wouldn't go away with the skill.
	if (_warning)
		_warning->GetNode().Destroy();
}

void BaseSkill::OnRemove() {
	// A running cast can keep the skill alive after its removal, so the telegraph can't wait for
	// the destructor.
	_checkCD = false;
	HideEarlyWarning();
}

// The row

int BaseSkill::GetSkillCDCfg() const {
	// This and the getters below go through SkillLists, whereas InitCD, ChargeTime and TargetType
	// are read straight from the row.
	return Battle.SkillLists().GetSkillValue(Config, &SkillCfg::SkillCD);
}
int BaseSkill::GetDelayShotTimeCfg() const {
	return Battle.SkillLists().GetSkillValue(Config, &SkillCfg::DelayShotTime);
}
const std::string &BaseSkill::GetSkillAnimCfg() const {
	return Battle.SkillLists().GetSkillValue(Config, &SkillCfg::SkillAnim);
}
const std::vector<int> &BaseSkill::GetAttrDamageCfg() const {
	return Battle.SkillLists().GetSkillValue(Config, &SkillCfg::AttrDamage);
}
const std::vector<int> &BaseSkill::GetSkillEffectCfg() const {
	return Battle.SkillLists().GetSkillValue(Config, &SkillCfg::SkillEffect);
}
const std::vector<int> &BaseSkill::GetFilterConditiontCfg() const {
	return Battle.SkillLists().GetSkillValue(Config, &SkillCfg::FilterCondition);
}
const std::vector<std::vector<float>> &BaseSkill::GetTypeParamsCfg() const {
	return Battle.SkillLists().GetSkillValue(Config, &SkillCfg::TypeParams);
}

float BaseSkill::GetAttrDamage() const {
	const std::vector<int> &damage = GetAttrDamageCfg();
	// The flag stands second and the amount third; a shorter list counts as a factor of 1.
	if (damage.size() < 3)
		return 1;
	const AttrParamFlag flag{damage[1]};
	const bool isShare = flag == AttrParamFlag::Percent || flag == AttrParamFlag::CurPercent;
	// Shares are in ten-thousandths: 2500 with Percent gives 0.25, and with a flag that isn't a
	// share it stays 2500.
	return static_cast<float>(damage[2]) / (isShare ? 10000 : 1);
}

engine::RecycledVector<BaseSkill::BuffConditions> BaseSkill::GetBuffCfg() const {
	const auto &ids = Battle.SkillLists().GetSkillValue(Config, &SkillCfg::BuffId);
	const auto &conditions = Battle.SkillLists().GetSkillValue(Config, &SkillCfg::BuffCondition);
	engine::RecycledVector<BuffConditions> buffs;
	// Ids and conditions belong together by their index. Three ids with two conditions give two
	// buffs.
	for (size_t i = 0; i < std::min(ids.size(), conditions.size()); ++i)
		buffs.push_back({conditions[i], ids[i]});
	return buffs;
}

BaseSkill::NextID BaseSkill::GetNextIDCfg() const {
	const auto &next = Battle.SkillLists().GetSkillValue(Config, &SkillCfg::NextId);
	return next.size() < 2 ? NextID{} : NextID{next[0], next[1]};
}

const Main::SkillConditionCfg *BaseSkill::NextSkillConditionCfg() {
	// A row that was found is kept, even if NextId changes later. One that wasn't found is looked
	// up again on the next call.
	if (const int id = GetNextIDCfg().condID; id != 0 && !_nextSkillConditionCfg)
		_nextSkillConditionCfg = VadoZavu::TableMgr().GetTableData<Main::SkillConditionCfg>(id);
	return _nextSkillConditionCfg;
}

std::string_view BaseSkill::GetBulletCfg() {
	const auto &names = Battle.SkillLists().GetSkillValue(Config, &SkillCfg::BulletConfig);
	// An index past the end starts over at the first name, which also covers a list that has
	// become shorter.
	if (_currBulletConfigIndex >= names.size())
		_currBulletConfigIndex = 0;
	return names.empty() ? std::string_view() : names[_currBulletConfigIndex];
}

// The cool-down

int BaseSkill::Now() const {
	return static_cast<int>(Battle.GetEngine().clock.FixedNow() * 1000 + 0.5); // a sum of steps is a hair off
}

float BaseSkill::AttackRate() const {
	// The attribute is what is added to the usual rate, in ten-thousandths: 5000 gives 1.5.
	return static_cast<float>(Owner->GetAttValue(AttrType::AtkSpeed)) / 10000 + 1;
}

int BaseSkill::AtAttackSpeed(int milliseconds) const {
	// At a rate of 1.5, 900 milliseconds become 600. The lower bound keeps a rate of 0 or less
	// from dividing by zero or turning the time negative.
	return static_cast<int>(std::floor(static_cast<float>(milliseconds) / std::max(AttackRate(), SlowestAttackRate)));
}

void BaseSkill::InitCD() {
	// InitCD only counts until the first BeginCast, which puts the skill's usual cool-down in its
	// place.
	_cfgCDTime = Config.InitCD > 0 ? Config.InitCD : GetSkillCDCfg();
	UpdateCfgCDTime();
	// A passive skill is ready from the start; the others have to wait out their first cool-down.
	_checkCD = ActionType() == ESkillActionType::Passive;
}

void BaseSkill::UpdateCfgCDTime() {
	// Delay and charge are part of the cool-down. With 2000 in the row, a delay of 300 and a
	// charge of 200, 1500 remain, and a rate of 1.5 makes that 1000.
	const int time = _cfgCDTime - GetDelayShotTimeCfg() - Config.ChargeTime;
	_currCDTime = std::max(IsBondingSkill ? time : AtAttackSpeed(time), ShortestCooldown);
}

void BaseSkill::UpdateCDTime() {
	const int now = Now();
	// The first call starts the clock, so the time between creation and that call doesn't count.
	if (!_releaseTS)
		_releaseTS = now;
	if (!_checkCD && now - *_releaseTS >= _currCDTime) {
		_checkCD = true;
		_releaseTS = _lastTK = now;
	}
}

// A skill that was cast as soon as it was ready keeps its beat: the cast counts towards the next cool-down.
void BaseSkill::ResetCDTime() {
	_checkCD = false;
	// Take a cool-down of 1500, and a delay and charge of 500 together, for a skill ready at
	// 10000. Reset at 10500, it keeps that start and is ready again at 11500. Reset at 12000, it
	// counts from 11500 and is ready at 13000.
	if (Now() - _lastTK > _currCDTime)
		_releaseTS = Now() - GetDelayShotTimeCfg() - Config.ChargeTime;
}

void BaseSkill::SetCDTimeInit() {
	_checkCD = false;
	InitCDTime();
}

void BaseSkill::UsedForComboSkill() {
	_isComboSkill = true;
	_checkCD = false;
}

// Targets

BaseSkill::Targets BaseSkill::GetAttackTargets() const {
	const std::vector<int> &filter = GetFilterConditiontCfg();
	// A follow-up stays with the target it was given, and the Target filter does the same for any
	// skill. Both go before TargetType.
	if ((IsNextSkill && Target) || (!filter.empty() && EFilterCondition{filter[0]} == EFilterCondition::Target))
		return {Target};

	switch (EAttackTargetType{Config.TargetType}) {
		case EAttackTargetType::Self: return {Owner};
		case EAttackTargetType::Teammate: return Battle.Targets().SelectHeroTargets(Owner->Camp, *this);
		case EAttackTargetType::Hero: return {Battle.Entities().Heros().begin(), Battle.Entities().Heros().end()};
		case EAttackTargetType::Enemy:
			// An owner of any camp but Opponent strikes at Opponent.
			return Battle.Targets().SelectTargets(Owner->Camp == ECamp::Opponent ? ECamp::Player : ECamp::Opponent,
												  *this, Owner->AnchorPosition());
		default:
			JXLite::JXLiteLog::LogError("暂无此种目标选择类型：", NameOf(EAttackTargetType{Config.TargetType}));
			return {};
	}
}

// A cast

engine::Task<> BaseSkill::Cast(HitInfo hitInfo, engine::Ref<CombatEntity> target) {
	// This reference lives in the coroutine's frame, so the skill can't die while the cast is
	// suspended. The parameters are taken by value for the same reason.
	const std::shared_ptr<BaseSkill> self = shared_from_this();
	Worker = Battle.Statistics().Worker();
	co_await DoSkill(std::move(hitInfo), std::move(target));
}

void BaseSkill::StartCast(const HitInfo &hitInfo, CombatEntity *target) {
	Battle.Start(Cast(hitInfo, target));
}

void BaseSkill::BeginCast(const HitInfo &hitInfo, CombatEntity *target) {
	LastHitInfo = hitInfo;
	// The target has to be set before DoSkillEffect below, and the given one goes before the
	// skill's own choice.
	Target = target ? target : FirstSkillTarget();
	_cfgCDTime = GetSkillCDCfg();
	// Worked out anew for each cast, so that a change in attack speed takes effect.
	UpdateCfgCDTime();
	DoSkillEffect();
}

void BaseSkill::InitEarlyWarning() {
	if (Config.WarningEffect != 0)
		_warning = EarlyWarning::Create(Battle, Config.WarningEffect);
}

void BaseSkill::DoEarlyWarning() {
	if (_warning)
		_warning->Show(*this);
}

void BaseSkill::HideEarlyWarning() {
	if (_warning)
		_warning->Hide();
}

// Its hits

void BaseSkill::OnCollisionEnter(const DamageArgs &hit) {
	// Several hits may reach one target; those that come after its death are dropped.
	if (!hit.Attacker || !hit.Target || hit.Target->IsDead())
		return;
	// The caller's arguments are const, so the skill and the critical hit are entered in a copy.
	DamageArgs args = hit;
	args.Skill = this;
	// Only a Common hit is raised to a critical one; other kinds keep theirs.
	if (args.CritType == ESkillCrit::Common && IsCritNum)
		args.CritType = ESkillCrit::Crit;

	CombatEntity &attacker = *args.Attacker, &target = *args.Target;
	OnPreHit(attacker, target);
	OnHit(args);
	DoHitEffect(target);
	OnAfterHit(attacker, target);
	// This comes last, when the hooks above have done all they do to the target.
	Battle.Conditions().TriggerDead(&attacker, target);
}

void BaseSkill::SetAttackSameTargetTimes(CombatEntity *target) {
	if (!target)
		return;
	// Hits on A, A and B count 1, 2 and 1: another target starts over, whatever the stored number
	// says.
	const int before = target->InsID == _lastAttackId ? Owner->GetConditionParam(ID, SameTargetKey).value_or(0) : 0;
	// This is true for the first hit on a target, so buffs that end with a change of target go
	// before the new count is stored.
	if (before < 1)
		Owner->GetBuffComponent().CheckRemove(EBuffRemoveType::ChangeTarget);
	Owner->SetConditionParam(ID, SameTargetKey, before + 1);
	_lastAttackId = target->InsID;
}

// Its follow-up

void BaseSkill::OnShootFinished(std::span<const Vec2> positions) {
	const Main::SkillConditionCfg *row = NextSkillConditionCfg();
	// Only Chance is settled here, as no target is at hand. The follow-up gets the shot's
	// positions instead.
	if (row && ConditionKind{row->Type} == ConditionKind::Chance &&
		SkillConditionManager::CheckCondition(Battle.GetEngine().random, nullptr, row))
		Owner->GetSkillComponent().OnDoNextSkill(GetNextIDCfg().skillID, nullptr, {}, positions);
}

// The row only names a state or an event here: its number isn't asked.
void BaseSkill::NextSkillConditionCheck(CombatEntity &target, EHurtType hurtType) {
	const Main::SkillConditionCfg *row = NextSkillConditionCfg();
	if (!row)
		return;
	// One number is read as both enums, since its meaning depends on the row's Type. The test of
	// kind at the end decides which reading counts.
	const AttrType state{row->Condition};
	const ConditionType event{row->Condition};
	const bool isInState = (state == AttrType::Frozen || state == AttrType::Burning || state == AttrType::Poisoning) &&
						   target.GetAttValue(state) > 0;
	const bool isEvent = (event == ConditionType::SuckBlood && hurtType == EHurtType::Hemophagia) ||
						 (event == ConditionType::Crit && hurtType == EHurtType::Crit);
	const ConditionKind kind{row->Type};
	if ((kind == ConditionKind::State && isInState) || (kind == ConditionKind::Event && isEvent))
		Owner->GetSkillComponent().OnDoNextSkill(GetNextIDCfg().skillID, &target, LastHitInfo);
}

}
