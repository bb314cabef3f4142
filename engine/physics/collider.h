#pragma once

#include <memory>

#include "engine/core/geometry.h"
#include "engine/world/component.h"

class b2Body;
class b2Fixture;
class b2Shape;

namespace engine {

class Physics;
class RigidBody;
struct TextLine;

// The part of a node that rays hit and other colliders touch. It follows its node, and can be switched, resized and
// made a trigger at any time. A node may have several; they never touch each other.
class Collider : public Component {
public:
	~Collider() override;

	// Switches this collider alone. One on an inactive node touches nothing either way.
	void SetActive(bool isActive);
	bool IsActive() const { return _isActive; }

	// Rigid bodies pass through a trigger. To rays and contacts it is like any other collider.
	void SetTrigger(bool isTrigger);
	bool IsTrigger() const { return _isTrigger; }

	Vec2 ClosestPoint(Vec2 to) const; // `to` itself when it lies inside
	bool Contains(Vec2 point) const { return ClosestPoint(point) == point; }

	void OnCreated() override;
	void OnEnabled() override { Fit(); }
	void OnMoved() override { Fit(); }
	void OnDisabled() override { Leave(); }

protected:
	explicit Collider(std::unique_ptr<b2Shape> shape);
	void LoadFlags(const TextLine &line);

	// Brings the shape to the node's place; for every change of size.
	void Fit();
	// Sets the shape as it stands round the node, in world units. False when it covers no area.
	virtual bool FitShape(b2Shape &shape, const Affine &toWorld) = 0;

private:
	friend class Contacts;
	friend class Physics;
	friend class RigidBody;

	void Enter();
	void Leave();
	void Join(RigidBody *rigid); // none: it stands by itself again

	const std::unique_ptr<b2Shape> _shape;
	Vec2 _position{}; // of the node
	Physics *_physics = nullptr;
	RigidBody *_rigid = nullptr;
	b2Body *_own = nullptr;		   // where there is no rigid one
	b2Fixture *_fixture = nullptr; // while it is in the world
	int _number = 0;			   // in the order of making, so that contacts are told in the same order in every run
	bool _isActive = true, _isTrigger = false;
};

// A rectangle that turns with its node.
class BoxCollider final : public Collider {
public:
	BoxCollider();

	Vec2 Size() const { return _size; }
	Vec2 Offset() const { return _offset; }
	void SetSize(Vec2 size);
	void SetOffset(Vec2 offset);

	void Load(const TextLine &line); // collider box size=1,2 offset=0.5,0 trigger

private:
	bool FitShape(b2Shape &shape, const Affine &toWorld) override;

	Vec2 _size{1, 1}, _offset{0, 0};
};

// A circle; where its node is stretched, it keeps the area and stays round.
class CircleCollider final : public Collider {
public:
	CircleCollider();

	float Radius() const { return _radius; }
	void SetRadius(float radius);
	void SetOffset(Vec2 offset);

	void Load(const TextLine &line); // collider circle radius=0.5 offset=0,1 trigger

private:
	bool FitShape(b2Shape &shape, const Affine &toWorld) override;

	float _radius = 0.5f;
	Vec2 _offset{0, 0};
};

// Two colliders that touch, as one of them sees it.
struct Contact {
	Collider *own = nullptr, *other = nullptr;
	Vec2 point{};	 // the first that they share
	Vec2 normal{};	 // points out of the other one
	int ownLife = 0; // of the own node, when they met

	bool IsSolid() const { return !own->IsTrigger() && !other->IsTrigger(); }
};

}
