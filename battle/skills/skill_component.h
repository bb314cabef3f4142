#pragma once

#include <map>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "battle/balls/hit_info.h"
#include "battle/entities/components/base_component.h"
#include "data/tables/battle_enums.h"
#include "engine/async/task.h"

namespace DOvid {

class BaseSkill;
class CombatEntity;
class HeroEntity;
class SkillAIComponent;

// The skills of one entity. It casts the active ones when they are ready, one at a time, offers the battle's events to
// the passive ones, and makes the follow-ups of both.
class SkillComponent final : public ComponentOf<CombatEntity> {
public:
	using SkillList = std::vector<std::shared_ptr<BaseSkill>>;
	using ComponentOf::ComponentOf;

	std::shared_ptr<BaseSkill> LastSkill; // the active one that was cast last
	SkillAIComponent *AIComponent = nullptr;

	const SkillList &Skills() const { return _skillList; }
	const SkillList &PassiveSkills() const { return _passiveSkillList; }

	void OnActive() override;
	void OnAttributeChanged(AttrType id) override;
	void OnRelease() override;
	void OnSelectSkillBegin() override; // a hero's balls and props lose their skills,
	void OnSelectSkillEnd() override;	// and get those of their present levels

	// Nothing for an id that makes no skill. `isTriggeringNow`: a hero's passive skill gives its buffs at once.
	BaseSkill *AddSkill(int skillID, bool isTriggeringNow = false);
	void Clear();
	void RemoveSkill(BaseSkill &skill);
	void RemoveSkill(int skillID);
	void RemoveSkillByInsId(int insId);
	BaseSkill *GetSkillByInsId(int insId) const;
	BaseSkill *GetSkillByID(int id) const;
	BaseSkill *GetSkillByID(int id, ESkillActionType type) const;
	BaseSkill *GetSummonSkill() const;
	bool HasSkill(int skillID) const { return GetSkillByID(skillID); }
	float GetMaxAttackRange() const;

	// Active skills
	void ProcessSkill(); // every fixed step
	void ResetSkillsCDTime();
	bool IsAttacking() const { return _isAttacking; }

	// Passive skills. True when one was cast.
	bool CheckPassiveSkill(CombatEntity *attacker, CombatEntity *target, ConditionType condType,
						   const HitInfo &hitInfo = {}, std::optional<int> argument = {});
	// The `AttrDamage` of the first of that type whose conditions hold; empty without one.
	std::span<const int> CheckSpecialSkill(CombatEntity *attacker, CombatEntity *target, ConditionType condType,
										   ESkillType skillType) const;

	// Follow-ups: one, or one at each of the places.
	void OnDoNextSkill(int skillID, CombatEntity *target, const HitInfo &hitInfo,
					   std::optional<std::span<const Vec2>> posList = {});

	// Asleep: the game calls none of these.
	const SkillList &RoundSkills() const { return _roundSkillList; }
	void SetSkills(std::span<const int> skillIDs); // in place of the active and passive ones
	float GetArriveDistance() const;			   // from where all its active skills reach
	bool CheckShake(int releaseEffType) const;	   // a chance in 10000
	void SetAIActive(bool isActive);
	void SetSkillCDInit();
	engine::Task<> DoSummonSkillAsync();

private:
	using Snapshot = engine::RecycledVector<std::shared_ptr<BaseSkill>>;

	template <class Test> BaseSkill *FindSkill(Test test) const;
	template <class Action> void UnlessStarting(int skillID, Action start);
	HeroEntity *Hero() const;
	SkillList *ListOf(const BaseSkill &skill);
	void CheckAddComboSkill(const BaseSkill &parent);
	Snapshot GetReleaseSkill() const;
	engine::Task<> CastInTurn(Snapshot skills);
	engine::Task<> DoSkill(std::shared_ptr<BaseSkill> skill);
	void EndAttack(BaseSkill &skill);
	void DoNextSkill(BaseSkill &skill, CombatEntity *target);
	void StartFollowUp(BaseSkill &skill, const HitInfo &hitInfo, CombatEntity *target);
	void ComboSkillProcess(const BaseSkill &skill, const HitInfo &hitInfo, CombatEntity *target,
						   std::optional<Vec2> position = {});

	SkillList _skillList, _passiveSkillList, _roundSkillList;
	std::map<int, SkillList> _comboSkills; // by the id of their active skill; they only hear that its attack has ended
	std::vector<int> _starting;			   // ids of the skills whose start has led to the present call
	bool _isAttacking = false;
};

}
