// How rays, boxes and points find colliders.
#include "engine/physics/physics.h"

#include <algorithm>

#include <glm/geometric.hpp>

#include "engine/physics/box2d.h"
#include "engine/physics/collider.h"
#include "engine/world/node.h"

namespace engine {
namespace {

constexpr float Touch = 1e-5f; // what is nearer than this touches: a coordinate's rounding

// A node whose layer is out of range has the mask 0 and is never found.
bool IsOn(const Collider &collider, LayerMask layers) {
	return Layers::MaskOf(collider.GetNode().Layer()) & layers;
}
bool IsNearer(const Hit &a, const Hit &b) {
	return a.distance < b.distance;
}

// A ray through the world's tree. `take` gets each hit and says up to which distance others still matter.
template <class Take> struct Ray {
	const b2BroadPhase &tree;
	Vec2 from, direction;
	LayerMask layers;
	Take take;

	void Cast(float length) {
		// The second point lies one unit from the first, so the library's fractions are distances:
		// a hit at fraction 3 is 3 units away. This needs a direction of length 1. The library's
		// tree asserts that the two points differ, hence the test for zero.
		if (length > 0 && direction != Vec2(0))
			tree.RayCast(this, {ToBox2D(from), ToBox2D(from + direction), length});
	}

	float RayCastCallback(const b2RayCastInput &ray, int proxy) {
		const auto *entry = static_cast<const b2FixtureProxy *>(tree.GetUserData(proxy));
		Collider &collider = ColliderOf(*entry->fixture);
		b2RayCastOutput met;
		// Returning the unchanged maxFraction passes over this collider and leaves the ray as long
		// as it was.
		if (!IsOn(collider, layers) || !entry->fixture->RayCast(&met, ray, 0))
			return ray.maxFraction;
		const Vec2 normal = FromBox2D(met.normal);
		// How far the start is from the plane of the side that was hit. Straight onto a side 3
		// units away it is 3, and the closest point needn't be looked up. A ray along (1, 0) that
		// meets a normal of (0, 1) has a gap of 0 however far the hit is, so there the closest
		// point decides.
		const float gap = -glm::dot(normal, direction) * met.fraction; // the collider is at least as far away
		if (gap <= Touch && glm::distance(collider.ClosestPoint(from), from) <= Touch)
			return ray.maxFraction;
		return take(Hit{&collider, from + direction * met.fraction, normal, met.fraction});
	}
};
template <class Take> Ray(const b2BroadPhase &, Vec2, Vec2, LayerMask, Take) -> Ray<Take>;

// Everything on some layers whose surroundings overlap an area.
template <class Take> struct Area {
	const b2BroadPhase &tree;
	LayerMask layers;
	Take take;

	bool QueryCallback(int proxy) {
		if (Collider &collider = ColliderOf(tree, proxy); IsOn(collider, layers))
			take(collider);
		// True keeps the query going; false would end it at the first find.
		return true;
	}
};
template <class Take> Area(const b2BroadPhase &, LayerMask, Take) -> Area<Take>;

// Gives a zero vector back unchanged instead of dividing by zero; Ray::Cast then finds nothing.
Vec2 Unit(Vec2 direction) {
	const float length = glm::length(direction);
	return length > 0 ? direction / length : direction;
}

}

Hit Physics::CastRay(Vec2 from, Vec2 direction, float length, LayerMask wanted) const {
	Hit nearest;
	Ray{Tree(), from, Unit(direction), wanted,
		[&](const Hit &hit) {
			nearest = hit;
			// Cuts the ray off at this hit, so whatever comes later is no farther away and may
			// replace it.
			return hit.distance;
		}}
		.Cast(length);
	if (nearest) // a long ray's rounding must not leave a gap, or the next one would meet the same collider again
		nearest.point = nearest.collider->ClosestPoint(nearest.point);
	return nearest;
}

Hits Physics::CastRayThrough(Vec2 from, Vec2 direction, float length, LayerMask wanted) const {
	Hits hits;
	Ray{Tree(), from, Unit(direction), wanted,
		[&](const Hit &hit) {
			hits.push_back(hit);
			// Keeps the ray at its full length. The hits come in the order of the tree and not of
			// distance, so they are sorted afterwards.
			return length;
		}}
		.Cast(length);
	std::sort(hits.begin(), hits.end(), IsNearer);
	return hits;
}

Hits Physics::SweepBox(Vec2 from, Vec2 size, Vec2 direction, float length, LayerMask wanted) const {
	const Vec2 way = Unit(direction) * std::max(0.0f, length);
	b2PolygonShape box;
	box.SetAsBox(size.x / 2, size.y / 2);
	b2Transform start(ToBox2D(from), b2Rot(0)), end(ToBox2D(from + way), b2Rot(0));
	b2AABB passed, last;
	box.ComputeAABB(&passed, start, 0);
	box.ComputeAABB(&last, end, 0);
	// One upright area around both ends of the way. A box of 1 by 1 moved from (0, 0) by (3, 4)
	// gives -0.5 to 3.5 across and -0.5 to 4.5 up. A slanted way leaves corners in it that the box
	// never passes, so each find is tested exactly.
	passed.Combine(last);

	Hits hits;
	const auto touch = [&](Collider &collider) {
		const b2Transform place(ToBox2D(collider._position), b2Rot(0));
		if (b2TestOverlap(collider._shape.get(), 0, &box, 0, place, start)) {
			// What overlaps at the start has no side that was met on the way, so its normal points
			// back against the movement. The distance 0 sorts it to the front.
			hits.push_back({&collider, collider.ClosestPoint(from), -Unit(direction), 0});
			return;
		}
		b2ShapeCastInput moving;
		moving.proxyA.Set(collider._shape.get(), 0);
		moving.proxyB.Set(&box, 0);
		moving.transformA = place;
		moving.transformB = start;
		moving.translationB = ToBox2D(way);
		b2ShapeCastOutput met;
		// The collider stands still as A while the box moves as B. Lambda is the share of the way
		// covered until they meet: 0.25 of a way of 8 is a distance of 2.
		if (b2ShapeCast(&met, &moving))
			hits.push_back({&collider, FromBox2D(met.point), FromBox2D(met.normal), met.lambda * glm::length(way)});
	};
	Area area{Tree(), wanted, touch};
	Tree().Query(&area, passed);
	std::sort(hits.begin(), hits.end(), IsNearer);
	return hits;
}

std::vector<Collider *> Physics::FindAt(Vec2 point, LayerMask wanted) const {
	std::vector<Collider *> found;
	Area area{Tree(), wanted, [&](Collider &collider) {
				  // The tree knows only surroundings, which are larger than the shapes, so the
				  // collider itself has the last word.
				  if (collider.Contains(point))
					  found.push_back(&collider);
			  }};
	Tree().Query(&area, {ToBox2D(point), ToBox2D(point)});
	return found;
}

}
