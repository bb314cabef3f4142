#pragma once

#include "battle/shots/base/shot_base.h"
#include "battle/shots/lasers/beam.h"

namespace DOvid {

// Holds a beam on one target for as long as that lives, and hurts nobody else.
class ShotHoldLaserEffect final : public ShotBase {
public:
	std::string Laser; // the beam's template: its child "Body" is one unit long, and points to the left
	float LaserTotalTime = 5, HurtDuration = 0.5f; // seconds
	Vec2 tipOffset{0, 0};						   // added to the body's scale
	bool StartsAtTarget = false;

	void Forget() override;

private:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;
	bool MakeBeam();
	CombatEntity *SkillTarget();
	void Movement(CombatEntity &target, float seconds);
	void FollowGroup();
	void StopAttackAnim() const;

	engine::Node *_laser = nullptr, *_laserBody = nullptr;
	float _bodyHeight = 1; // the template's scale
	engine::Ref<CombatEntity> _skillTarget;
	BeamGrowth _growth;
	HurtClock _clock;
	Vec2 _groupStart{0, 0}, _start{0, 0};
	float _currTime = 0;
};

}
