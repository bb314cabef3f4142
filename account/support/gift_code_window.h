#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Takes a gift code to the server and grants what it is worth. It also shows the way to where new codes turn up.
class GiftCodePresenter : public JXLite::Window<> {
public:
	GiftCodePresenter() : Window("GiftCodeWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override { RefreshDiscardBtn(); }

private:
	void OnSubmitClick(const std::string &code);
	void OnDiscardClick();
	void RefreshDiscardBtn();
};

}
