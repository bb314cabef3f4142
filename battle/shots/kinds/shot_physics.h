#pragma once

#include "battle/shots/base/shot_base_colorizable.h"

namespace engine {
class RigidBody;
}

namespace DOvid {

// A shot that a rigid body may carry. Its kinds replace the fixed step, so only contacts and fading end them.
class ShotPhysics : public ShotBaseColorizable {
protected:
	void InitialSet() override;
	virtual void Movement() {} // sets it going
	engine::RigidBody &Body(); // the template's, or a weightless one that loses nothing in a bounce

private:
	engine::RigidBody *_body = nullptr;
};

// Keeps its velocity, whatever it meets.
class ShotLinearPhysics : public ShotPhysics {
	void Movement() override;
	void FixedUpdate(float) override;
};

// Rebounds from all that is solid, and hits only through triggers.
class ShotBouncyPhysics final : public ShotLinearPhysics {
	void FixedUpdate(float) override {}
	void OnCollisionEnter(const engine::Contact &) override {}
};

}
