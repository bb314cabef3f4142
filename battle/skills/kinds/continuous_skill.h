#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Plays its effects in pulses, on a target or at a place, long after the cast has ended. `TypeParams`: how many pulses;
// milliseconds between them.
class ContinuousSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

	void DoSkillEffect() override {} // only the pulses play them

private:
	engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	engine::Task<> PlayPulses();
	void Pulse();
	CombatEntity *GetTarget() const;
};

}
