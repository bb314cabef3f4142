#pragma once

#include <vector>

#include "battle/shots/behaviours/skill_touch.h"

namespace DOvid {

// Makes a skill's effect hurt: for a moment after it is shown, it hits each enemy in its collider once.
class ThrownBullet : public SkillTouch {
public:
	float ColliderTime = 0.2f; // seconds

	void Init(std::shared_ptr<BaseSkill> skill) override;
	void OnFrame() override;

protected:
	void Read(Settings &read) override { read("ColliderTime", ColliderTime); }
	bool Admit(const engine::Node &touched, const CombatEntity &target) override;
	bool IsFirstTouch(const CombatEntity &target);

	std::vector<int> _hasHurtEntity;
	float _colliderTimer = 0;

private:
	void InitLayer(const BaseSkill &skill);
};

// Waits, and then hits so many times whoever stands in it. In between its collider is off.
class DelayPeriodBullet final : public ThrownBullet {
public:
	float DelayTime = 0, Interval = 0; // seconds
	int Times = 1;

	void Init(std::shared_ptr<BaseSkill> skill) override;
	void OnFrame() override;

private:
	void Read(Settings &read) override;
	bool Admit(const engine::Node &touched, const CombatEntity &target) override;
	void SetOpen(bool isOpen);

	float _delayTimer = 0, _intervalTimer = 0;
	int _times = 0;
};

}
