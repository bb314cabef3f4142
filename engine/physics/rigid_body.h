#pragma once

#include "engine/core/geometry.h"
#include "engine/world/component.h"

class b2Body;

namespace engine {

class Physics;
struct TextLine;

// Moves its node by a velocity, under gravity, and off solid colliders. For the few things that really fall or bounce;
// everything else is moved by the game. The node's rotation stays the game's. Every body weighs 1.
class RigidBody final : public Component {
public:
	static constexpr float SlowestBounce = 0.2f; // units per second; what meets a collider more slowly comes to rest

	RigidBody() { ListenToMoves(); }
	~RigidBody() override;

	Vec2 Velocity() const;
	void SetVelocity(Vec2 velocity);
	void Push(Vec2 impulse) { SetVelocity(Velocity() + impulse); }
	void SetGravityScale(float scale);

	// How much of its speed it keeps when it meets something solid, from 0 to 1.
	float Bounce() const { return _bounce; }
	void SetBounce(float bounce);

	// A kinematic body keeps its velocity, whatever it meets.
	void SetKinematic(bool isKinematic);

	void Load(const TextLine &line); // rigid-body gravity=0 bounce=1 velocity=0,3 kinematic

	void OnCreated() override;
	void OnEnabled() override;
	void OnMoved() override;
	void OnDisabled() override;
	void OnDestroyed() override;

private:
	friend class Collider;
	friend class Physics;

	void JoinColliders(RigidBody *body);
	void MoveNode(); // to where the last step took the body

	Physics *_physics = nullptr;
	b2Body *_body = nullptr;
	float _bounce = 0;
	bool _isMovingNode = false;
};

}
