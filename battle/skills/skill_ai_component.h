#pragma once

#include "battle/entities/combat_entity.h"
#include "battle/skills/skill_component.h"

namespace DOvid {

// Lets a living entity cast. Pausing it stops the casts and the cool-downs, while passive skills still answer.
class SkillAIComponent final : public ComponentOf<CombatEntity> {
public:
	using ComponentOf::ComponentOf;

	void OnFixedUpdate() override {
		if (!_entity.IsDead())
			_entity.GetSkillComponent().ProcessSkill();
	}
};

}
