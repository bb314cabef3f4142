#pragma once

#include "battle/entities/combat_entity.h"
#include "battle/skills/skill_component.h"

namespace DOvid {

// Lets a living entity cast, be it hero, monster or summon. Pausing it stops the casts and the cool-downs, while
// passive skills still answer.
class SkillAIComponent : public ComponentOf<CombatEntity> {
public:
	explicit SkillAIComponent(CombatEntity &entity) : ComponentOf(entity) {
		entity.GetSkillComponent().AIComponent = this;
	}

	bool IsActive = true; // unlike a pause, which the next choice ends, this holds until it is set again

	void OnFixedUpdate() override {
		if (IsActive && !_entity.IsDead())
			_entity.GetSkillComponent().ProcessSkill();
	}
};

}
