// The two operations that windows offer the tutorial for a button: `Offer("GetGuideBox", FindHook(*this, "btn_box"))`.
#pragma once

#include <any>
#include <string>

#include "engine/ui/root.h"
#include "framework/args.h"
#include "ui/pane.h"

namespace JXLite {

// Answers the child, as an engine::ui::Element *.
inline auto FindHook(const Pane &window, std::string path) {
	return [&window, path](const Args &) { return std::any(&window.Child(path)); };
}

// Clicks it as the player would.
inline auto ClickHook(const Pane &window, std::string path) {
	return [&window, path](const Args &) {
		window.Content().GetRoot().FireClick(window.Child(path));
		return std::any();
	};
}

}
