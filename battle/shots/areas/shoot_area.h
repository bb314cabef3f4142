#pragma once

#include "battle/shots/base/shot_coll_flux.h"

namespace DOvid {

// A place that hits whoever enters it, and tells its skill who leaves, or is inside when it ends. The skill's
// TargetType says whom it takes; hurt types, balls and obstacles mean nothing to it. It ages with frames and with fixed
// steps, so it lasts half its FlyTime, and from 999 on until its skill or its owner ends it.
class ShootArea : public ShotCollFlux {
public:
	bool OverrideLayer = false; // it keeps its template's layer
	bool FollowOwner = false;	// it stays on the owner's attack point, and ends with the owner

protected:
	void InitialSet() override;

private:
	void Read(Settings &read) override;
	std::optional<int> OwnLayer() const override;
	void Update(float seconds) override;
	void OnOutBounds(float seconds) override { Age(seconds); }
	void OnHit(engine::Node &other, float) override;
	void OnTriggerExit(engine::Node &other) override;
	void OnCollisionExit(engine::Node &other) override { OnTriggerExit(other); }
	void OnEnding() override;
	CombatEntity *CheckParam(const engine::Node &other) const; // whom it takes there

	std::vector<engine::Ref<CombatEntity>> _entities; // inside
	int _trapFinished = 0;							  // its token with the battle's signal
};

// An area as large as the screen.
class ShotScreenFrozen final : public ShootArea {
	void InitialSet() override;
};

// An area for which the figures that its owner carries strike.
class ShotSpike final : public ShootArea {
	void InitialSet() override;
};

}
