#pragma once

#include "engine/core/living.h"

namespace engine {

class Collider;
class Engine;
class Node;

// A piece of behaviour on a node. Its hooks run in this order:
//
//	OnCreated, OnEnabled        while it is being added
//	OnStart                     once, right before its first step or frame
//	OnFixedStep                 0.02 s of scaled time each, none at time scale 0; contacts follow
//	OnFrame, OnLateFrame        every frame
//	OnDisabled, OnDestroyed     when its node is switched off, or it goes for good
class Component : public Living {
public:
	virtual void OnCreated() {}
	virtual void OnEnabled() {}
	virtual void OnStart() {}
	virtual void OnFixedStep() {}
	virtual void OnFrame() {}
	virtual void OnLateFrame() {}
	virtual void OnDisabled() {}
	virtual void OnDestroyed() {}

	// Another collider began or ceased to overlap one of this node's.
	virtual void OnContactBegan(Collider &) {}
	virtual void OnContactEnded(Collider &) {}

	// The node, or one above it, was moved, turned or scaled. Only for those that asked for it.
	virtual void OnMoved() {}

	Node &GetNode() const { return *_node; }
	Engine &GetEngine() const;
	bool IsEnabled() const { return _isEnabled; }

protected:
	// To be called in the constructor by components that need OnMoved.
	void ListenToMoves() { _hearsMoves = true; }

private:
	friend class Node;
	friend class World;

	Node *_node = nullptr; // the owner, so it outlives the component
	bool _isEnabled = false;
	bool _hasStarted = false;
	bool _hearsMoves = false;
};

}
