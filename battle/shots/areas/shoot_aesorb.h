#pragma once

#include "battle/shots/base/shot_coll_flux.h"

namespace DOvid {

// Flies through everybody to the edge of the screen, and has a skill cast there, unless a ball stops it first.
class ShootAesorb final : public ShotCollFlux {
public:
	int SkillID = 0;

private:
	void Read(Settings &read) override;
	void Update(float seconds) override;
	void OnTriggerEnter(engine::Node &other) override { OnHitCheck(other); }
};

}
