// For summons that stand still, or spend their life in one attack. No entity has any of them.
#pragma once

#include "battle/skills/skill_ai_component.h"
#include "battle/summons/summon_animator_component.h"

namespace DOvid {

class BuildingEntityAnimatorComponent final : public FigureAnimator {
public:
	using FigureAnimator::FigureAnimator;

	void SetAttack() { PlayOnce("attack"); }
};

// Casts whether or not any health is left.
class BuildingEntitySkillAIComponent final : public SkillAIComponent {
public:
	using SkillAIComponent::SkillAIComponent;

	void OnFixedUpdate() override {
		if (IsActive)
			_entity.GetSkillComponent().ProcessSkill();
	}
};

class DeathAttackComponent final : public ComponentOf<CombatEntity> {
public:
	using ComponentOf::ComponentOf;

	void OnDeathAttack() { _entity.AttrComponent.SetValue(AttrType::HP, {.Override = 0}); }
};

}
