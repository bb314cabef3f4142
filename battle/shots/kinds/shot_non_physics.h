#pragma once

#include "battle/shots/base/shot_base_colorizable.h"

namespace DOvid {

// Flies straight. It may aim itself as it starts, and it is the one kind that homes in on a bounce's next target.
class ShotNonPhysics : public ShotBaseColorizable {
public:
	bool IsTowardsTargetsAlways = false; // either aims it at the emitter's target, ahead of one that walks
	bool IsSetAdvance = false;

protected:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;

private:
	void AimAt(const CombatEntity &target);
	void DoTowardsTarget();
};

using ShotLinearNonPhysics = ShotNonPhysics;

}
