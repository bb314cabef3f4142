#include "engine/physics/contacts.h"

#include <algorithm>
#include <iterator>
#include <optional>

#include "engine/core/exceptions.h"
#include "engine/world/node.h"

namespace engine {
namespace {

// Where two shapes touch, with a normal that points out of the first. A circle comes second.
std::optional<b2WorldManifold> Meet(const b2Shape &a, Vec2 positionA, const b2Shape &b, Vec2 positionB) {
	const b2Transform placeA(ToBox2D(positionA), b2Rot(0)), placeB(ToBox2D(positionB), b2Rot(0));
	const auto circle = [](const b2Shape &shape) { return static_cast<const b2CircleShape *>(&shape); };
	const auto polygon = [](const b2Shape &shape) { return static_cast<const b2PolygonShape *>(&shape); };
	b2Manifold local;
	if (a.GetType() == b2Shape::e_circle)
		b2CollideCircles(&local, circle(a), placeA, circle(b), placeB);
	else if (b.GetType() == b2Shape::e_circle)
		b2CollidePolygonAndCircle(&local, polygon(a), placeA, circle(b), placeB);
	else
		b2CollidePolygons(&local, polygon(a), placeA, polygon(b), placeB);
	if (local.pointCount == 0)
		return std::nullopt;
	b2WorldManifold meeting;
	meeting.Initialize(&local, placeA, a.m_radius, placeB, b.m_radius);
	return meeting;
}

void EachEnabled(const Node &node, const auto &visit) {
	for (size_t i = 0; i < node.Components().size(); ++i)
		if (Component &component = *node.Components()[i]; component.IsEnabled())
			Guarded("a contact", [&] { visit(component); });
}

}

Contacts::Contacts(b2World &world, const Layers &layers) : _world(world), _layers(layers) {
	_world.SetContactFilter(this);
}

bool Contacts::IsBefore(const Contact &a, const Contact &b) {
	return a.own == b.own ? a.other->_number < b.other->_number : a.own->_number < b.own->_number;
}

void Contacts::Update() {
	FindAll();
	std::sort(_known.begin(), _known.end(), IsBefore);
	const auto put = [](std::vector<Contact> &to) { return std::back_inserter(to); };
	std::set_difference(_found.begin(), _found.end(), _known.begin(), _known.end(), put(_began), IsBefore);
	std::set_difference(_known.begin(), _known.end(), _found.begin(), _found.end(), put(_ended), IsBefore);
	std::set_intersection(_known.begin(), _known.end(), _found.begin(), _found.end(), put(_kept), IsBefore);
	_known.swap(_kept);
	_kept.clear();
	TellEnded();
	TellBegan();
}

void Contacts::FindAll() {
	_found.clear();
	ListExtents();
	for (auto a = _extents.begin(); a != _extents.end(); ++a)
		for (auto b = a + 1; b != _extents.end() && b->box.lowerBound.y <= a->box.upperBound.y; ++b)
			if (a->seen & b->layer && b2TestOverlap(a->box, b->box))
				Compare(*a->collider, *b->collider);
	// What bounced off during the step is away from the other already.
	for (b2Contact *contact = _world.GetContactList(); contact; contact = contact->GetNext()) {
		b2Fixture &a = *contact->GetFixtureA(), &b = *contact->GetFixtureB();
		if (!contact->IsTouching() || a.IsSensor() || b.IsSensor())
			continue;
		b2WorldManifold meeting;
		contact->GetWorldManifold(&meeting);
		Add(ColliderOf(a), ColliderOf(b), meeting);
	}
	std::sort(_found.begin(), _found.end(), IsBefore);
	const auto isSame = [](const Contact &a, const Contact &b) { return a.own == b.own && a.other == b.other; };
	_found.erase(std::unique(_found.begin(), _found.end(), isSame), _found.end());
}

// From the lowest up: the field is taller than wide, so this leaves the fewest pairs.
void Contacts::ListExtents() {
	_extents.clear();
	for (b2Body *body = _world.GetBodyList(); body; body = body->GetNext())
		for (b2Fixture *fixture = body->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
			Collider &collider = ColliderOf(*fixture);
			const int layer = collider.GetNode().Layer();
			if (const LayerMask seen = _layers.SeenBy(layer))
				_extents.push_back({fixture->GetAABB(0), Layers::MaskOf(layer), seen, &collider});
		}
	std::sort(_extents.begin(), _extents.end(),
			  [](const Extent &a, const Extent &b) { return a.box.lowerBound.y < b.box.lowerBound.y; });
}

void Contacts::Compare(Collider &first, Collider &second) {
	if (&first.GetNode() == &second.GetNode())
		return;
	const bool isCircleFirst = first._shape->GetType() == b2Shape::e_circle;
	Collider &a = isCircleFirst ? second : first, &b = isCircleFirst ? first : second;
	if (const auto meeting = Meet(*a._shape, a._position, *b._shape, b._position))
		Add(a, b, *meeting);
}

void Contacts::Add(Collider &a, Collider &b, const b2WorldManifold &meeting) {
	const Vec2 point = FromBox2D(meeting.points[0]), normal = FromBox2D(meeting.normal);
	_found.push_back({&a, &b, point, -normal, a.GetNode().Life()});
	_found.push_back({&b, &a, point, normal, b.GetNode().Life()});
}

void Contacts::TellBegan() {
	for (size_t i = 0; i < _began.size(); ++i) {
		const Contact contact = _began[i];
		if (!contact.own)
			continue;
		_known.push_back(contact);
		EachEnabled(contact.own->GetNode(), [&](Component &component) {
			if (_began[i].own)
				component.OnContactBegan(contact);
		});
	}
	_began.clear();
}

void Contacts::TellEnded() {
	for (size_t i = 0; i < _ended.size(); ++i) { // handlers may end more
		const Contact contact = _ended[i];
		EachEnabled(contact.own->GetNode(), [&](Component &component) {
			if (contact.own->GetNode().Life() == contact.ownLife)
				component.OnContactEnded(contact);
		});
	}
	_ended.clear();
}

void Contacts::End(const Collider &leaving) {
	const auto isAboutIt = [&](const Contact &contact) { return contact.own == &leaving || contact.other == &leaving; };
	std::copy_if(_known.begin(), _known.end(), std::back_inserter(_ended), isAboutIt);
	std::erase_if(_known, isAboutIt);
	// Handlers are being told what began: it may be back from a pool, as something else, before its turn comes.
	for (Contact &contact : _began)
		if (isAboutIt(contact))
			contact.own = nullptr;
}

void Contacts::Forget(const Collider &dead) {
	const auto isAboutIt = [&](const Contact &contact) { return contact.own == &dead || contact.other == &dead; };
	std::erase_if(_known, isAboutIt);
	std::erase_if(_ended, isAboutIt);
}

bool Contacts::ShouldCollide(b2Fixture *a, b2Fixture *b) {
	return _layers.SeeEachOther(ColliderOf(*a).GetNode().Layer(), ColliderOf(*b).GetNode().Layer());
}

}
