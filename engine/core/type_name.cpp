#include "engine/core/type_name.h"

#include <cstdlib>
#include <memory>

#include <cxxabi.h>

namespace engine {

std::string SimpleName(const std::type_info &type) {
	int status = 0;
	const std::unique_ptr<char, decltype(&std::free)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
														   &std::free);
	const std::string full = status == 0 ? text.get() : type.name();
	const size_t colon = full.rfind(':');
	return colon == full.npos ? full : full.substr(colon + 1);
}

}
