#include "engine/async/task.h"

#include "engine/core/log.h"

namespace engine {

void Flow::ReportLostError() {
	if (!_error)
		return;
	try {
		std::rethrow_exception(std::exchange(_error, nullptr));
	} catch (const Cancelled &) {
	} catch (const std::exception &error) {
		LogError("A flow that nobody waited for failed: {}", error.what());
	} catch (...) {
		LogError("A flow that nobody waited for failed");
	}
}

}
