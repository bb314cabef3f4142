/*
 * Lengthens a beam of three parts until it reaches TargetLength, and from then on rotates its
 * node. SetLength places the middle, the back and the box collider from one length, so what is
 * seen and what hits stay matched.
 */
#include "battle/shots/lasers/shot_rotate_laser.h"

#include "engine/physics/collider.h"
#include "engine/world/sprite.h"

namespace DOvid {

namespace {

constexpr float OffsetX = 0.1f; // from the shot to its front part

}

void ShotRotateLaser::Read(Settings &read) {
	ShotBaseColorizable::Read(read);
	read("TargetLength", TargetLength);
	read("IncreaseSpeed", IncreaseSpeed);
	read("RotateSpeed", RotateSpeed);
	read("RotateTime", RotateTime);
	// A length of 5 at speed 1 with a RotateTime of 4 gives 9; without a positive speed the
	// division is left out.
	FlyTime = (IncreaseSpeed > 0 ? TargetLength / IncreaseSpeed : 0) + RotateTime;
	_parts = LaserParts(GetNode());
	if (_parts.Front)
		_parts.Front->GetNode().SetLocalPosition({_parts.Front->GetNode().LocalPosition().x + OffsetX, 0});
}

void ShotRotateLaser::InitialSet() {
	ShotBaseColorizable::InitialSet();
	ShotSpeed = 0;
	// SetLength and Update use all three parts unchecked, so an incomplete template must end here.
	_parts.IsWhole() ? SetLength(0) : RePoolOrDestroy();
}

void ShotRotateLaser::Update(float seconds) {
	if (const float length = _parts.Mid->size.x; length < TargetLength)
		SetLength(length + IncreaseSpeed * seconds);
	else
		GetNode().SetLocalRotation(GetNode().LocalRotation() + RotateSpeed * seconds);
	Age(seconds);
}

void ShotRotateLaser::SetLength(float length) {
	// With a front 1 wide, a back 0.4 wide and length 2, start is 0.6 and end 3. The middle is
	// centred at 1.6, the back at 2.8, and the box spans 0 to 3.
	const float start = OffsetX + _parts.Front->size.x / 2, end = start + length + _parts.Back->size.x;
	_parts.Mid->size.x = length;
	_parts.Mid->GetNode().SetLocalPosition({start + length / 2, 0});
	_parts.Back->GetNode().SetLocalPosition({end - _parts.Back->size.x / 2, 0});
	if (auto *box = GetNode().Get<engine::BoxCollider>()) {
		box->SetSize({end, box->Size().y});
		box->SetOffset({end / 2, box->Offset().y});
	}
}

}
