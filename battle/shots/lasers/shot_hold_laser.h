#pragma once

#include "battle/shots/base/shot_base.h"
#include "battle/shots/lasers/beam.h"

namespace DOvid {

// Holds a beam on the skill's first target, and while that touches, further beams from there to its other targets. Each
// hurts all that it crosses.
class ShotHoldLaser final : public ShotBase {
public:
	std::string Laser; // a beam's template, with sprites in "Main" (pivot 0,0.5) and perhaps in "Origin" and "Tip"
	int OtherAtkCount = 0;
	float LaserTotalTime = 5, HurtDuration = 0.5f; // seconds
	float CollisionThickness = 0.5f;			   // of the body's height
	Vec2 tipOffset{0, 0};
	PictureList OriginImg, MainImg, TipImg;
	float frameTime = 0.03f; // seconds for each of them

private:
	struct ShotHoldLaserData {
		engine::Node *node;
		engine::Sprite *Origin, *Main, *Tip;
		BeamGrowth growth;
		HurtClock clock;
		size_t frame = 0;
		bool collidered = false; // with its own target
	};

	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;
	bool AddBeam();
	void DoAnimation(ShotHoldLaserData &beam) const;
	// `fork`: at whom the beam starts; none for the main one.
	void Movement(ShotHoldLaserData &beam, const CombatEntity *fork, const CombatEntity *target, float seconds);
	void Burn(ShotHoldLaserData &beam, const CombatEntity *fork, const CombatEntity &target, float seconds);

	std::vector<ShotHoldLaserData> _datas; // the main beam first
	float _sinceFrame = 0, _currTime = 0;
};

}
