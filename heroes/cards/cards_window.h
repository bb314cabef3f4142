#pragma once

#include "ui/base_presenter.h"

namespace Main {

// The cards of one guild, a `const CardTribeCfg *`. A tap beside a card closes it.
class CardsPresenter : public JXLite::Window<> {
public:
	CardsPresenter() : Window("CardsWin", JXLite::UILayer::TopWin) {}

	void OnCreated() override { CloseOn({"mask", "list"}); }
	void OnOpened(const JXLite::Args &args) override;
};

}
