#pragma once

#include "ui/base_presenter.h"

namespace Main {

// One card, large. Its argument is a `const CardCfg *`.
class CardPresenter : public JXLite::Window<> {
public:
	CardPresenter() : Window("CardWin", JXLite::UILayer::TopWin) {}

	void OnCreated() override { CloseOn({"mask"}); }
	void OnOpened(const JXLite::Args &args) override;
};

}
