#pragma once

#include <algorithm>
#include <cassert>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/ordered_map.h"
#include "framework/jxlite_log.h"

namespace JXLite {

// What a pool has done with its objects; each may be left out. `T` is what callers hold of an object, and empty without
// one: a std::unique_ptr where the pool owns what lies in it, a plain pointer where something else does.
template <class T, class... Given> struct PoolActions {
	std::function<T(Given...)> create;
	std::function<void(T &, Given...)> get; // before it is handed out, new ones too
	std::function<void(T &)> release;		// it has come back
	std::function<void(T &)> destroy;		// there is no room for it
};

constexpr int UsualPoolSize = 1000;

// Whoever still holds a Ref from an object's last life must not meet its next one.
template <class T> bool IsReferredTo(const T &object) {
	if constexpr (requires { object->IsReferredTo(); })
		return object->IsReferredTo();
	return false;
}

// Keeps objects of many kinds, each kind under a key of its own. Whatever came back first goes out first, but nothing
// to which a Ref still points. An object that finds the pool full is destroyed without being released.
//
//	MultiPlePool<std::string, std::unique_ptr<Monster>, Vec2> pool("Monsters", {.create = ..., .get = ...});
//	auto monster = pool.Get("sootling", position);
//	pool.Release("sootling", std::move(monster));
template <class Key, class T, class... Given> class MultiPlePool {
public:
	MultiPlePool(std::string name, PoolActions<T, Given...> actions = {}, int maxSize = UsualPoolSize)
		: _name(std::move(name)), _actions(std::move(actions)), _maxSize(maxSize) {}

	const std::string &Name() const { return _name; }

	T Get(const Key &key, Given... given) {
		if (key == Key{})
			return {};
		T object{};
		if (auto queue = _pools.find(key); queue != _pools.end())
			object = TakeUnreferred(queue->second);
		if (!object && _actions.create)
			object = _actions.create(given...);
		if (_actions.get)
			_actions.get(object, given...);
		return object;
	}

	void Release(const Key &key, T object) {
		if (!object || key == Key{})
			return;
		assert(!Holds(object) && "this object was given back before");
		std::vector<T> &queue = _pools[key];
		if (AllCount() < _maxSize) {
			queue.push_back(std::move(object));
			if (_actions.release)
				_actions.release(queue.back());
		} else if (_actions.destroy) {
			_actions.destroy(object);
		}
	}

	int AllCount() const {
		size_t count = 0;
		for (const auto &[key, queue] : _pools)
			count += queue.size();
		return static_cast<int>(count);
	}

	void Clear(const Key &key) {
		auto queue = _pools.find(key);
		if (queue == _pools.end())
			return;
		std::vector<T> leaving = std::move(queue->second);
		_pools.erase(queue);
		DestroyAll(leaving);
	}

	// Asleep: the game calls none of these.

	// The oldest first; nothing when there are none.
	const std::vector<T> *GetAllWithKey(const Key &key) const {
		const auto queue = _pools.find(key);
		return queue == _pools.end() || queue->second.empty() ? nullptr : &queue->second;
	}
	void ClearAll() {
		auto leaving = std::exchange(_pools, {});
		for (auto &[key, queue] : leaving)
			DestroyAll(queue);
	}

private:
	static T TakeUnreferred(std::vector<T> &objects) {
		const auto found = std::find_if_not(objects.begin(), objects.end(), IsReferredTo<T>);
		if (found == objects.end())
			return {};
		T object = std::move(*found);
		objects.erase(found);
		return object;
	}
	bool Holds(const T &object) const { // under any key
		return std::any_of(_pools.begin(), _pools.end(), [&](const auto &queue) {
			return std::find(queue.second.begin(), queue.second.end(), object) != queue.second.end();
		});
	}
	void DestroyAll(std::vector<T> &objects) {
		if (_actions.destroy)
			for (T &object : objects)
				_actions.destroy(object);
	}

	std::string _name;
	PoolActions<T, Given...> _actions;
	int _maxSize; // of all keys together
	engine::OrderedMap<Key, std::vector<T>> _pools;
};

// Keeps objects of one kind. Whatever came back last goes out first, but nothing to which a Ref still points. An object
// that finds the pool full is released and then destroyed.
template <class T, class... Given> class ObjectPool {
public:
	ObjectPool(std::string name, PoolActions<T, Given...> actions = {}, int maxSize = UsualPoolSize)
		: _name(std::move(name)), _actions(std::move(actions)), _maxSize(maxSize) {}

	const std::string &Name() const { return _name; }
	int Count() const { return static_cast<int>(_pool.size()); }
	bool CheckObject(const T &object) const { return std::find(_pool.begin(), _pool.end(), object) != _pool.end(); }

	T GetObject(Given... given) {
		T object{};
		if (const auto found = std::find_if_not(_pool.rbegin(), _pool.rend(), IsReferredTo<T>); found != _pool.rend()) {
			object = std::move(*found);
			_pool.erase(std::next(found).base());
		} else if (_actions.create) {
			object = _actions.create(given...);
		}
		if (_actions.get)
			_actions.get(object, given...);
		return object;
	}

	void Recycle(T object) {
		if (!object)
			return;
		if (CheckObject(object)) {
			JXLiteLog::LogWarning("对象池中已有此对象，重复回收无效！");
			return;
		}
		if (_actions.release)
			_actions.release(object);
		if (Count() < _maxSize)
			_pool.push_back(std::move(object));
		else if (_actions.destroy)
			_actions.destroy(object);
	}

	void Clear() {
		std::vector<T> leaving = std::exchange(_pool, {});
		if (_actions.destroy)
			std::for_each(leaving.rbegin(), leaving.rend(), _actions.destroy);
	}

private:
	std::string _name;
	PoolActions<T, Given...> _actions;
	int _maxSize;
	std::vector<T> _pool;
};

}
