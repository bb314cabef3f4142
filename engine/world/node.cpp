#include "engine/world/node.h"

#include <algorithm>
#include <numbers>

#include "engine/world/world.h"

namespace engine {
namespace {
constexpr float ToRadians = std::numbers::pi_v<float> / 180;
}

Engine &Component::GetEngine() const { return _node->GetWorld().GetEngine(); }

Node::Node(World &world, Node *parent, std::string nodeName)
	: name(std::move(nodeName)), _world(world), _parent(parent) {
	if (parent) {
		_layer = parent->_layer;
		_isActiveInTree = parent->_isActiveInTree;
	}
}

Node &Node::AddChild(std::string childName) {
	_children.push_back(std::unique_ptr<Node>(new Node(_world, this, std::move(childName))));
	return *_children.back();
}

std::unique_ptr<Node> Node::LeaveParent() {
	auto &siblings = _parent->_children;
	const auto place = std::find_if(siblings.begin(), siblings.end(), [&](const auto &node) { return node.get() == this; });
	std::unique_ptr<Node> self = std::move(*place);
	siblings.erase(place);
	if (_moveListeners)
		_parent->CountMoveListeners(-_moveListeners);
	return self;
}

void Node::SetParent(Node &parent, bool keepWorldTransform) {
	if (&parent == _parent || HasVanished())
		return;
	const Vec2 position = WorldPosition();
	const float rotation = WorldRotation();
	const float scaleBefore = _parent->WorldTransform().MeanScale();
	std::unique_ptr<Node> self = LeaveParent();
	_parent = &parent;
	parent._children.push_back(std::move(self));
	if (_moveListeners)
		parent.CountMoveListeners(_moveListeners);
	if (keepWorldTransform) {
		if (const float scaleNow = parent.WorldTransform().MeanScale(); scaleNow > 0)
			_scale *= scaleBefore / scaleNow;
		SetWorldRotation(rotation);
		SetWorldPosition(position);
	}
	RefreshActive();
	TellMoved();
}

void Node::Destroy() {
	if (HasVanished() || !_parent)
		return;
	End();
	_world.Bury(LeaveParent());
}

// Says goodbye from the leaves up, so that a parent's last hooks still see nothing half gone above them.
void Node::End() {
	for (size_t i = 0; i < _children.size(); ++i)
		_children[i]->End();
	for (size_t i = 0; i < _components.size(); ++i) {
		Component &component = *_components[i];
		if (component.HasVanished())
			continue;
		if (component._isEnabled) {
			component._isEnabled = false;
			component.OnDisabled();
		}
		component.OnDestroyed();
		_world.Forget(component);
		component.Vanish();
	}
	Vanish();
}

void Node::Remove(Component &component) {
	const auto place = std::find_if(_components.begin(), _components.end(),
									[&](const auto &candidate) { return candidate.get() == &component; });
	if (place == _components.end() || component.HasVanished())
		return;
	if (component._isEnabled) {
		component._isEnabled = false;
		component.OnDisabled();
	}
	component.OnDestroyed();
	_world.Forget(component);
	component.Vanish();
	if (component._hearsMoves)
		CountMoveListeners(-1);
	_world.Bury(std::move(*place));
	std::erase(_components, nullptr);
}

Node *Node::Child(std::string_view path) {
	const size_t slash = path.find('/');
	const std::string_view first = path.substr(0, slash);
	for (const auto &child : _children)
		if (child->name == first)
			return slash == path.npos ? child.get() : child->Child(path.substr(slash + 1));
	return nullptr;
}

Node *Node::FindBelow(std::string_view wanted, bool alsoInactive) {
	for (const auto &child : _children) {
		if (!child->_isActive && !alsoInactive)
			continue;
		if (child->name == wanted)
			return child.get();
		if (Node *found = child->FindBelow(wanted, alsoInactive))
			return found;
	}
	return nullptr;
}

void Node::SetLocalPosition(Vec2 position) {
	_position = position;
	TellMoved();
}

void Node::SetLocalRotation(float degrees) {
	_rotation = degrees;
	TellMoved();
}

void Node::SetLocalScale(Vec2 scale) {
	_scale = scale;
	TellMoved();
}

Affine Node::LocalTransform() const {
	Affine transform = _rotation == 0 ? Affine{} : Affine::Turn(_rotation * ToRadians);
	transform.a *= _scale.x;
	transform.b *= _scale.x;
	transform.c *= _scale.y;
	transform.d *= _scale.y;
	transform.x = _position.x;
	transform.y = _position.y;
	return transform;
}

Affine Node::WorldTransform() const {
	Affine transform = LocalTransform();
	for (const Node *node = _parent; node; node = node->_parent)
		transform = node->LocalTransform() * transform;
	return transform;
}

Vec2 Node::WorldPosition() const {
	Vec2 position = _position;
	for (const Node *node = _parent; node; node = node->_parent)
		position = node->LocalTransform() * position;
	return position;
}

float Node::WorldRotation() const {
	const Vec2 right = WorldTransform().Direction({1, 0});
	return std::atan2(right.y, right.x) / ToRadians;
}

Vec2 Node::Up() const {
	const float angle = WorldRotation() * ToRadians;
	return {-std::sin(angle), std::cos(angle)};
}

void Node::SetWorldPosition(Vec2 position) {
	SetLocalPosition(_parent ? _parent->WorldTransform().Inverse() * position : position);
}

void Node::SetWorldRotation(float degrees) {
	SetLocalRotation(_parent ? degrees - _parent->WorldRotation() : degrees);
}

void Node::SetUp(Vec2 direction) {
	if (direction.x != 0 || direction.y != 0)
		SetWorldRotation(std::atan2(-direction.x, direction.y) / ToRadians);
}

void Node::SetActive(bool active) {
	if (_isActive == active || HasVanished())
		return;
	_isActive = active;
	RefreshActive();
}

void Node::RefreshActive() {
	const bool active = _isActive && (!_parent || _parent->_isActiveInTree);
	if (active == _isActiveInTree)
		return;
	_isActiveInTree = active;
	for (size_t i = 0; i < _components.size() && _isActiveInTree == active; ++i) {
		Component &component = *_components[i];
		if (component.HasVanished() || component._isEnabled == active)
			continue;
		component._isEnabled = active;
		active ? component.OnEnabled() : component.OnDisabled();
	}
	for (size_t i = 0; i < _children.size() && _isActiveInTree == active; ++i)
		_children[i]->RefreshActive();
}

void Node::Adopt(std::unique_ptr<Component> added) {
	Component &component = *added;
	component._node = this;
	_components.push_back(std::move(added));
	_world.Remember(component);
	if (component._hearsMoves)
		CountMoveListeners(1);
	component.OnCreated();
	if (_isActiveInTree && !component.HasVanished()) {
		component._isEnabled = true;
		component.OnEnabled();
	}
}

void Node::TellMoved() {
	if (_moveListeners == 0)
		return;
	for (const auto &component : _components)
		if (component->_hearsMoves)
			component->OnMoved();
	for (const auto &child : _children)
		child->TellMoved();
}

void Node::CountMoveListeners(int change) {
	for (Node *node = this; node; node = node->_parent)
		node->_moveListeners += change;
}

}
