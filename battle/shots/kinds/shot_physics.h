#pragma once

#include "battle/shots/base/shot_base_colorizable.h"

namespace engine {
class RigidBody;
}

namespace DOvid {

// A shot that moves in fixed steps, as a rigid body may carry it. What it shows stands below its node, and is drawn
// between the last two steps.
class ShotPhysics : public ShotBaseColorizable {
protected:
	void InitialSet() override;
	void FixedUpdate(float seconds) final;
	void Update(float seconds) override;
	virtual void Movement() {}		  // sets it going
	virtual void Step(float seconds); // kinds replace it, so only contacts and fading end them
	engine::RigidBody &Body();		  // the template's, or a weightless one that loses nothing in a bounce

private:
	void HoldBack(Vec2 way);

	engine::RigidBody *_body = nullptr;
	Vec2 _stepStart{0, 0}, _heldBack{0, 0}; // in the world; in its node
};

// Keeps its velocity, whatever it meets.
class ShotLinearPhysics : public ShotPhysics {
	void Movement() override;
	void Step(float) override;
};

// Rebounds from all that is solid, and hits only through triggers.
class ShotBouncyPhysics final : public ShotLinearPhysics {
	void Step(float) override {}
	void OnCollisionEnter(const engine::Contact &) override {}
};

}
