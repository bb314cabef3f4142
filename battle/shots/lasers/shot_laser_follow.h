#pragma once

#include "battle/shots/base/shot_base.h"
#include "battle/shots/lasers/beam.h"
#include "battle/shots/support/basic_animation.h"

namespace DOvid {

// When its emitter stops it ends, or flies on as it is.
BOOST_DEFINE_ENUM_CLASS(LaserExpression, continuous, packet)

// The beam of an expanding emitter. It grows the way the emitter points until it is as long as its target is far, and
// from then on hurts all on its line. The template's sprites in "Origin", "Main" and "Tip" show it; missing ones are
// made of the pictures named here.
class ShotLaserFollow final : public ShotBase {
public:
	LaserExpression expressionType = LaserExpression::continuous;
	float maxDistance = 30;		   // without a target
	float hurtDuration = 0.5f;	   // seconds
	float CollisionTipZone = 0.5f; // it hurts from this share of the tip's width before its full length
	PictureList OriginImg, MainImg, TipImg, BlastImg;
	int FrameSkip = 0;

	bool IsPacket() const override { return _isPacket; }
	void Forget() override;

private:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;
	void LateUpdate(float seconds) override;
	void OnStoppedFiring() override;
	engine::Sprite &Part(const std::string &name, const PictureList &pictures);
	void FollowTarget(float seconds);
	void Animate(float seconds);
	void LineAllCast();
	Vec2 BeamDirection() const;

	engine::Sprite *_origin = nullptr, *_main = nullptr, *_tip = nullptr;
	BasicAnimation _originAnim, _mainAnim, _tipAnim, _blastAnim;
	engine::Ref<CombatEntity> _target;
	HurtClock _clock;
	float _length = 0, _fullLength = 0;
	std::optional<float> _sinceTargetDied; // seconds
	bool _isPacket = false;
};

}
