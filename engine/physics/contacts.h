#pragma once

#include <vector>

#include "engine/physics/box2d.h"
#include "engine/physics/collider.h"
#include "engine/physics/layers.h"

namespace engine {

// Finds out after each step which colliders have begun or ceased to touch, and tells the components of both nodes. It
// compares all that stand in the world, because most of what touches here is moved by the game and not by forces. When
// something is parked or destroyed by a handler, nothing more begins for it. A parked node hears of no end, not even
// when it is back at once.
class Contacts final : public b2ContactFilter {
public:
	Contacts(b2World &world, const Layers &layers);

	void Update();
	// Tells those that touched something which has left the world since the last step.
	void TellEnded();

	void End(const Collider &leaving);
	void Forget(const Collider &dead);

	bool ShouldCollide(b2Fixture *a, b2Fixture *b) override; // asked by the world for its bodies

private:
	// The surroundings of a collider, all that is needed to tell most pairs apart.
	struct Extent {
		b2AABB box;
		LayerMask layer, seen;
		Collider *collider;
	};

	static bool IsBefore(const Contact &a, const Contact &b);

	void FindAll();
	void ListExtents();
	void Compare(Collider &a, Collider &b);
	void Add(Collider &a, Collider &b, const b2WorldManifold &meeting);
	void TellBegan();

	b2World &_world;
	const Layers &_layers;
	std::vector<Extent> _extents;
	std::vector<Contact> _known, _found, _began, _ended, _kept; // each contact twice, as either collider sees it
};

}
