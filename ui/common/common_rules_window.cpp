#include "ui/common/common_rules_window.h"

#include <algorithm>

namespace Main {

void CommonRulesPresenter::OnOpened(const JXLite::Args &args) {
	const bool hasTitle = args.Count() > 1;
	SetText("title_top", hasTitle ? args.Get<std::string>(0) : "");
	SetText("com_rule/des", args.Get<std::string>(hasTitle ? 1 : 0));

	// A few words lie on a small sheet; on the largest, they scroll.
	constexpr float margins = 108, smallest = 320, largest = 712;
	engine::ui::Element &text = Child("com_rule/des");
	const float height = text.NaturalSize({Child("com_rule").Width(), -1}).y;
	Child("sheet").SetHeight(std::clamp(height + margins, smallest, largest));
}

}
