#include "framework/utility/id_factory.h"

#include <array>
#include <atomic>
#include <cstdint>
#include <random>

#include <fmt/format.h>

namespace JXLite {

int IdFactory::NewGuid() {
	static std::atomic<int> last = 0;
	return ++last;
}

std::string IdFactory::NewGuidStr() {
	std::random_device source; // not the game's own chance, which a seed makes repeat itself
	std::array<uint32_t, 4> words;
	for (uint32_t &word : words)
		word = source();
	constexpr uint32_t randomKind = 0x4000, usualVariant = 0x80000000; // marks that every such id carries
	words[1] = (words[1] & 0xFFFF0FFF) | randomKind;
	words[2] = (words[2] & 0x3FFFFFFF) | usualVariant;
	return fmt::format("{:08x}-{:04x}-{:04x}-{:04x}-{:04x}{:08x}", words[0], words[1] >> 16, words[1] & 0xFFFF,
					   words[2] >> 16, words[2] & 0xFFFF, words[3]);
}

}
