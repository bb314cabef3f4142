#pragma once

#include <cstddef>
#include <memory>
#include <utility>
#include <vector>

// Memory for what comes and goes in every frame: flows, tweens, short lists. A block that is given back is kept for the
// next of its size, so that a steady frame asks the system for nothing.
namespace engine {

void *TakeBlock(size_t bytes);
void GiveBackBlock(void *block, size_t bytes) noexcept;

template <class T> struct RecyclingAllocator {
	using value_type = T;

	RecyclingAllocator() = default;
	template <class U> RecyclingAllocator(const RecyclingAllocator<U> &) {}

	T *allocate(size_t count) { return static_cast<T *>(TakeBlock(count * sizeof(T))); }
	void deallocate(T *block, size_t count) noexcept { GiveBackBlock(block, count * sizeof(T)); }
	bool operator==(const RecyclingAllocator &) const = default;
};

template <class T> using RecycledVector = std::vector<T, RecyclingAllocator<T>>;

template <class T, class... Arguments> std::shared_ptr<T> MakeRecycled(Arguments &&...arguments) {
	return std::allocate_shared<T>(RecyclingAllocator<T>(), std::forward<Arguments>(arguments)...);
}

}
