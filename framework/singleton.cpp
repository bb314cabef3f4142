/*
 * Keeps one instance for each type in a map, with the order of their arrival beside it for
 * DisposeAll.
 */
#include "framework/singleton.h"

#include <algorithm>

#include "framework/game.h"

namespace JXLite {

void SingletonStore::DisposeAll() {
	while (!_order.empty())
		Dispose(_order.back());
}

SingletonStore &SingletonStore::Current() {
	return Game::Current().singletons;
}

SingletonBase *SingletonStore::Find(std::type_index type) const {
	const auto found = _instances.find(type);
	return found == _instances.end() ? nullptr : found->second.get();
}

void SingletonStore::Put(std::type_index type, std::unique_ptr<SingletonBase> instance) {
	_instances[type] = std::move(instance);
	_order.push_back(type);
}

void SingletonStore::Dispose(std::type_index type) {
	const auto found = _instances.find(type);
	if (found == _instances.end())
		return;
	// Map and order both forget the instance before OnDispose runs, so a Find of its own type from
	// in there gets null.
	const std::unique_ptr<SingletonBase> leaving = std::move(found->second);
	_instances.erase(found);
	std::erase(_order, type);
	leaving->OnDispose();
}

}
