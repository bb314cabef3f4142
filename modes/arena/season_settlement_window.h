#pragma once

#include "ui/base_presenter.h"

namespace Main {

// The first word on a season that has ended: its best trophies, Args(cups), over a chest that opens at a tap.
class SeasonSettlementPresenter : public JXLite::Window<> {
public:
	SeasonSettlementPresenter() : Window("SeasonSettlementWin", JXLite::UILayer::PopWin) {}

	void OnOpened(const JXLite::Args &args) override;

private:
	engine::Task<> OnOpenClick();
};

}
