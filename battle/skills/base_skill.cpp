#include "battle/skills/base_skill.h"

#include "battle/entities/combat_entity.h"
#include "framework/utility/id_factory.h"

namespace DOvid {

// TO BUILD (casting)
BaseSkill::BaseSkill(const Main::SkillCfg &row, CombatEntity &owner)
	: Config(row), ID(row.ID), InsID(JXLite::IdFactory::NewGuid()), Owner(owner), Battle(owner.Battle) {}
BaseSkill::~BaseSkill() = default;
int BaseSkill::GetSkillCDCfg() const {
	return Config.SkillCD;
}
int BaseSkill::GetDelayShotTimeCfg() const {
	return Config.DelayShotTime;
}
const std::string &BaseSkill::GetSkillAnimCfg() const {
	return Config.SkillAnim;
}
const std::vector<int> &BaseSkill::GetAttrDamageCfg() const {
	return Config.AttrDamage;
}
const std::vector<int> &BaseSkill::GetSkillEffectCfg() const {
	return Config.SkillEffect;
}
const std::vector<int> &BaseSkill::GetFilterConditiontCfg() const {
	return Config.FilterCondition;
}
const std::vector<std::vector<float>> &BaseSkill::GetTypeParamsCfg() const {
	return Config.TypeParams;
}
engine::RecycledVector<BaseSkill::BuffConditions> BaseSkill::GetBuffCfg() const {
	return {};
}
BaseSkill::NextID BaseSkill::GetNextIDCfg() const {
	return {};
}
const Main::SkillConditionCfg *BaseSkill::NextSkillConditionCfg() {
	return nullptr;
}
std::string_view BaseSkill::GetBulletCfg() {
	return {};
}
int BaseSkill::AtAttackSpeed(int milliseconds) const {
	return milliseconds;
}
void BaseSkill::InitCD() {}
void BaseSkill::ResetCDTime() {}
BaseSkill::Targets BaseSkill::GetAttackTargets() const {
	return {};
}
void BaseSkill::StartCast(const HitInfo &, CombatEntity *) {}
void BaseSkill::OnRemove() {}
void BaseSkill::OnCollisionEnter(const DamageArgs &) {}
void BaseSkill::SetAttackSameTargetTimes(CombatEntity *) {}
void BaseSkill::OnShootFinished(std::span<const Vec2>) {}

}
