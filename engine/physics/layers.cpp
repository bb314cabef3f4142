/*
 * Maps layer names to numbers and numbers to mask bits, and records which layers see each other. A
 * name's place in the list is its layer number and so its bit: the third name is layer 2, with the
 * mask 4.
 */
#include "engine/physics/layers.h"

#include <algorithm>

#include "engine/core/log.h"

namespace engine {

void Layers::SetNames(std::vector<std::string> names) {
	if (names.size() > Most)
		LogError("There can be {} layers, not {}", Most, names.size());
	names.resize(std::min<size_t>(names.size(), Most));
	_names = std::move(names);
}

int Layers::Find(std::string_view name) const {
	const auto found = std::find(_names.begin(), _names.end(), name);
	return found == _names.end() ? -1 : static_cast<int>(found - _names.begin());
}

LayerMask Layers::Mask(std::initializer_list<std::string_view> names) const {
	LayerMask mask = 0;
	for (const std::string_view name : names) {
		const int layer = Find(name);
		if (layer < 0)
			LogError("There is no layer {}", name);
		// An unknown name has the layer -1 and so the mask 0: it is logged and adds nothing.
		mask |= MaskOf(layer);
	}
	return mask;
}

void Layers::SetSeeing(int layer, int other, bool isSeeing) {
	if (!MaskOf(layer) || !MaskOf(other))
		return;
	// Both sides are set, so that SeeEachOther gives the same answer in either order.
	const auto set = [isSeeing](LayerMask &seen, LayerMask bit) { seen = isSeeing ? seen | bit : seen & ~bit; };
	set(_seen[static_cast<size_t>(layer)], MaskOf(other));
	set(_seen[static_cast<size_t>(other)], MaskOf(layer));
}

}
