#pragma once

#include <array>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using LayerMask = uint32_t; // one bit for each layer
constexpr LayerMask AllLayers = ~LayerMask{0};

// The layers that nodes stand on, by name, and which of them see each other. Colliders on layers that don't see each
// other never touch. The game names its layers once; until it says otherwise, all see all.
class Layers {
public:
	static constexpr int Most = 32;
	static LayerMask MaskOf(int layer) { return layer >= 0 && layer < Most ? LayerMask{1} << layer : 0; }

	Layers() { _seen.fill(AllLayers); }

	void SetNames(std::vector<std::string> names);
	int Find(std::string_view name) const; // -1 when there is none
	LayerMask Mask(std::initializer_list<std::string_view> names) const;

	void SetSeeing(int layer, int other, bool isSeeing); // both ways
	LayerMask SeenBy(int layer) const { return MaskOf(layer) ? _seen[static_cast<size_t>(layer)] : 0; }
	bool SeeEachOther(int a, int b) const { return SeenBy(a) & MaskOf(b); }

private:
	std::vector<std::string> _names;
	std::array<LayerMask, Most> _seen;
};

}
