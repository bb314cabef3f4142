#pragma once

#include "battle/shots/kinds/shot_physics.h"
#include "battle/shots/support/arc.h"

namespace DOvid {

// Is thrown in a high bow from its owner to the group's aim point, or else falls freely.
class ShotGravitational final : public ShotPhysics {
public:
	bool IsUseCustomParabola = true;
	float ParabolicSpeed = 4;	  // along the straight way; the slower, the higher
	float GravityScale = 1;		  // of a free fall, in units a second and second
	bool CenterMassPivot = false; // it turns the way it falls
	float PivotRotationSpeed = 0;

private:
	void Read(Settings &read) override;
	void Movement() override;
	void Step(float seconds) override;

	Arc _arc;
	Vec2 _targetPos{0, 0};
};

}
