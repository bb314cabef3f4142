#pragma once

#include <memory>
#include <string_view>
#include <typeinfo>

#include "ui/base_presenter.h"

namespace JXLite {

// A class of windows, and how to make one. Every class that any code of the program shows is known by name from the
// start, so there is no list of windows to keep.
class WindowKind {
public:
	template <class T> static const WindowKind Of;
	static const WindowKind *Named(std::string_view name); // "City" is the CityPresenter

	WindowKind(const WindowKind &) = delete;
	WindowKind &operator=(const WindowKind &) = delete;

	const std::type_info &type;
	std::unique_ptr<BasePersenter> (*const make)();

private:
	WindowKind(const std::type_info &presenter, std::unique_ptr<BasePersenter> (*maker)());

	template <class T> static std::unique_ptr<BasePersenter> Make() { return std::make_unique<T>(); }

	const WindowKind *_next;
};

template <class T> const WindowKind WindowKind::Of{typeid(T), &WindowKind::Make<T>};

}
