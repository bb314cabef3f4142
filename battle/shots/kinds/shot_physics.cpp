#include "battle/shots/kinds/shot_physics.h"

#include "engine/physics/rigid_body.h"

namespace DOvid {

void ShotPhysics::InitialSet() {
	ShotBaseColorizable::InitialSet();
	Movement();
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

void ShotLinearPhysics::FixedUpdate(float) {
	Body().SetVelocity(Trajectory * ScaledSpeed());
}

}
