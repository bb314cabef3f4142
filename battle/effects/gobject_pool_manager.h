#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/log.h"
#include "engine/world/node.h"

namespace DOvid {

// Lends out nodes, each known by its component of one kind, and keeps them switched off meanwhile. Unlike the
// framework's pools it knows what is out. What lies under one key is never given for another.
template <class Kind> class GObjectPoolManager {
public:
	// What that makes must live as long as the pool.
	explicit GObjectPoolManager(std::function<Kind &()> create) : _create(std::move(create)) {}

	void Initial(size_t initCount, std::string_view key = {}) {
		for (std::vector<Kind *> &cache = ShelfOf(key).cache; cache.size() < initCount;)
			Park(_create(), cache);
	}

	Kind &Allocate(std::string_view key = {}) {
		Initial(1, key);
		Shelf &shelf = ShelfOf(key);
		Kind &object = *shelf.inUse.emplace_back(shelf.cache.back());
		shelf.cache.pop_back();
		object.GetNode().SetActive(true);
		return object;
	}

	// Without a key, it goes where it came from.
	bool Recycle(Kind &object, std::optional<std::string_view> key = {}) {
		for (auto &[ownKey, shelf] : _shelves)
			if (std::erase(shelf.inUse, &object) > 0) {
				Park(object, key ? ShelfOf(*key).cache : shelf.cache);
				return true;
			}
		engine::LogError("error: dumplicate free object");
		return false;
	}

	// Destroys what isn't out: that of one key, or of all.
	void Clear(std::string_view key = {}) {
		for (auto &[ownKey, shelf] : _shelves)
			if (key.empty() || key == ownKey)
				for (Kind *object : std::exchange(shelf.cache, {}))
					object->GetNode().Destroy();
	}

	size_t GetCacheCount(std::string_view key = {}) { return ShelfOf(key).cache.size(); }
	size_t GetUsingCount(std::string_view key = {}) { return ShelfOf(key).inUse.size(); }

	// Asleep: the game calls none of these.
	void RecycleAll() {
		for (auto &[key, shelf] : _shelves)
			for (Kind *object : std::exchange(shelf.inUse, {}))
				Park(*object, shelf.cache);
	}
	size_t TotalCacheCount() const { return Total(&Shelf::cache); }
	size_t TotalUsingCount() const { return Total(&Shelf::inUse); }

private:
	struct Shelf {
		std::vector<Kind *> cache, inUse;
	};

	static std::string_view GetKey(std::string_view key) { return key.empty() ? "__default__" : key; }
	static void Park(Kind &object, std::vector<Kind *> &cache) {
		object.GetNode().SetActive(false);
		cache.push_back(&object);
	}
	Shelf &ShelfOf(std::string_view key) { return _shelves[std::string(GetKey(key))]; }
	size_t Total(std::vector<Kind *> Shelf::*list) const {
		size_t count = 0;
		for (const auto &[key, shelf] : _shelves)
			count += (shelf.*list).size();
		return count;
	}

	std::function<Kind &()> _create;
	std::map<std::string, Shelf> _shelves;
};

}
