#include "engine/physics/collider.h"

#include <cmath>
#include <limits>

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "engine/physics/box2d.h"
#include "engine/physics/contacts.h"
#include "engine/physics/rigid_body.h"

namespace engine {
namespace {

constexpr float LeastArea = 1e-8f; // what covers less touches nothing

Vec2 ClosestOnEdge(Vec2 from, Vec2 to, Vec2 point) {
	const Vec2 edge = to - from;
	return from + edge * glm::clamp(glm::dot(point - from, edge) / glm::dot(edge, edge), 0.0f, 1.0f);
}

Vec2 ClosestOn(const b2CircleShape &circle, Vec2 point) {
	const Vec2 center = FromBox2D(circle.m_p), away = point - center;
	const float distance = glm::length(away);
	return distance <= circle.m_radius ? point : center + away * (circle.m_radius / distance);
}

Vec2 ClosestOn(const b2PolygonShape &polygon, Vec2 point) {
	if (polygon.m_count == 0)
		return FromBox2D(polygon.m_centroid);
	Vec2 closest = point;
	float least = std::numeric_limits<float>::max();
	for (int i = 0; i < polygon.m_count; ++i) {
		const Vec2 from = FromBox2D(polygon.m_vertices[i]),
				   to = FromBox2D(polygon.m_vertices[(i + 1) % polygon.m_count]);
		if (glm::dot(point - from, FromBox2D(polygon.m_normals[i])) <= 0)
			continue;
		const Vec2 candidate = ClosestOnEdge(from, to, point);
		if (const float distance = glm::distance(candidate, point); distance < least) {
			least = distance;
			closest = candidate;
		}
	}
	return closest;
}

void CopyShape(const b2Shape &from, b2Shape &to) {
	if (from.GetType() == b2Shape::e_circle) {
		static_cast<b2CircleShape &>(to) = static_cast<const b2CircleShape &>(from);
	} else {
		static_cast<b2PolygonShape &>(to) = static_cast<const b2PolygonShape &>(from);
		to.m_radius = b2_polygonRadius; // rigid bodies need a skin to stand on
	}
}

}

Collider::Collider(std::unique_ptr<b2Shape> shape) : _shape(std::move(shape)) {
	ListenToMoves();
}

Collider::~Collider() {
	if (!_physics)
		return;
	_physics->_contacts->Forget(*this);
	if (_own)
		_physics->RemoveBody(*_own);
}

void Collider::OnCreated() {
	_physics = &GetEngine().physics;
	_number = _physics->NextNumber();
	_rigid = GetNode().Get<RigidBody>();
	Fit();
}

void Collider::LoadFlags(const TextLine &line) {
	SetTrigger(line.Flag("trigger"));
	SetActive(!line.Flag("off"));
}

void Collider::SetActive(bool isActive) {
	_isActive = isActive;
	Fit();
}

void Collider::SetTrigger(bool isTrigger) {
	_isTrigger = isTrigger;
	if (_fixture)
		_fixture->SetSensor(isTrigger);
}

Vec2 Collider::ClosestPoint(Vec2 to) const {
	const Vec2 local = to - _position;
	const Vec2 closest = _shape->GetType() == b2Shape::e_circle
							 ? ClosestOn(static_cast<const b2CircleShape &>(*_shape), local)
							 : ClosestOn(static_cast<const b2PolygonShape &>(*_shape), local);
	return closest == local ? to : _position + closest;
}

void Collider::Fit() {
	const Affine place = GetNode().WorldTransform();
	_position = {place.x, place.y};
	const bool coversArea = FitShape(*_shape, place);
	if (!IsEnabled() || !_isActive || !coversArea) {
		Leave();
		return;
	}
	if (!_fixture)
		Enter();
	CopyShape(*_shape, *_fixture->GetShape());
	b2Body &body = *_fixture->GetBody();
	body.SetTransform(_rigid ? body.GetPosition() : ToBox2D(_position), 0); // also tells the world of the new shape
}

void Collider::Enter() {
	if (!_rigid && !_own)
		_own = &_physics->AddBody(_position);
	b2FixtureDef definition;
	definition.shape = _shape.get();
	definition.isSensor = _isTrigger;
	definition.friction = 0; // bodies keep their speed along a wall
	definition.restitution = _rigid ? _rigid->Bounce() : 0;
	definition.restitutionThreshold = RigidBody::SlowestBounce;
	definition.userData.pointer = reinterpret_cast<uintptr_t>(this);
	_fixture = (_rigid ? _rigid->_body : _own)->CreateFixture(&definition);
}

void Collider::Leave() {
	if (!_fixture)
		return;
	_physics->_contacts->End(*this);
	_fixture->GetBody()->DestroyFixture(std::exchange(_fixture, nullptr));
}

void Collider::Join(RigidBody *rigid) {
	Leave();
	_rigid = rigid;
	Fit();
}

BoxCollider::BoxCollider() : Collider(std::make_unique<b2PolygonShape>()) {}

void BoxCollider::Load(const TextLine &line) {
	_size = line.Pair("size", _size);
	_offset = line.Pair("offset", _offset);
	LoadFlags(line);
}

void BoxCollider::SetSize(Vec2 size) {
	_size = size;
	Fit();
}

void BoxCollider::SetOffset(Vec2 offset) {
	_offset = offset;
	Fit();
}

bool BoxCollider::FitShape(b2Shape &shape, const Affine &toWorld) {
	auto &polygon = static_cast<b2PolygonShape &>(shape);
	const Vec2 right = toWorld.Direction({_size.x / 2, 0}), up = toWorld.Direction({0, _size.y / 2});
	const Vec2 center = toWorld.Direction(_offset);
	polygon.m_centroid = ToBox2D(center);
	polygon.m_radius = 0;
	polygon.m_count = 0;
	const float area = right.x * up.y - right.y * up.x;
	if (std::abs(area) < LeastArea)
		return false;
	const Vec2 second = area > 0 ? up : -up; // corners go against the clock, also when mirrored
	const Vec2 corners[] = {center - right - second, center + right - second, center + right + second,
							center - right + second};
	for (const Vec2 &corner : corners)
		polygon.m_vertices[polygon.m_count++] = ToBox2D(corner);
	for (int i = 0; i < 4; ++i) {
		const Vec2 edge = corners[(i + 1) % 4] - corners[i];
		polygon.m_normals[i] = ToBox2D(Vec2(edge.y, -edge.x) / glm::length(edge));
	}
	return true;
}

CircleCollider::CircleCollider() : Collider(std::make_unique<b2CircleShape>()) {}

void CircleCollider::Load(const TextLine &line) {
	_radius = line.Number("radius", _radius);
	_offset = line.Pair("offset", _offset);
	LoadFlags(line);
}

void CircleCollider::SetRadius(float radius) {
	_radius = radius;
	Fit();
}

void CircleCollider::SetOffset(Vec2 offset) {
	_offset = offset;
	Fit();
}

bool CircleCollider::FitShape(b2Shape &shape, const Affine &toWorld) {
	auto &circle = static_cast<b2CircleShape &>(shape);
	circle.m_p = ToBox2D(toWorld.Direction(_offset));
	circle.m_radius = std::max(0.0f, _radius * toWorld.MeanScale());
	return circle.m_radius * circle.m_radius >= LeastArea;
}

}
