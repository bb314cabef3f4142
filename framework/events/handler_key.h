#pragma once

#include <cstring>
#include <string>

namespace JXLite {

// Says whether two handlers are the same: the same method of the same object.
class HandlerKey {
public:
	HandlerKey() = default;
	template <class Object, class Method> HandlerKey(const Object &object, Method method) : _object(&object) {
		static_assert(sizeof(method) <= sizeof(_method));
		std::memcpy(_method, &method, sizeof(method));
	}

	bool BelongsTo(const void *object) const { return _object == object; }
	bool operator==(const HandlerKey &other) const {
		return _object == other._object && std::memcmp(_method, other._method, sizeof(_method)) == 0;
	}

private:
	const void *_object = nullptr;
	char _method[2 * sizeof(void *)] = {};
};

}
