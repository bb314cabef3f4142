#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Shows rules: its arguments are a title and the text, or the text alone.
class CommonRulesPresenter : public JXLite::Window<> {
public:
	CommonRulesPresenter() : Window("CommonRulesWin", JXLite::UILayer::TopWin) {}

	void OnCreated() override { CloseOn({"btn_sure", "btn_close"}); }
	void OnOpened(const JXLite::Args &args) override;
};

}
