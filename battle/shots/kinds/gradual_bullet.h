#pragma once

#include "battle/shots/kinds/shot_non_physics.h"

namespace DOvid {

// Flies straight, and hits the harder the longer it has flown.
class GradualBullet final : public ShotLinearNonPhysics {
public:
	int DmgChangeSpeed = 0; // 10000: its damage once more for each second

private:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;
	void OnHit(engine::Node &other, float) override;

	float _timer = 0;
};

}
