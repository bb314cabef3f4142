#include "engine/world/world.h"

#include <algorithm>

#include "engine/core/exceptions.h"
#include "engine/core/type_name.h"

namespace engine {
namespace {

Node *FindWhere(Node &from, const auto &matches) {
	for (const auto &child : from.Children()) {
		if (!child->IsActive())
			continue;
		if (matches(*child))
			return child.get();
		if (Node *found = FindWhere(*child, matches))
			return found;
	}
	return nullptr;
}

}

World::World(Engine &engine) : _engine(engine), _root(new Node(*this, nullptr, "World")) {}

World::~World() {
	_root->End();
	_root.reset();
	FreeDestroyed();
}

Node *World::Find(std::string_view path) {
	const size_t slash = path.find('/');
	Node *node = FindWhere(*_root, [&](const Node &candidate) { return candidate.name == path.substr(0, slash); });
	return node && slash != path.npos ? node->Child(path.substr(slash + 1)) : node;
}

Node &World::FindOrAdd(std::string_view name) {
	Node *node = Find(name);
	return node ? *node : Add(std::string(name));
}

Node *World::FindTagged(std::string_view tag) {
	return FindWhere(*_root, [&](const Node &candidate) { return candidate.tag == tag; });
}

void World::Clear() {
	std::vector<Ref<Node>> leaving;
	for (const auto &child : _root->Children())
		if (!child->IsKeptAcrossScenes() && !child->isHosted) // a hosted one ends with its window
			leaving.emplace_back(*child);
	for (const Ref<Node> &node : leaving)
		if (node)
			node->Destroy();
}

template <class Hook> void World::RunAll(Hook hook) {
	const size_t count = _components.size(); // what is added meanwhile has its turn next time
	for (size_t i = 0; i < count; ++i) {
		Component *component = _components[i];
		if (!component || !component->_isEnabled)
			continue;
		try {
			if (!std::exchange(component->_hasStarted, true))
				component->OnStart();
			if (_components[i] && component->_isEnabled)
				hook(*component);
		} catch (...) { // the others have their turn all the same
			ReportException(SimpleName(typeid(*component)));
		}
	}
}

void World::RunFixedStep() {
	RunAll([](Component &component) { component.OnFixedStep(); });
}

void World::RunFrame() {
	RunAll([](Component &component) { component.OnFrame(); });
}

void World::RunLateFrame() {
	RunAll([](Component &component) { component.OnLateFrame(); });
}

void World::Forget(Component &component) {
	const auto place = std::find(_components.begin(), _components.end(), &component);
	if (place != _components.end())
		*place = nullptr;
}

void World::FreeDestroyed() {
	// Destructors may bury more, so the lists are emptied before anything is freed.
	while (!_deadNodes.empty() || !_deadComponents.empty()) {
		const auto nodes = std::exchange(_deadNodes, {});
		const auto components = std::exchange(_deadComponents, {});
		for (const auto &node : nodes)
			node->End(); // once more, for what a handler that went on has added to it since
	}
	std::erase(_components, nullptr);
}

}
