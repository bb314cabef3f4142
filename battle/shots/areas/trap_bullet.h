#pragma once

#include "battle/shots/base/shot_coll_flux.h"
#include "battle/shots/support/arc.h"

namespace DOvid {

// A hero's trap. It is lobbed to its place, lies there armed, and has a skill cast at the first monster to touch it.
class TrapBullet final : public ShotCollFlux {
public:
	int SkillID = 0;
	int TargetPosition = 0;	  // the field's marker on which it lands; without one, where the skill's target stands
	float ParabolicSpeed = 6; // along the straight way

private:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;
	void OnTriggerEnter(engine::Node &other) override;
	Vec2 LandingPoint() const;

	std::optional<Arc> _flight; // until it is armed
	Vec2 _targetPos{0, 0};
};

}
