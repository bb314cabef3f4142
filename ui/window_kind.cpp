/*
 * Chains window kinds together as they are constructed, and finds one by its class name.
 */
#include "ui/window_kind.h"

#include <utility>

#include "engine/core/type_name.h"

namespace JXLite {
namespace {
// Null before any constructor runs, so the kinds may be constructed in whatever order.
constinit const WindowKind *first = nullptr; // the chain is complete before main begins, and never changes after
}

WindowKind::WindowKind(const std::type_info &presenter, std::unique_ptr<BasePersenter> (*maker)())
	: type(presenter), make(maker), _next(std::exchange(first, this)) {}

const WindowKind *WindowKind::Named(std::string_view name) {
	const std::string className = std::string(name) + "Presenter";
	const WindowKind *kind = first;
	while (kind && engine::SimpleName(kind->type) != className)
		kind = kind->_next;
	return kind;
}

}
