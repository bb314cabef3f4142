/*
 * Grows a beam from its emitter to just past its target, and once it is long enough hits at
 * intervals what a ray along it meets. Update decides the length to reach, and LateUpdate grows
 * the beam towards it, draws it and casts the ray. When the emitter stops, the shot either ends or
 * becomes a packet, which keeps its length and flies on without following a target.
 */
#include "battle/shots/lasers/shot_laser_follow.h"

#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"
#include "engine/app/engine.h"
#include "engine/physics/collider.h"
#include "engine/world/sprite.h"

namespace DOvid {

void ShotLaserFollow::Read(Settings &read) {
	ShotBase::Read(read);
	read("expressionType", expressionType);
	read("maxDistance", maxDistance);
	read("hurtDuration", hurtDuration);
	read("CollisionTipZone", CollisionTipZone);
	read("OriginImg", OriginImg);
	read("MainImg", MainImg);
	read("TipImg", TipImg);
	read("BlastImg", BlastImg);
	read("FrameSkip", FrameSkip);
	_main = &Part("Main", MainImg);
	// With the pivot at its left end, a wider sprite grows away from the emitter only.
	_main->pivot = {0, 0.5f};
	_origin = &Part("Origin", OriginImg);
	_tip = &Part("Tip", TipImg);
}

engine::Sprite &ShotLaserFollow::Part(const std::string &name, const PictureList &pictures) {
	constexpr engine::DrawOrder amongShots{3, 30};
	engine::Node &node = GetNode().Child(name) ? *GetNode().Child(name) : GetNode().AddChild(name);
	if (auto *written = node.Get<engine::Sprite>())
		return *written;
	auto &sprite = node.Add<engine::Sprite>();
	sprite.drawOrder = amongShots;
	if (!pictures.empty())
		sprite.SetPicture(*pictures.front());
	return sprite;
}

void ShotLaserFollow::InitialSet() {
	HangOnEmitter(true);
	_target = TowardsTargetAlways;
	_fullLength = maxDistance;
	_length = _main->size.x = 0;
	_clock = {};
	_sinceTargetDied.reset();
	_isPacket = false;
	_originAnim = BasicAnimation(_origin, OriginImg);
	_mainAnim = BasicAnimation(_main, MainImg);
	_tipAnim = BasicAnimation(_tip, TipImg);
	_blastAnim = BasicAnimation(_tip, BlastImg);
	// Sets the length to reach before the beam first grows; without a target it stays at
	// maxDistance.
	FollowTarget(0);
}

void ShotLaserFollow::Update(float seconds) {
	if (_isPacket)
		Move(BeamDirection() * ScaledSpeed() * seconds);
	else
		FollowTarget(seconds);
	Animate(seconds);
}

void ShotLaserFollow::FollowTarget(float seconds) {
	constexpr float beyondTarget = 1;
	if (_sinceTargetDied) {
		*_sinceTargetDied += seconds;
	} else if (_target && _target->IsDead()) {
		_target = nullptr;
		// LateUpdate then cuts the beam to zero, which also ends its hits, while the time since
		// the death starts to count for the afterglow.
		_sinceTargetDied = _fullLength = 0;
	} else if (_target) {
		// A target 6 away gives a full length of 7, so the ray doesn't end right at its position.
		_fullLength = glm::distance(Position(), _target->Position()) + beyondTarget;
	}
}

void ShotLaserFollow::Animate(float seconds) {
	constexpr float afterglow = 0.1f; // seconds
	for (const engine::Sprite *part : {_origin, _main, _tip})
		part->GetNode().SetActive(_sinceTargetDied.value_or(0) <= afterglow);
	_originAnim.Animate(FrameSkip, seconds);
	// The other parts take their frame from the origin, so all of them stay in step.
	_mainAnim.SyncAnimate(_originAnim.FrameNum());
	(_length >= _fullLength && !BlastImg.empty() ? _blastAnim : _tipAnim).SyncAnimate(_originAnim.FrameNum());
}

void ShotLaserFollow::LateUpdate(float seconds) {
	if (!_isPacket)
		_length = std::min(_length + ScaledSpeed() * seconds, _fullLength);
	_main->size.x = _length;
	_tip->GetNode().SetLocalPosition({_length, 0});
	// With a full length of 7, a tip 2 wide and a zone of 0.5, hits begin at length 6. The clock
	// doesn't tick before that.
	const bool hasArrived = _isPacket || _length >= _fullLength - _tip->size.x * CollisionTipZone;
	if (hasArrived && _length > 0 && _clock.Tick(hurtDuration, seconds))
		LineAllCast();
}

void ShotLaserFollow::LineAllCast() {
	const engine::Physics &physics = GetEngine().physics;
	// A held beam may already hurt a little short of its full length, so its ray goes the whole
	// way; a packet's ray is as long as the beam drawn.
	const float reach = _isPacket ? _length : _fullLength;
	for (const engine::Hit &hit :
		 physics.CastRayThrough(Position(), BeamDirection(), reach, physics.layers.SeenBy(GetNode().Layer())))
		OnTriggerEnter(hit.collider->GetNode());
}

Vec2 ShotLaserFollow::BeamDirection() const {
	return CalcObject::DirectionTo(Position(), GetNode().WorldTransform() * Vec2{1, 0});
}

void ShotLaserFollow::OnStoppedFiring() {
	if (expressionType == LaserExpression::continuous)
		return RePoolOrDestroy();
	// Otherwise the packet would still be carried along by the emitter.
	UnParent();
	_isPacket = true;
}

void ShotLaserFollow::Forget() {
	ShotBase::Forget();
	_target = nullptr;
}

}
