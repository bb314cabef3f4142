/*
 * Keeps the tree of nodes and tells components when they are created, switched, moved and ended.
 * Places are stored relative to the parent and worked out up the tree whenever asked for. Two
 * things are remembered instead: whether a node is active in the tree, and how many components in
 * its subtree hear moves; whatever changes the tree must keep both right. Things end in two steps:
 * End runs the last hooks while the tree is still whole, then Bury hands the object over to the
 * world.
 */
#include "engine/world/node.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/world/world.h"

namespace engine {
namespace {

// Hooks may take entries out of the list meanwhile. Then it begins anew, so a second visit must do no harm.
template <class T> void VisitAll(const std::vector<std::unique_ptr<T>> &list, const auto &visit) {
	for (size_t i = 0; i < list.size();) {
		T *entry = list[i].get();
		visit(*entry);
		// The old entry is compared by address only, as it may have left the list.
		i = i < list.size() && list[i].get() == entry ? i + 1 : 0;
	}
}

}

Engine &Component::GetEngine() const {
	return _node->GetWorld().GetEngine();
}

void Component::SetEnabled(bool isOn) {
	_isSwitchedOn = isOn;
	Refresh();
}

void Component::Refresh() {
	const bool isEnabled = _isSwitchedOn && !_isEnding && _node->IsActiveInTree();
	// The new value is stored before the hook runs, so a hook that leads back here finds no change
	// and isn't called twice.
	if (isEnabled != std::exchange(_isEnabled, isEnabled))
		isEnabled ? OnEnabled() : OnDisabled();
}

void Component::End() {
	if (std::exchange(_isEnding, true))
		return;
	// With _isEnding set this can only switch off, so OnDisabled comes before OnDestroyed, and
	// only if the component was on.
	Refresh();
	OnDestroyed();
	_node->_world.Forget(*this);
	Vanish();
}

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
	const auto place =
		std::find_if(siblings.begin(), siblings.end(), [&](const auto &node) { return node.get() == this; });
	// Taken out before the erase, which would otherwise destroy the node. Its own count of
	// listeners stays, for SetParent to add to the new ancestors.
	std::unique_ptr<Node> self = std::move(*place);
	siblings.erase(place);
	if (_moveListeners)
		_parent->CountMoveListeners(-_moveListeners);
	return self;
}

void Node::SetParent(Node &parent, bool keepWorldTransform) {
	if (&parent == _parent || _isEnding)
		return;
	for (const Node *above = &parent; above; above = above->_parent)
		if (above == this)
			return LogError("The node {} can't be put below itself", name);
	// Read while the old parent is still in place, since they are worked out through it.
	const Vec2 position = WorldPosition(), scale = WorldScale();
	const float rotation = WorldRotation();
	std::unique_ptr<Node> self = LeaveParent();
	_parent = &parent;
	parent._children.push_back(std::move(self));
	if (_moveListeners)
		parent.CountMoveListeners(_moveListeners);
	// A parent scaled to zero can't be divided by; the node then keeps its local values. Otherwise
	// a world scale of 2 below a parent of 4 becomes 0.5.
	if (const Vec2 above = parent.WorldScale(); keepWorldTransform && above.x != 0 && above.y != 0) {
		_scale = scale / above;
		SetWorldRotation(rotation);
		SetWorldPosition(position);
	}
	RefreshActive();
	TellMoved();
}

void Node::Destroy() {
	if (_isEnding || !_parent)
		return;
	// The hooks run before the node leaves, so they can still reach its parents. A root has no
	// parent and is not destroyed this way.
	End();
	_world.Bury(LeaveParent());
}

// Says goodbye from the leaves up, so that every last hook still sees all that is above it.
void Node::End() {
	_isEnding = true;
	VisitAll(_children, [](Node &child) { child.End(); });
	VisitAll(_components, [](Component &component) { component.End(); });
	_isActiveInTree = false;
	Vanish();
}

void Node::Remove(Component &component) {
	if (component._node != this || component._isEnding)
		return;
	component.End();
	if (component._hearsMoves)
		CountMoveListeners(-1);
	// Looked up only after End, whose hooks may have changed the list.
	const auto place = std::ranges::find(_components, &component, &std::unique_ptr<Component>::get);
	_world.Bury(std::move(*place));
	_components.erase(place);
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
		// Goes deep before wide: a match below the first child wins over the second child itself.
		// An inactive child hides all below it unless those are wanted too.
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
	// Scaling the columns puts the scale before the turn, and the position comes last.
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

// Below a mirror, turns run the other way round; up stays up.
float Node::WorldRotation() const {
	if (!_parent)
		return _rotation;
	// Brings the sum into -180 to 180: 170 + 30 becomes -160.
	return std::remainder(_parent->WorldRotation() + (_parent->IsMirrored() ? -_rotation : _rotation), 360.0f);
}

Vec2 Node::WorldScale() const {
	return _parent ? _parent->WorldScale() * _scale : _scale;
}

bool Node::IsMirrored() const {
	const Vec2 scale = WorldScale();
	return (scale.x < 0) != (scale.y < 0);
}

Vec2 Node::Up() const {
	const float angle = WorldRotation() * ToRadians;
	// 0 degrees gives (0, 1), and 90 gives (-1, 0).
	return {-std::sin(angle), std::cos(angle)};
}

void Node::SetWorldPosition(Vec2 position) {
	SetLocalPosition(_parent ? _parent->WorldTransform().Inverse() * position : position);
}

void Node::SetWorldRotation(float degrees) {
	const float turn = _parent ? degrees - _parent->WorldRotation() : degrees;
	// Undoes what WorldRotation does below a mirror.
	SetLocalRotation(_parent && _parent->IsMirrored() ? -turn : turn);
}

void Node::SetUp(Vec2 direction) {
	// The reverse of Up: (-1, 0) gives 90 degrees. A direction without length leaves the turn as
	// it is.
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
	const bool active = _isActive && !HasVanished() && (!_parent || _parent->_isActiveInTree);
	// Without a change here nothing below can change either, so the subtree is left alone.
	if (active == std::exchange(_isActiveInTree, active))
		return;
	if (active)
		++_life;
	VisitAll(_components, [](Component &component) { component.Refresh(); });
	VisitAll(_children, [](Node &child) { child.RefreshActive(); });
}

void Node::Adopt(std::unique_ptr<Component> added) {
	Component &component = *added;
	// Comes first, since GetEngine and Refresh go through the node. OnCreated runs before a
	// possible OnEnabled; below an inactive node it runs alone.
	component._node = this;
	_components.push_back(std::move(added));
	_world.Remember(component);
	if (component._hearsMoves)
		CountMoveListeners(1);
	component.OnCreated();
	component.Refresh();
}

void Node::TellMoved() {
	if (_moveListeners == 0)
		return;
	// Walks the lists directly, unlike VisitAll, so OnMoved must not add or remove components or
	// children here.
	for (const auto &component : _components)
		if (component->_hearsMoves)
			component->OnMoved();
	for (const auto &child : _children)
		child->TellMoved();
}

void Node::CountMoveListeners(int change) {
	// Counts up to the root, so that a zero lets TellMoved skip a whole subtree.
	for (Node *node = this; node; node = node->_parent)
		node->_moveListeners += change;
}

}
