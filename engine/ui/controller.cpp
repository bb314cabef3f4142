#include "engine/ui/controller.h"

#include <algorithm>
#include <charconv>

#include "engine/core/log.h"
#include "engine/ui/component.h"

namespace engine::ui {

void Controller::SetPage(int page) {
	if (page < 0 || page >= PageCount()) {
		LogError("{}: the controller {} has no page {}", _owner.name, name, page);
		return;
	}
	if (page == _page)
		return;
	_page = page;
	_owner.ApplyPages();
	onChanged.Send();
}

void Controller::SetPage(std::string_view page) {
	const int index = FindPage(page);
	if (index < 0)
		LogError("{}: the controller {} has no page {}", _owner.name, name, page);
	else
		SetPage(index);
}

int Controller::FindPage(std::string_view page) const {
	if (IsStandIn())
		return _page;
	const auto found = std::find(_pages.begin(), _pages.end(), page);
	if (found != _pages.end())
		return static_cast<int>(found - _pages.begin());
	int number = -1;
	const auto [end, error] = std::from_chars(page.data(), page.data() + page.size(), number);
	return error == std::errc() && end == page.data() + page.size() && number < PageCount() ? number : -1;
}

}
