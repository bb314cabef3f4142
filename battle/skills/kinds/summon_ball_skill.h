#pragma once

#include "battle/skills/base_skill.h"

namespace DOvid {

// Throws balls that are used once from where a ball has struck, or else from where its own ball flies.
// `TypeParams`: ball; how many; degrees of spread; 2 upwards, 1 as the ball rebounds, else as it came.
class SummonBallSkill final : public BaseSkill {
public:
	using BaseSkill::BaseSkill;

	bool CanRelease() override { return CheckCD(); }

private:
	engine::Task<> DoSkill(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	void SummonBall(const HitInfo &hitInfo);
};

}
