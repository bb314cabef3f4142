#pragma once

#include "battle/shots/kinds/shot_physics.h"
#include "battle/shots/support/arc.h"

namespace DOvid {

// Is lobbed at a target whom it follows, and hits it as it comes down, touching or not. It doesn't spin or fade.
class ShotGravitationalBullet final : public ShotPhysics {
public:
	float ParabolicSpeed = 6; // along the straight way
	float ParabolaCoefficientY = 0.5f;
	bool IsTrace = false;				   // it takes the skill's target where its emitter has none
	bool IsBulletDirectionAligned = false; // it turns the way it flies

	void Forget() override;

private:
	void Read(Settings &read) override;
	void Movement() override;
	void Update(float seconds) override;
	CombatEntity *ChooseTarget() const;

	Arc _arc;
	engine::Ref<CombatEntity> _target;
	Vec2 _aimPoint{0, 0};
};

}
