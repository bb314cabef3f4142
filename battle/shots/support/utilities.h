#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/core/log.h"
#include "engine/world/node.h"

namespace DOvid::Utilities {

// For whoever writes templates: what is wrong, and at which nodes. Those that don't exist are passed over.
inline void Warn(std::string_view message, std::initializer_list<const engine::Node *> objects) {
	std::string names;
	for (const engine::Node *object : objects)
		if (object)
			names += object->name + "; ";
	engine::LogWarning("WARNING: {} | Object(s): {}", message, names);
}

}
