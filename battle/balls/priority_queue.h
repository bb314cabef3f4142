#pragma once

#include <algorithm>
#include <cassert>
#include <vector>

namespace DOvid {

// Gives out the lowest priority first, and within one priority in the order of coming. It can be walked in that order.
// One sorted vector: for a few dozen items nothing is quicker, and it allocates only while it grows.
template <class T> class PriorityQueue {
public:
	void Enqueue(T item, int priority) {
		const auto place = std::ranges::upper_bound(_priorities, priority);
		_items.insert(_items.begin() + (place - _priorities.begin()), std::move(item));
		_priorities.insert(place, priority);
	}
	T Dequeue() {
		assert(!_items.empty());
		T first = std::move(_items.front());
		Erase(0);
		return first;
	}
	bool Remove(const T &item) { // its first entry
		const auto found = std::ranges::find(_items, item);
		if (found == _items.end())
			return false;
		Erase(found - _items.begin());
		return true;
	}

	int Count() const { return static_cast<int>(_items.size()); }
	auto begin() const { return _items.begin(); }
	auto end() const { return _items.end(); }

private:
	void Erase(std::ptrdiff_t index) {
		_items.erase(_items.begin() + index);
		_priorities.erase(_priorities.begin() + index);
	}

	std::vector<T> _items;
	std::vector<int> _priorities;
};

}
