/*
 * Owns the Box2D world, advances it in fixed steps and carries the results back to the nodes. A
 * step simulates first, then moves the nodes of enabled bodies, and compares colliders last, so
 * contacts are judged where the nodes have arrived.
 */
#include "engine/physics/physics.h"

#include "engine/core/clock.h"
#include "engine/physics/box2d.h"
#include "engine/physics/contacts.h"
#include "engine/physics/rigid_body.h"

namespace engine {
namespace {
constexpr int VelocityRounds = 8, PositionRounds = 3; // how hard the library tries; its own advice
}

Physics::Physics()
	: _world(std::make_unique<b2World>(b2Vec2(0, -9.81f))), _contacts(std::make_unique<Contacts>(*_world, layers)) {
	_world->SetAllowSleeping(false); // walls may move away from under a resting body
}

Physics::~Physics() = default;

void Physics::SetGravity(Vec2 gravity) {
	_world->SetGravity(ToBox2D(gravity));
}

void Physics::RunFixedStep() {
	_world->Step(static_cast<float>(Clock::FixedStep), VelocityRounds, PositionRounds);
	// The pointer stays null until a RigidBody writes its own address there, so bodies without one
	// are passed over.
	for (b2Body *body = _world->GetBodyList(); body; body = body->GetNext())
		if (auto *rigid = reinterpret_cast<RigidBody *>(body->GetUserData().pointer); rigid && body->IsEnabled())
			rigid->MoveNode();
	_contacts->Update();
}

void Physics::TellEnded() {
	_contacts->TellEnded();
}

b2Body &Physics::AddBody(Vec2 position) {
	b2BodyDef definition;
	definition.position = ToBox2D(position);
	return *_world->CreateBody(&definition);
}

void Physics::RemoveBody(b2Body &body) {
	_world->DestroyBody(&body);
}

const b2BroadPhase &Physics::Tree() const {
	return _world->GetContactManager().m_broadPhase;
}

}
