#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

// Sends beams from wall to wall through the point at which a ball has struck, and hits all whom they cross.
// `TypeParams`: 1 across, 2 upright, 3 both, else along the ball's way; milliseconds for which a beam is seen.
// `SkillEffect`: the beam, which is as wide as its box collider is high; what is shown at its ends.
class BallLaserSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

	bool CanRelease() override { return CheckCD(); }

private:
	enum class Mode { AlongTheBall = 0, Across = 1, Upright = 2, Cross = 3 };
	struct Beam {
		Vec2 from, to;
	};
	using Beams = engine::RecycledVector<Beam>;

	engine::Task<> DoSkill(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	Beams GetWallHits(const HitInfo &hitInfo, const CombatEntity &struck) const;
	Vec2 BeyondWall(Vec2 origin, Vec2 direction) const;
	void PlayWallEffect(const Beams &beams);
	float PlayLaserEffect(const Beams &beams); // answers their width; 0 when they can't be shown
	Targets GetMonsterHits(const Beams &beams, float width) const;
	void HitTarget(const Targets &monsters, BaseBallEntity *ball);
};

}
