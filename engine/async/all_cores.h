#pragma once

#include <cstddef>
#include <functional>

namespace engine {

// Calls `work` with each number below `count`, on as many threads as there are cores and the system grants, and
// waits for all of them. It must not throw.
void OnAllCores(size_t count, const std::function<void(size_t)> &work);

}
