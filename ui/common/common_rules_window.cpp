#include "ui/common/common_rules_window.h"

namespace Main {

void CommonRulesView::OnCreated() {
	for (const char *button : {"action/btn_sure", "action/btn_close"})
		OnClick(button, [this] { Close(); });
}

void CommonRulesPresenter::OnOpened(const JXLite::Args &args) {
	const bool hasTitle = args.Count() > 1;
	View().SetText("action/title_top", hasTitle ? args.Get<std::string>(0) : "");
	View().SetText("action/com_rule/des", args.Get<std::string>(hasTitle ? 1 : 0));
}

}
