#pragma once

#include <cstring>
#include <optional>
#include <type_traits>

#include "engine/core/living.h"

namespace JXLite {

// Says whether two handlers are the same: the same method of the same object. Where that object is Living, the key
// also knows when it is gone.
class HandlerKey {
public:
	explicit HandlerKey(engine::Living &owner) : _owner(owner) {} // of a handler without a name, which equals no other
	template <class Object, class Method> HandlerKey(Object &object, Method method) : _object(&object) {
		static_assert(sizeof(method) <= sizeof(_method));
		std::memcpy(_method, &method, sizeof(method));
		if constexpr (std::is_convertible_v<Object *, engine::Living *>)
			_owner.emplace(object);
	}

	bool IsOrphaned() const { return _owner && !*_owner; }
	bool operator==(const HandlerKey &other) const {
		return _object && _object == other._object && std::memcmp(_method, other._method, sizeof(_method)) == 0;
	}

private:
	const void *_object = nullptr;
	char _method[2 * sizeof(void *)] = {};
	std::optional<engine::Ref<engine::Living>> _owner;
};

}
