#pragma once

#include "battle/skills/base_skill.h"

namespace DOvid {

// Enters resurrections for the hero who casts it. `TypeParams`: how many; the value of each.
class ResurrectionSkill final : public BaseSkill {
public:
	using BaseSkill::BaseSkill;

	bool CanRelease() override { return true; }

private:
	engine::Task<> DoSkill(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
};

}
