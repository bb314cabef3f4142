#pragma once

#include <memory>

#include "battle/shots/support/configured.h"

namespace engine {
class Collider;
}

namespace DOvid {

class BaseSkill;
class CombatEntity;

// A part of a template that turns the touches of its collider into hits of a skill, and tells it who leaves. Each kind
// says whom it lets count.
class SkillTouch : public Configured {
public:
	virtual void Init(std::shared_ptr<BaseSkill> skill) { _bulletSkill = std::move(skill); }

	void OnContactBegan(const engine::Contact &contact) final;
	void OnContactEnded(const engine::Contact &contact) final;

protected:
	void Read(Settings &) override {}
	virtual bool Admit(const engine::Node & /* touched */, const CombatEntity & /* target */) { return true; }
	BaseSkill *Skill() const; // none before it is bound, and once the battle is gone
	void Hit(CombatEntity &target);

private:
	std::shared_ptr<BaseSkill> _bulletSkill;
};

// The middle of a `LaserWiring`, which hits whomever its layer sees.
class LaserWiringBullet final : public SkillTouch {};

// A blade that hits while it is armed.
class MeleeWeapon final : public SkillTouch {
public:
	bool IsTriggered = false;

private:
	bool Admit(const engine::Node &, const CombatEntity &) override { return IsTriggered; }
};

// Its node's particles hit the enemy to whom `Trigger` belongs, each as it drifts in.
class WuRanBullet final : public SkillTouch {
public:
	engine::Ref<engine::Collider> Trigger;

	void OnFrame() override;

private:
	bool Admit(const engine::Node &, const CombatEntity &) override { return false; }

	int _particlesInside = 0;
};

}
