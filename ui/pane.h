#pragma once

#include <functional>
#include <string_view>

#include "engine/ui/button.h"
#include "engine/ui/component.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace JXLite {

// A piece of a layout, filled by the names of its children: a window's content, a panel, a row of a list. A path is a
// name however deep it lies, or "action/btn_close" where the name alone would be ambiguous. A name that the layout
// lacks is one line in the log, and the window still works.
class Pane {
public:
	Pane(engine::ui::Component &content) : _content(&content) {}

	engine::ui::Component &Content() const { return *_content; }
	template <class T = engine::ui::Element> T &Child(std::string_view path) const { return _content->Child<T>(path); }
	Pane Inside(std::string_view path) const { return Child<engine::ui::Component>(path); }

	void SetText(std::string_view path, std::string_view text) const;
	void SetTitle(std::string_view path, std::string_view text) const; // of a button or a label
	void SetIcon(std::string_view path, std::string_view url) const;   // an image, or the icon of a button or a label
	void SetVisible(std::string_view path, bool visible) const { Child(path).SetVisible(visible); }
	void SetGrey(std::string_view path, bool grey) const { Child(path).SetGrey(grey); }
	void SetBar(std::string_view path, double value, double max) const;

	// "state" is a controller of this pane, "btn_buy/state" one of a child. The same goes for transitions.
	engine::ui::Controller &Controller(std::string_view path) const;
	void SetPage(std::string_view controller, int page) const { Controller(controller).SetPage(page); }
	void SetPage(std::string_view controller, std::string_view page) const { Controller(controller).SetPage(page); }
	engine::ui::Transition &Transition(std::string_view path) const;

	// Takes the place of what the child did before, so that a row may be filled again and again.
	void OnClick(std::string_view path, std::function<void()> action) const;
	// A row's own click may fill the list anew. A virtual list calls `fill` again as it scrolls: it must not refer to
	// the caller's locals.
	void FillList(std::string_view path, size_t count, std::function<void(int index, Pane row)> fill) const;

protected:
	Pane() = default;

	engine::ui::Component *_content = nullptr; // owned by the toolkit

private:
	engine::ui::Component &OwnerOf(std::string_view path) const;
};

}
