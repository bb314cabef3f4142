#pragma once

#include "battle/skills/base_skill.h"

namespace DOvid {

// Every cast changes an attribute of its owner for good. `TypeParams`: attribute; flag; number.
class ChangeAttrSkill final : public BaseSkill {
public:
	using BaseSkill::BaseSkill;

	bool CanRelease() override { return true; }

private:
	engine::Task<> DoSkill(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
};

}
