#pragma once

#include <any>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace JXLite {

// Values that one part of the game hands to another that it doesn't know: a window's or a scene's arguments, an event's
// contents. They are read by place and keep their exact types: an int is no 64-bit int. Every text is a
// std::string.
class Args {
public:
	Args() = default;
	template <class... Values>
		requires(sizeof...(Values) > 0 && !(std::is_same_v<std::decay_t<Values>, Args> && ...))
	Args(Values &&...values) {
		_values.reserve(sizeof...(Values));
		(Add(std::forward<Values>(values)), ...);
	}

	size_t Count() const { return _values.size(); }

	// The value at this place, or nothing when there is none or it is of another type.
	template <class T> const T *Find(size_t place) const {
		return place < _values.size() ? std::any_cast<T>(&_values[place]) : nullptr;
	}
	template <class T> T Get(size_t place, T otherwise = {}) const {
		const T *value = Find<T>(place);
		return value ? *value : otherwise;
	}

	template <class T> void Add(T &&value) {
		using Plain = std::decay_t<T>;
		if constexpr (std::is_same_v<Plain, const char *> || std::is_same_v<Plain, std::string_view>)
			_values.emplace_back(std::string(value));
		else
			_values.emplace_back(std::forward<T>(value));
	}

private:
	std::vector<std::any> _values;
};

}
