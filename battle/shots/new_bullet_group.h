#pragma once

#include <memory>
#include <optional>

#include "battle/layers.h"
#include "battle/shots/support/configured.h"
#include "battle/skills/damage_args.h"
#include "engine/async/task.h"

namespace DOvid {

class BasePattern;

// The top of a bullet group's template. It binds the pattern below it to the skill that is cast: it places and aims
// it, rolls the volley's crit, and starts the volley.
class NewBulletGroup final : public Configured {
public:
	bool SetTargetDirection = true;		  // its up points away from the owner's attack point
	bool FollowTargetDirection = false;	  // it keeps aiming at the skill's target,
	bool IsSetAdvance = false;			  // or ahead of one that walks
	bool ParallelTargetDirection = false; // it faces straight up or down, towards the target's row
	float ParallelTargetDirectionAngleOffset = 0;
	bool CritShare = false;	  // one roll for the whole volley
	bool CritResetCD = false; // a critical volley is fired once more,
	int ResetInterval = 200;  // so many milliseconds after its end

	// What its shots are told
	LayerUtility::Layer LayerIndex = LayerUtility::DefaultLayer;
	ESkillCrit CritType = ESkillCrit::Common;
	std::optional<Vec2> TargetPos;

	void Init(const std::shared_ptr<BaseSkill> &skill, engine::Node &parent, Vec2 position);
	engine::Task<> DoFire(std::shared_ptr<BaseSkill> skill, int delayShotTime); // until the volley has begun
	void OnFrame() override;

	std::shared_ptr<BaseSkill> Skill() const { return _skill.lock(); }
	BasePattern *Pattern() const { return _spreadPattern; }

private:
	void Read(Settings &read) override;
	void SetRotation(const CombatEntity &owner);
	void CritCheck(const std::shared_ptr<BaseSkill> &skill);
	engine::Task<> FireAgain(std::shared_ptr<BaseSkill> skill);
	void Aim(const BaseSkill &skill);
	Vec2 AimPointOn(const CombatEntity &target) const;

	std::weak_ptr<BaseSkill> _skill; // only volleys and shots hold it: a group would keep a dead owner from its pool
	BasePattern *_spreadPattern = nullptr;
	float _lastAim = 0; // degrees
	bool _isCanCritReset = true;
};

}
