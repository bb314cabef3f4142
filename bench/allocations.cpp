#include "bench/support.h"

namespace {

thread_local long allocations = 0;

}

// Every request for memory comes by here, also those of the libraries. The sanitizers have an allocator of their own.
#if !__has_feature(address_sanitizer)
extern "C" {
void *__libc_malloc(size_t), *__libc_calloc(size_t, size_t), *__libc_realloc(void *, size_t);

void *malloc(size_t size) noexcept {
	++allocations;
	return __libc_malloc(size);
}
void *calloc(size_t count, size_t size) noexcept {
	++allocations;
	return __libc_calloc(count, size);
}
void *realloc(void *old, size_t size) noexcept {
	++allocations;
	return __libc_realloc(old, size);
}
}
#endif

long AllocationsSoFar() {
	return allocations;
}
