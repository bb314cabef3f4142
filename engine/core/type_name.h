#pragma once

#include <string>
#include <typeinfo>

namespace engine {

// A class's name as its author wrote it, without namespaces: "CityPresenter".
std::string SimpleName(const std::type_info &type);

template <class T> const std::string &SimpleName() {
	static const std::string name = SimpleName(typeid(T));
	return name;
}

}
