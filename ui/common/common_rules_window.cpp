#include "ui/common/common_rules_window.h"

namespace Main {

void CommonRulesPresenter::OnOpened(const JXLite::Args &args) {
	const bool hasTitle = args.Count() > 1;
	SetText("title_top", hasTitle ? args.Get<std::string>(0) : "");
	SetText("com_rule/des", args.Get<std::string>(hasTitle ? 1 : 0));
}

}
