#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/world/component.h"

namespace engine {

class World;

// A thing in the world: a place in the tree, a transform and components. Units are the world's, y points up, angles are
// degrees against the clock. Destroy() takes a node out at once: all references read empty, its memory goes at the end
// of the frame.
class Node final : public Living {
public:
	std::string name;
	std::string tag;
	bool isHosted = false; // a window shows it with all below it, so the camera doesn't

	// The tree
	World &GetWorld() const { return _world; }
	Node *Parent() const { return _parent; }
	const std::vector<std::unique_ptr<Node>> &Children() const { return _children; }
	Node &AddChild(std::string childName);
	void SetParent(Node &parent, bool keepWorldTransform = true);
	void Destroy();

	Node *Child(std::string_view path); // "Body/Hand"; direct children only at each step
	Node *FindBelow(std::string_view wanted, bool alsoInactive = true); // depth first

	// Place
	Vec2 LocalPosition() const { return _position; }
	float LocalRotation() const { return _rotation; }
	Vec2 LocalScale() const { return _scale; }
	void SetLocalPosition(Vec2 position);
	void SetLocalRotation(float degrees);
	void SetLocalScale(Vec2 scale);
	void SetLocalScale(float scale) { SetLocalScale({scale, scale}); }

	Affine LocalTransform() const;
	Affine WorldTransform() const;
	Vec2 WorldPosition() const;
	float WorldRotation() const;
	Vec2 WorldScale() const; // negative where it is mirrored
	Vec2 Up() const;		 // the way the node's own y axis points
	void SetWorldPosition(Vec2 position);
	void SetWorldRotation(float degrees);
	void SetUp(Vec2 direction);

	// Switched-off nodes and everything below them aren't drawn, moved or touched.
	bool IsActive() const { return _isActive; }
	bool IsActiveInTree() const { return _isActiveInTree; }
	void SetActive(bool active);
	int Life() const { return _life; } // counts up each time it is switched on again

	// Kept when another scene is loaded.
	void KeepAcrossScenes() { _isKept = true; }
	bool IsKeptAcrossScenes() const { return _isKept; }

	// The physics layer: which colliders see each other, which rays see this one.
	int Layer() const { return _layer; }
	void SetLayer(int layer) { _layer = layer; }

	// Components
	template <std::derived_from<Component> T, class... Args> T &Add(Args &&...args) {
		auto component = std::make_unique<T>(std::forward<Args>(args)...);
		T &result = *component;
		Adopt(std::move(component));
		return result;
	}
	template <class T> T *Get() const {
		for (const auto &component : _components)
			if (T *wanted = dynamic_cast<T *>(component.get()))
				return wanted;
		return nullptr;
	}
	template <std::derived_from<Component> T> T &GetOrAdd() {
		T *present = Get<T>();
		return present ? *present : Add<T>();
	}
	template <class T> T *GetBelow(bool alsoInactive = false) const { // itself first, then depth first
		if (T *own = Get<T>())
			return own;
		for (const auto &child : _children)
			if (child->_isActive || alsoInactive)
				if (T *found = child->GetBelow<T>(alsoInactive))
					return found;
		return nullptr;
	}
	template <class T> T *GetAbove() const { // itself first, then up to the root
		for (const Node *node = this; node; node = node->_parent)
			if (T *found = node->Get<T>())
				return found;
		return nullptr;
	}
	template <class Visitor> void Each(Visitor visit) {
		visit(*this);
		for (size_t i = 0; i < _children.size(); ++i)
			_children[i]->Each(visit);
	}
	const std::vector<std::unique_ptr<Component>> &Components() const { return _components; }
	void Remove(Component &component);

private:
	friend class Component;
	friend class World;

	Node(World &world, Node *parent, std::string nodeName);

	void Adopt(std::unique_ptr<Component> component);
	void RefreshActive();
	void TellMoved();
	void CountMoveListeners(int change);
	void End();
	bool IsMirrored() const;
	std::unique_ptr<Node> LeaveParent();

	World &_world;
	Node *_parent;
	std::vector<std::unique_ptr<Node>> _children;
	std::vector<std::unique_ptr<Component>> _components;
	Vec2 _position{0, 0}, _scale{1, 1};
	float _rotation = 0;
	int _layer = 0;
	int _moveListeners = 0; // here and below
	int _life = 0;
	bool _isActive = true, _isActiveInTree = true, _isKept = false, _isEnding = false;
};

}
