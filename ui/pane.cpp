/*
 * Finds a layout's children by path and hands them texts, icons, values and actions. Controllers
 * and transitions belong to a component, so their paths are split at the last slash into owner and
 * name.
 */
#include "ui/pane.h"

#include "engine/ui/list.h"
#include "engine/ui/progress_bar.h"

namespace JXLite {
namespace {

std::string_view LastName(std::string_view path) {
	const size_t slash = path.rfind('/');
	return slash == path.npos ? path : path.substr(slash + 1);
}

}

void Pane::SetText(std::string_view path, std::string_view text) const {
	Child<engine::ui::Text>(path).SetText(text);
}

void Pane::SetTitle(std::string_view path, std::string_view text) const {
	Child<engine::ui::Component>(path).SetTitle(text);
}

void Pane::SetIcon(std::string_view path, std::string_view url) const {
	// A missing child also fails this cast, and so ends in the image lookup below.
	if (auto *holder = dynamic_cast<engine::ui::Component *>(_content->FindChild(path)))
		holder->SetIcon(url);
	else
		Child<engine::ui::Image>(path).SetUrl(url);
}

void Pane::SetBar(std::string_view path, double value, double max) const {
	auto &bar = Child<engine::ui::ProgressBar>(path);
	bar.SetMax(static_cast<float>(max));
	bar.SetValue(static_cast<float>(value));
}

// For "btn_buy/state" the owner is the child "btn_buy" and LastName gives "state"; a bare "state"
// belongs to the content itself.
engine::ui::Component &Pane::OwnerOf(std::string_view path) const {
	const size_t slash = path.rfind('/');
	return slash == path.npos ? *_content : Child<engine::ui::Component>(path.substr(0, slash));
}

engine::ui::Controller &Pane::Controller(std::string_view path) const {
	return OwnerOf(path).GetController(LastName(path));
}

engine::ui::Transition &Pane::Transition(std::string_view path) const {
	return OwnerOf(path).GetTransition(LastName(path));
}

void Pane::OnClick(std::string_view path, std::function<void()> action) const {
	Child(path).onClick.Set(std::move(action));
}

void Pane::FillList(std::string_view path, size_t count, std::function<void(int, Pane)> fill) const {
	auto &list = Child<engine::ui::List>(path);
	// Set before the count, so that rows filled because of the new count get this function and not
	// the previous one.
	list.render = std::move(fill);
	list.SetCount(static_cast<int>(count));
}

}
