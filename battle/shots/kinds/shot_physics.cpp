#include "battle/shots/kinds/shot_physics.h"

#include "engine/app/engine.h"
#include "engine/physics/rigid_body.h"

namespace DOvid {

void ShotPhysics::InitialSet() {
	ShotBaseColorizable::InitialSet();
	Movement();
	_stepStart = Position();
	HoldBack({0, 0});
}

void ShotPhysics::FixedUpdate(float seconds) {
	_stepStart = Position();
	Step(seconds);
}

void ShotPhysics::Step(float seconds) {
	ShotBaseColorizable::FixedUpdate(seconds);
}

// As with balls: frames and steps don't keep time with each other.
void ShotPhysics::Update(float seconds) {
	ShotBaseColorizable::Update(seconds);
	HoldBack((_stepStart - Position()) * (1 - GetEngine().clock.StepShare()));
}

void ShotPhysics::HoldBack(Vec2 way) {
	const Vec2 before = std::exchange(_heldBack, GetNode().WorldTransform().Inverse().Direction(way));
	for (const auto &look : GetNode().Children())
		look->SetLocalPosition(look->LocalPosition() - before + _heldBack);
}

engine::RigidBody &ShotPhysics::Body() {
	if (!_body)
		_body = GetNode().Get<engine::RigidBody>();
	if (!_body) {
		_body = &GetNode().Add<engine::RigidBody>();
		_body->SetGravityScale(0);
		_body->SetBounce(1);
	}
	return *_body;
}

void ShotLinearPhysics::Movement() {
	Body().SetVelocity(Trajectory * ShotSpeed);
}

void ShotLinearPhysics::Step(float) {
	Body().SetVelocity(Trajectory * ScaledSpeed());
}

}
