#include "engine/core/exceptions.h"

#include <exception>

#include "engine/core/log.h"
#include "engine/core/type_name.h"

namespace engine {

void ReportException(std::string_view where) {
	try {
		throw;
	} catch (const std::exception &error) {
		LogError("{}{}: {}\nin {}", ExceptionMark, SimpleName(typeid(error)), error.what(), where);
	} catch (...) {
		LogError("{}of an unknown kind\nin {}", ExceptionMark, where);
	}
}

}
