#include "engine/async/all_cores.h"

#include <algorithm>
#include <atomic>
#include <system_error>
#include <thread>
#include <vector>

namespace engine {

void OnAllCores(size_t count, const std::function<void(size_t)> &work) {
	std::atomic<size_t> next = 0;
	const auto takePart = [&] {
		for (size_t i = next++; i < count; i = next++)
			work(i);
	};
	const size_t cores = std::max(1u, std::thread::hardware_concurrency());
	std::vector<std::jthread> helpers;
	try {
		for (size_t i = 1; i < std::min(cores, count); ++i)
			helpers.emplace_back(takePart);
	} catch (const std::system_error &) {
		// The system grants no more threads: those that there are do it all.
	}
	takePart();
}

}
