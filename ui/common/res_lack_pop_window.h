#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Tells how many of an item are missing, and offers the ways to more. Opened by PopUpTools::CheckResLackPop, with the
// item's id and the missing number.
class ResLackPopPresenter : public JXLite::Window<> {
public:
	ResLackPopPresenter() : Window("ResLackPopWin", JXLite::UILayer::TopWin) {}

	void OnCreated() override { CloseOn({"btn_close"}); }
	void OnOpened(const JXLite::Args &args) override;
};

}
