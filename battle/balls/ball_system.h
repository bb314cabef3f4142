#pragma once

#include "battle/layers.h"
#include "battle/systems/system_base.h"

namespace engine {
struct Hit;
}

namespace DOvid {

// Knows what stands in a ball's way, for flight and aim line alike, and hands every contact to those whom it concerns.
class BallSystem final : public SystemBase {
public:
	using SystemBase::SystemBase;

	static constexpr engine::LayerMask Walls = LayerUtility::MaskOf(LayerUtility::AirWallLayer);
	static constexpr engine::LayerMask WallsAndObstacles = Walls | LayerUtility::MaskOf(LayerUtility::ObstacleLayer);
	static constexpr engine::LayerMask AllInTheWay =
		WallsAndObstacles | LayerUtility::MaskOf(LayerUtility::MonsterLayer);

	static bool IsMonster(const engine::Hit &hit);
	static bool IsRecycleWall(const engine::Hit &hit); // the bottom one, which sends balls home

	void OnBattleBegin() override;
	void OnBallShoot(BaseBallEntity &ball) override;
	void OnBallHitWall(const HitInfo &hitInfo) override;
	void BallHit(const HitInfo &hitInfo, CombatEntity *entity); // without an entity it was a wall
};

}
