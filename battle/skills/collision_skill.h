#pragma once

#include "battle/skills/base_skill.h"

namespace DOvid {

// The usual skill, from which most kinds differ in a step or two. A cast charges up under its telegraph, shoots, and
// waits for the end of the attack's animation; a hit is calculated, dealt, and may leave buffs.
class CollisionSkill : public BaseSkill {
public:
	using BaseSkill::BaseSkill;

	bool CanRelease() override;
	void OnEndAttack() override;

protected:
	static constexpr int MaxTargetSearches = 52; // in one frame, for somebody who lives

	struct ShootOrigin {
		engine::Node &parent;
		Vec2 position;
	};

	bool CheckState() const;
	bool CheckReleaseStateAndCD() const { return CheckState() && CheckCD(); }
	bool CheckReleaseTargets();

	// The cast
	engine::Task<> DoSkill(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	virtual engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target);
	void OnBeginAttack();
	engine::Task<> Prepare(); // the charge-up, then the sound
	engine::Task<> DoAccumulationAsyncAction();
	engine::Task<> AccumulationCount(); // the charge-up without tint and states
	engine::Task<> Shoot(const CombatEntity *target = nullptr);
	engine::Task<> WaitAnimationEnd();
	std::optional<ShootOrigin> GetShootParentAndPos(const CombatEntity *target) const;

	// The hit
	void OnPreHit(CombatEntity &attacker, CombatEntity &target) override;
	void OnHit(const DamageArgs &args) override;
	void OnAfterHit(CombatEntity &attacker, CombatEntity &target) override;
	void OnLeaveArea(CombatEntity *target) override;
	bool CheckDeathBlow(CombatEntity &attacker, CombatEntity &target, int damage);
	void AddBuff(CombatEntity &attacker, CombatEntity &target);
	bool CheckAllConditions(const CombatEntity *target, std::span<const int> conds) const;

private:
	void PlayHeroAnimation();

	int _aniDuration = 0; // milliseconds of the hero's latest attack
};

}
