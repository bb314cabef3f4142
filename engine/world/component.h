#pragma once

#include "engine/core/living.h"

namespace engine {

class Engine;
class Node;
struct Contact;

// A piece of behaviour on a node. Its hooks run in this order:
//
//	OnCreated, OnEnabled        while it is being added; in a template the second waits until all is there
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

	// After each fixed step: another collider began or ceased to touch one of this node's. Where that was switched off
	// or destroyed, the end is told by the end of the frame.
	virtual void OnContactBegan(const Contact &) {}
	virtual void OnContactEnded(const Contact &) {}

	// The node, or one above it, was moved, turned or scaled. Only for those that asked for it.
	virtual void OnMoved() {}

	Node &GetNode() const { return *_node; }
	Engine &GetEngine() const;
	// Switches this component alone. It is enabled while both it and its node are switched on.
	void SetEnabled(bool isOn);
	bool IsEnabled() const { return _isEnabled; }

protected:
	// To be called in the constructor by components that need OnMoved.
	void ListenToMoves() { _hearsMoves = true; }

private:
	friend class Node;
	friend class World;

	void Refresh();
	void End();

	Node *_node = nullptr; // the owner, so it outlives the component
	bool _isSwitchedOn = true, _isEnabled = false;
	bool _hasStarted = false, _isEnding = false;
	bool _hearsMoves = false;
};

}
