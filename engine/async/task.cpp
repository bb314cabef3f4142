#include "engine/async/task.h"

#include "engine/core/exceptions.h"

namespace engine {

void Flow::ReportLostError() {
	if (!_error)
		return;
	try {
		std::rethrow_exception(std::exchange(_error, nullptr));
	} catch (const Cancelled &) {
	} catch (...) {
		ReportException("a flow that nobody waited for");
	}
}

}
