#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/world/node.h"

namespace engine {

// All nodes of the running scene, and the hooks of their components, which run in the order in which they were added.
class World {
public:
	explicit World(Engine &engine);
	~World();

	Engine &GetEngine() const { return _engine; }
	Node &Root() { return *_root; }

	Node &Add(std::string name) { return _root->AddChild(std::move(name)); }
	Node *Find(std::string_view path); // "XRoot/Canvas"; the first name anywhere among active nodes
	Node &FindOrAdd(std::string_view name);
	Node *FindTagged(std::string_view tag);

	// Destroys every node that isn't kept across scenes.
	void Clear();

	// Steps of a frame, called by the engine.
	void RunFixedStep();
	void RunFrame();
	void RunLateFrame();
	void FreeDestroyed();

	size_t ComponentCount() const { return _components.size(); }

private:
	friend class Component;
	friend class Node;

	void Remember(Component &component) { _components.push_back(&component); }
	void Forget(Component &component);
	void Bury(std::unique_ptr<Node> node) { _deadNodes.push_back(std::move(node)); }
	void Bury(std::unique_ptr<Component> component) { _deadComponents.push_back(std::move(component)); }
	template <class Hook> void RunAll(Hook hook);

	Engine &_engine;
	std::vector<Component *> _components; // a destroyed one leaves a gap until the frame ends
	std::vector<std::unique_ptr<Node>> _deadNodes;
	std::vector<std::unique_ptr<Component>> _deadComponents;
	std::unique_ptr<Node> _root;
};

}
