#include "engine/core/recycling.h"

#include <algorithm>
#include <array>
#include <bit>
#include <new>

namespace engine {
namespace {

// The sanitizer finds a use after the end only in memory that was really freed.
constexpr bool IsSanitized = __has_feature(address_sanitizer);
constexpr size_t SmallestBlock = 32, LargestBlock = 16384;

struct Spare {
	Spare *next;
};
thread_local std::array<Spare *, std::bit_width(LargestBlock)> spares{}; // a chain for each power of two

bool IsKept(size_t bytes) {
	return !IsSanitized && bytes <= LargestBlock;
}

size_t BlockSize(size_t bytes) {
	return std::bit_ceil(std::max(bytes, SmallestBlock));
}

Spare *&SparesFor(size_t bytes) {
	return spares[std::countr_zero(BlockSize(bytes))];
}

}

void *TakeBlock(size_t bytes) {
	if (!IsKept(bytes))
		return ::operator new(bytes);
	Spare *&first = SparesFor(bytes);
	return first ? std::exchange(first, first->next) : ::operator new(BlockSize(bytes));
}

void GiveBackBlock(void *block, size_t bytes) noexcept {
	if (!IsKept(bytes))
		return ::operator delete(block);
	Spare *&first = SparesFor(bytes);
	first = new (block) Spare{first};
}

}
