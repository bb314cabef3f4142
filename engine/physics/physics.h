#pragma once

#include <memory>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/recycling.h"
#include "engine/physics/layers.h"

class b2Body;
class b2BroadPhase;
class b2World;

namespace engine {

class Collider;
class Contacts;

// What a ray or a moved box meets on its way.
struct Hit {
	Collider *collider = nullptr; // none: nothing was met, and all else is zero
	Vec2 point{}, normal{};		  // the normal points out of the collider
	float distance = 0;			  // from the start

	explicit operator bool() const { return collider != nullptr; }
};
using Hits = RecycledVector<Hit>; // a held beam asks in every frame

// Knows where all colliders stand, what lies on a way through them, and which of them touch. The game moves nearly
// everything itself and asks; only rigid bodies fall and bounce on their own.
class Physics {
public:
	Physics();
	~Physics();

	Layers layers;

	// Questions about the colliders on these layers, triggers too. A ray passes over whatever contains or touches its
	// start, so that the way can go on from the last hit.
	Hit CastRay(Vec2 from, Vec2 direction, float length, LayerMask layers = AllLayers) const;
	Hits CastRayThrough(Vec2 from, Vec2 direction, float length, LayerMask layers = AllLayers) const;
	// Moves an upright box and gives all that it touches, nearest first, what it stands on at the start included.
	Hits SweepBox(Vec2 from, Vec2 size, Vec2 direction, float length, LayerMask layers = AllLayers) const;
	std::vector<Collider *> FindAt(Vec2 point, LayerMask layers = AllLayers) const;

	void SetGravity(Vec2 gravity); // for rigid bodies, in units per second and second; (0, -9.81) at first

	// Steps of a frame, called by the engine.
	void RunFixedStep(); // moves the bodies, then tells who has begun and who has ceased to touch
	void TellEnded();	 // before what was destroyed is freed

private:
	friend class Collider;
	friend class RigidBody;

	int NextNumber() { return ++_lastNumber; }
	b2Body &AddBody(Vec2 position);
	void RemoveBody(b2Body &body);
	const b2BroadPhase &Tree() const; // the surroundings of all colliders in the world

	std::unique_ptr<b2World> _world;
	std::unique_ptr<Contacts> _contacts;
	int _lastNumber = 0;
};

}
