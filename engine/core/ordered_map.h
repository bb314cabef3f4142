#pragma once

#include <initializer_list>
#include <list>
#include <tuple>
#include <unordered_map>
#include <utility>

namespace engine {

// A map that is walked in the order in which its keys came. Erasing keeps that order, and no other element moves.
template <class Key, class Value> class OrderedMap {
	using Items = std::list<std::pair<const Key, Value>>;

public:
	using key_type = Key;
	using mapped_type = Value;
	using value_type = typename Items::value_type;
	using iterator = typename Items::iterator;
	using const_iterator = typename Items::const_iterator;

	OrderedMap() = default;
	OrderedMap(std::initializer_list<value_type> items) { insert(items.begin(), items.end()); }
	OrderedMap(const OrderedMap &other) { insert(other.begin(), other.end()); }
	OrderedMap(OrderedMap &&) = default;
	OrderedMap &operator=(OrderedMap other) {
		_items.swap(other._items);
		_places.swap(other._places);
		return *this;
	}

	iterator begin() { return _items.begin(); }
	iterator end() { return _items.end(); }
	const_iterator begin() const { return _items.begin(); }
	const_iterator end() const { return _items.end(); }
	const value_type &back() const { return _items.back(); }
	size_t size() const { return _items.size(); }
	bool empty() const { return _items.empty(); }
	bool operator==(const OrderedMap &other) const { return _items == other._items; }

	iterator find(const Key &key) {
		const auto place = _places.find(key);
		return place == _places.end() ? end() : place->second;
	}
	const_iterator find(const Key &key) const { return const_cast<OrderedMap &>(*this).find(key); }
	bool contains(const Key &key) const { return _places.contains(key); }
	Value &at(const Key &key) { return _places.at(key)->second; }
	const Value &at(const Key &key) const { return _places.at(key)->second; }
	Value &operator[](const Key &key) { return try_emplace(key).first->second; }

	template <class... Given> std::pair<iterator, bool> try_emplace(const Key &key, Given &&...given) {
		if (const auto known = _places.find(key); known != _places.end())
			return {known->second, false};
		const iterator item = _items.emplace(end(), std::piecewise_construct, std::forward_as_tuple(key),
											 std::forward_as_tuple(std::forward<Given>(given)...));
		_places.emplace(key, item);
		return {item, true};
	}
	template <class Place> void insert(Place first, Place last) {
		for (; first != last; ++first)
			try_emplace(first->first, first->second);
	}

	iterator erase(const_iterator item) {
		_places.erase(item->first);
		return _items.erase(item);
	}
	void erase(const Key &key) {
		if (const iterator item = find(key); item != end())
			erase(item);
	}
	void clear() {
		_places.clear();
		_items.clear();
	}

private:
	Items _items;
	std::unordered_map<Key, iterator> _places;
};

}
