#pragma once

#include "ui/base_presenter.h"

namespace Main {

class CommonRulesView : public JXLite::BaseView {
public:
	void SetUIConfig() override { Use("CommonRulesWin", JXLite::UILayer::TopWin, JXLite::CacheTime::Once); }
	void OnCreated() override;
};

// Shows rules: its arguments are a title and the text, or the text alone.
class CommonRulesPresenter : public JXLite::Window<CommonRulesView> {
public:
	void OnOpened(const JXLite::Args &args) override;
};

}
