#pragma once

#include <vector>

#include "engine/core/living.h"

namespace DOvid {

// Parked shots or explosions, the oldest first. Their nodes are the world's, and lie switched off.
template <class Parked> class ObjectPool {
public:
	int Size() const { return static_cast<int>(_list.size()); }
	void AddToPool(Parked &object) { _list.emplace_back(object); }

	// Nothing when it is empty.
	Parked *RemoveFromPool() {
		Parked *object = nullptr;
		while (!object && !_list.empty()) {
			object = _list.front().Get();
			_list.erase(_list.begin());
		}
		return object;
	}

private:
	std::vector<engine::Ref<Parked>> _list;
};

}
