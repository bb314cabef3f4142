/*
 * Keeps an entity's skills in three lists by action type, and adds, finds and removes them there.
 * AddSkill makes a skill through the factory, files it with ListOf and, for an active one, also
 * makes its combo companions. The lists share ownership of their skills, so RemoveSkill and
 * OnRelease both drop the reference and tell the skill through OnRemove. The order of the active
 * list is the order in which ready skills are cast.
 */
#include "battle/skills/skill_component.h"

#include "battle/entities/hero/hero_entity.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/skill_factory.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "framework/jxlite_log.h"

using JXLite::JXLiteLog;

namespace DOvid {

HeroEntity *SkillComponent::Hero() const {
	return _entity.Type == EntityType::Hero ? static_cast<HeroEntity *>(&_entity) : nullptr;
}

void SkillComponent::OnActive() {
	// An entity that is used again starts without skills from its former life.
	OnRelease();
	_isAttacking = false;
}

void SkillComponent::OnAttributeChanged(AttrType id) {
	// Cool-downs are worked out again for attack speed alone; round skills are left out.
	if (id == AttrType::AtkSpeed)
		for (const SkillList *list : {&_skillList, &_passiveSkillList})
			for (const auto &skill : *list)
				skill->UpdateCfgCDTime();
}

// Skills refer to their owner, which no pool would hand out while it has any.
void SkillComponent::OnRelease() {
	for (const SkillList *list : {&_skillList, &_passiveSkillList, &_roundSkillList})
		for (const auto &skill : *list)
			skill->OnRemove();
	Clear();
	// One more owning reference, which would keep the skill alive after the lists are empty.
	LastSkill = nullptr;
}

// What it holds

void SkillComponent::Clear() {
	// Only drops the references; OnRemove isn't called here, so OnRelease calls it beforehand.
	for (SkillList *list : {&_skillList, &_passiveSkillList, &_roundSkillList})
		list->clear();
	_comboSkills.clear();
}

void SkillComponent::SetSkills(std::span<const int> skillIDs) {
	// An empty list of ids keeps the present skills instead of removing them.
	if (skillIDs.empty())
		return;
	_skillList.clear();
	_passiveSkillList.clear();
	for (const int id : skillIDs)
		if (!AddSkill(id))
			JXLiteLog::LogError("技能ID = ", id, " 对应的技能不存在，请检查");
	_comboSkills.clear();
}

// Null for a type without a list; AddSkill then returns nothing, and RemoveSkill logs an error.
SkillComponent::SkillList *SkillComponent::ListOf(const BaseSkill &skill) {
	switch (skill.ActionType()) {
		case ESkillActionType::Initiative: return &_skillList;
		case ESkillActionType::Passive: return &_passiveSkillList;
		case ESkillActionType::Round: return &_roundSkillList;
	}
	return nullptr;
}

BaseSkill *SkillComponent::AddSkill(int skillID, bool isTriggeringNow) {
	const std::shared_ptr<BaseSkill> skill = skillID > 0 ? SkillFactory::GenSkill(skillID, _entity) : nullptr;
	SkillList *list = skill ? ListOf(*skill) : nullptr;
	if (!list)
		return nullptr;
	list->push_back(skill);

	if (list == &_skillList) {
		// Stable, so skills of equal order stay as they were added: a new 1 joins {1, 2} between
		// the two.
		std::ranges::stable_sort(_skillList, {}, [](const auto &held) { return held->Config.SkillOrder; });
		CheckAddComboSkill(*skill);
		skill->OnAdd();
	} else if (list == &_passiveSkillList && isTriggeringNow && Hero()) {
		skill->TriggerCondition(_entity);
	}
	return skill.get();
}

void SkillComponent::CheckAddComboSkill(const BaseSkill &parent) {
	_comboSkills.erase(parent.ID); // every choice adds a ball's skill anew
	// Row {4, 12} makes a companion of skill 12; the 4 is a condition, tested when the combo is
	// cast.
	for (const std::vector<int> &row : parent.Config.ComboSklls)
		if (const auto companion = row.size() > 1 ? SkillFactory::GenSkill(row[1], _entity) : nullptr) {
			companion->UsedForComboSkill();
			_comboSkills[parent.ID].push_back(companion);
		}
}

void SkillComponent::RemoveSkill(BaseSkill &skill) {
	// The list may hold the last other reference, and the skill is still used after it is erased.
	const std::shared_ptr<BaseSkill> held = skill.shared_from_this();
	if (SkillList *list = ListOf(skill); list && std::erase(*list, held) > 0)
		skill.OnRemove();
	else
		JXLiteLog::LogError("技能UID = ", skill.ID, " 对应的技能不存在，请检查");
}

void SkillComponent::RemoveSkill(int skillID) {
	if (BaseSkill *skill = GetSkillByID(skillID))
		RemoveSkill(*skill);
}

void SkillComponent::RemoveSkillByInsId(int insId) {
	if (BaseSkill *skill = GetSkillByInsId(insId))
		RemoveSkill(*skill);
}

// Active, passive, then round: among several matches the first in that order wins.
template <class Test> BaseSkill *SkillComponent::FindSkill(Test test) const {
	for (const SkillList *list : {&_skillList, &_passiveSkillList, &_roundSkillList})
		for (const auto &skill : *list)
			if (test(*skill))
				return skill.get();
	return nullptr;
}

BaseSkill *SkillComponent::GetSkillByInsId(int insId) const {
	return FindSkill([=](const BaseSkill &skill) { return skill.InsID == insId; });
}

BaseSkill *SkillComponent::GetSkillByID(int id) const {
	return FindSkill([=](const BaseSkill &skill) { return skill.ID == id; });
}

BaseSkill *SkillComponent::GetSkillByID(int id, ESkillActionType type) const {
	return FindSkill([=](const BaseSkill &skill) { return skill.ID == id && skill.ActionType() == type; });
}

BaseSkill *SkillComponent::GetSummonSkill() const {
	return FindSkill([](const BaseSkill &skill) {
		return skill.Type() == ESkillType::SummonWave && skill.ActionType() == ESkillActionType::Initiative;
	});
}

float SkillComponent::GetArriveDistance() const {
	// Ranges of 30, 0 and 50 give 30, as 0 is passed over; the result never exceeds 100, and
	// without skills it is 0.
	float distance = _skillList.empty() ? 0 : 100;
	for (const auto &skill : _skillList)
		if (skill->GetAttRange() != 0)
			distance = std::min(distance, skill->GetAttRange());
	return distance;
}

bool SkillComponent::CheckShake(int releaseEffType) const {
	// For 2500 the draws from 0 to 2499 succeed, about one in four.
	return releaseEffType != 0 && _entity.Battle.GetEngine().random.Int(0, 10000) < releaseEffType;
}

float SkillComponent::GetMaxAttackRange() const {
	float range = 0;
	for (const auto &skill : _skillList)
		range = std::max(range, skill->GetAttRange());
	return range;
}

}
