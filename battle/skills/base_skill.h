#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string_view>

#include "battle/balls/hit_info.h"
#include "battle/entities/combat_entity.h"
#include "battle/systems/equiped_item.h"
#include "data/tables/battle_enums.h"
#include "data/tables/battle_rows.h"
#include "engine/async/task.h"

namespace DOvid {

class EarlyWarning;
struct DamageArgs;
enum class EHurtType;
enum class ESkillFlag { None = 0, Ball = 1 };

// One row of Skill.txt in the hands of one entity: its cool-down, its targets, its cast and what its hits do.
//
// Skills are shared. A cast or a shot holds its skill, and the skill its owner, so a hit still lands when the skill was
// taken away or its owner has died meanwhile. Casts of one skill may overlap; the members tell of the latest.
class BaseSkill : public std::enable_shared_from_this<BaseSkill> {
public:
	using Targets = engine::RecycledVector<engine::Ref<CombatEntity>>;
	struct BuffConditions {
		std::span<const int> conds; // all must hold
		int buffID;
	};
	struct NextID {
		int condID = 0, skillID = 0;
	};

	BaseSkill(const Main::SkillCfg &row, CombatEntity &owner);
	BaseSkill(const BaseSkill &) = delete;
	virtual ~BaseSkill();

	const Main::SkillCfg &Config;
	const int ID, InsID;
	const engine::Ref<CombatEntity> Owner; // empty only once the battle is gone,
	BaseBattle &Battle;					   // and then this is too
	ESkillFlag Flag = ESkillFlag::None;
	bool IsBondingSkill = false; // not quickened by attack speed; its hits get no crit and no bonus
	bool IsNextSkill = false;	 // a follow-up keeps the target that it was given
	bool IsCritNum = false;		 // every hit that would be rolled is critical
	int WeaponIndex = 0;

	Targets SkillTargets;
	engine::Ref<CombatEntity> Target;
	HitInfo LastHitInfo;
	Vec2 NextSkillPos{0, 0}; // of a follow-up that was cast at a place
	EquipedItemPtr Worker;	 // the held ball of whose touch the cast came

	// The row as the battle's items have changed it
	ESkillType Type() const { return ESkillType{Config.SkillType}; }
	ESkillActionType ActionType() const { return ESkillActionType{Config.SkillActionType}; }
	float GetAttRange() const { return Config.AttRange; }
	int GetSkillCDCfg() const;
	int GetDelayShotTimeCfg() const;
	const std::string &GetSkillAnimCfg() const;
	const std::vector<int> &GetAttrDamageCfg() const;
	const std::vector<int> &GetSkillEffectCfg() const;
	const std::vector<int> &GetFilterConditiontCfg() const;
	const std::vector<std::vector<float>> &GetTypeParamsCfg() const;
	engine::RecycledVector<BuffConditions> GetBuffCfg() const;
	NextID GetNextIDCfg() const;
	const Main::SkillConditionCfg *NextSkillConditionCfg();
	std::string_view GetBulletCfg(); // the bullet group whose turn it is; empty without any
	void TickBulletConfigIndex() { ++_currBulletConfigIndex; }

	// The cool-down, in milliseconds of the fixed steps' clock
	bool CheckCD() const { return _checkCD; } // ready
	int CurrCDTime() const { return _currCDTime; }
	float AttackRate() const;				   // of the owner; 1 is the usual one
	int AtAttackSpeed(int milliseconds) const; // as the owner's attack speed shortens them
	void InitCD();
	void UpdateCfgCDTime();
	void UpdateCDTime();
	void ResetCDTime();
	void SetCDTimeInit();
	void InitCDTime() { SetBondsSkillTS(0); }
	void SetBondsSkillTS(int passed) { _releaseTS = Now() - passed; }
	void UsedForComboSkill();

	// Targets
	CombatEntity *FirstSkillTarget() const { return SkillTargets.empty() ? nullptr : SkillTargets.front().Get(); }
	virtual std::optional<Vec2> AimPoint() const { // of its bullet group
		return FirstSkillTarget() ? std::optional(FirstSkillTarget()->HitPoint()) : std::nullopt;
	}
	Targets GetAttackTargets() const;
	void UpdateTarget() { SkillTargets = GetAttackTargets(); }

	// A cast. `StartCast` doesn't wait for it, and it ends with the battle rather than with its owner.
	virtual bool CanRelease() = 0;
	engine::Task<> Cast(HitInfo hitInfo, engine::Ref<CombatEntity> target);
	void StartCast(const HitInfo &hitInfo, CombatEntity *target);
	virtual void DOExecute(CombatEntity &) {} // somebody touches what the skill has left on the field
	virtual void OnEndAttack() {}
	virtual void OnAdd() {}
	virtual void OnRemove();

	// What shots and areas report
	void OnCollisionEnter(const DamageArgs &hit);
	void OnCollisionLeave(CombatEntity *target) { OnLeaveArea(target); }
	void SetAttackSameTargetTimes(CombatEntity *target);
	void OnShootFinished(std::span<const Vec2> positions);

	// Passive skills: base_skill_triggers.cpp. True when the skill was cast.
	bool TriggerCondition(CombatEntity *attacker, CombatEntity *target, ConditionType condType, const HitInfo &hitInfo,
						  std::optional<int> argument);
	void TriggerCondition(CombatEntity &attacker); // the buffs that hold at once
	bool TriggerSpecialSkill(CombatEntity *attacker, CombatEntity *target, ConditionType condType) const;
	bool CheckNextSkillCondition(int condID) const;

	// What is seen and felt of casts and hits: base_skill_effects.cpp
	void DoDamage(CombatEntity &target, int damage, EHurtType hurtType);
	void DoHemophagia(CombatEntity &attacker, CombatEntity &target, int hemophagia);
	void DoHitEffect(CombatEntity &target);
	virtual void DoSkillEffect();
	void DoReleaseEffect();
	void DoPerpareEffect();
	void DoEffect(int effectId, std::string_view parentNodeName);
	void DoEffect(int effectId, Vec2 pos);

	// Asleep: the game calls none of these.
	float GetAttrDamage() const; // its number, a share as a fraction

protected:
	virtual engine::Task<> DoSkill(HitInfo hitInfo, engine::Ref<CombatEntity> target) = 0;
	void BeginCast(const HitInfo &hitInfo, CombatEntity *target); // with which nearly every kind starts
	virtual void DoEarlyWarning();
	void HideEarlyWarning();

	virtual void OnPreHit(CombatEntity & /* attacker */, CombatEntity & /* target */) {}
	virtual void OnHit(const DamageArgs &) {}
	virtual void OnAfterHit(CombatEntity & /* attacker */, CombatEntity & /* target */) {}
	virtual void OnLeaveArea(CombatEntity *) {}
	void NextSkillConditionCheck(CombatEntity &target, EHurtType hurtType);
	ECamp EnemyCamp() const { return EnemyOf(Owner->Camp); }

	bool IsComboSkill() const { return _isComboSkill; }

private:
	void InitEarlyWarning();
	int Now() const;

	engine::Ref<EarlyWarning> _warning; // its node goes with the skill
	const Main::SkillConditionCfg *_nextSkillConditionCfg = nullptr;
	size_t _currBulletConfigIndex = 0;
	int _lastAttackId = 0;
	int _cfgCDTime = 0, _currCDTime = 0;
	std::optional<int> _releaseTS; // when the running cool-down began
	int _lastTK = 0;			   // when the last one ended
	bool _checkCD = false;
	bool _isComboSkill = false;
};

}
