#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/signal.h"

namespace engine::ui {

class Component;

// A switch with named pages. The layout says what each page shows, moves, colours or writes.
class Controller {
public:
	Controller(Component &owner, std::string controllerName, std::vector<std::string> pages)
		: name(std::move(controllerName)), _owner(owner), _pages(std::move(pages)) {}

	std::string name;
	Signal<> onChanged;

	Component &Owner() const { return _owner; }
	int Page() const { return _page; }
	const std::string &PageName() const { return _pages[static_cast<size_t>(_page)]; }
	int PageCount() const { return static_cast<int>(_pages.size()); }
	void SetPage(int page); // one that doesn't exist is logged and ignored
	void SetPage(std::string_view page);
	int FindPage(std::string_view page) const; // by name or number; -1: there is none

private:
	bool IsStandIn() const { return _pages.empty() || _pages[0].empty(); } // for a missing one: knows every page

	Component &_owner;
	std::vector<std::string> _pages;
	int _page = 0;
};

}
