/*
 * Ties a Box2D body to a node and keeps the two in one place. Moves by the game reach the body
 * through OnMoved, and the results of a step reach the node through MoveNode. The body is made in
 * OnCreated and lives until the destructor, so the setters and Load need OnCreated to have run.
 */
#include "engine/physics/rigid_body.h"

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "engine/physics/box2d.h"
#include "engine/physics/collider.h"

namespace engine {

void RigidBody::OnCreated() {
	_physics = &GetEngine().physics;
	_body = &_physics->AddBody(GetNode().WorldPosition());
	_body->GetUserData().pointer = reinterpret_cast<uintptr_t>(this);
	_body->SetFixedRotation(true);
	SetKinematic(false);
	// The body takes no part in steps until OnEnabled.
	_body->SetEnabled(false);
	JoinColliders(this);
}

void RigidBody::OnEnabled() {
	_body->SetEnabled(true);
}
void RigidBody::OnDisabled() {
	_body->SetEnabled(false);
}

void RigidBody::OnDestroyed() {
	// The colliders let go while the body still exists; it is removed only in the destructor.
	JoinColliders(nullptr);
}

RigidBody::~RigidBody() {
	if (_body)
		_physics->RemoveBody(*_body);
}

void RigidBody::JoinColliders(RigidBody *body) {
	for (const auto &component : GetNode().Components())
		if (auto *collider = dynamic_cast<Collider *>(component.get()); collider && !collider->HasVanished())
			collider->Join(body);
}

void RigidBody::Load(const TextLine &line) {
	SetGravityScale(line.Number("gravity", 1));
	SetBounce(line.Number("bounce", _bounce));
	SetKinematic(line.Flag("kinematic"));
	SetVelocity(line.Pair("velocity"));
}

Vec2 RigidBody::Velocity() const {
	return FromBox2D(_body->GetLinearVelocity());
}
void RigidBody::SetVelocity(Vec2 velocity) {
	_body->SetLinearVelocity(ToBox2D(velocity));
}
void RigidBody::SetGravityScale(float scale) {
	_body->SetGravityScale(scale);
}

void RigidBody::SetBounce(float bounce) {
	_bounce = bounce;
	for (b2Fixture *fixture = _body->GetFixtureList(); fixture; fixture = fixture->GetNext())
		fixture->SetRestitution(bounce);
}

void RigidBody::SetKinematic(bool isKinematic) {
	_body->SetType(isKinematic ? b2_kinematicBody : b2_dynamicBody);
	// Mass 1, centred on the body's origin, without inertia. The library ignores this for a
	// kinematic body, so it has to be set again on each change back to a dynamic one.
	const b2MassData one{1, {0, 0}, 0};
	_body->SetMassData(&one); // a change of type weighs the body anew
}

void RigidBody::OnMoved() {
	// While MoveNode runs, the new place comes from the body itself and must not be written back
	// to it.
	if (!_isMovingNode)
		_body->SetTransform(ToBox2D(GetNode().WorldPosition()), 0);
}

void RigidBody::MoveNode() {
	_isMovingNode = true;
	GetNode().SetWorldPosition(FromBox2D(_body->GetPosition()));
	_isMovingNode = false;
}

}
