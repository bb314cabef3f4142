#pragma once

#include <memory>
#include <typeindex>
#include <typeinfo>
#include <unordered_map>
#include <vector>

namespace JXLite {

// What a game holds one of. Lives from its first use until the game ends, which ends the latest first.
class SingletonBase {
public:
	virtual ~SingletonBase() = default;
	virtual void OnDispose() {}
};

class SingletonStore {
public:
	SingletonBase *Find(std::type_index type) const;
	void Put(std::type_index type, std::unique_ptr<SingletonBase> instance);
	void Dispose(std::type_index type);
	void DisposeAll();

	// The store of the running game.
	static SingletonStore &Current();

private:
	std::unordered_map<std::type_index, std::unique_ptr<SingletonBase>> _instances;
	std::vector<std::type_index> _order;
};

// `PlayerManager::Ins()`: the running game's one instance, made when it is first asked for.
template <class T> class Singleton : public SingletonBase {
public:
	static T &Ins() {
		SingletonStore &store = SingletonStore::Current();
		if (SingletonBase *instance = store.Find(typeid(T)))
			return static_cast<T &>(*instance);
		auto made = std::make_unique<T>();
		T &result = *made;
		store.Put(typeid(T), std::move(made));
		return result;
	}
	static void Dispose() { SingletonStore::Current().Dispose(typeid(T)); }
};

}
