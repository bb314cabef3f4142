#pragma once

#include "ui/base_presenter.h"

namespace Main {

// The guilds: each shows its cards, and an open one can be made the one that the roster shows.
class CardCampPresenter : public JXLite::Window<> {
public:
	CardCampPresenter() : Window("CardCampWin", JXLite::UILayer::TopWin) {}

	void OnCreated() override { CloseOn({"btn_close", "btn_mask"}); }
	void OnOpened(const JXLite::Args &) override { RefreshView(); }

private:
	void RefreshView();
	void OnSwitchBtnClick(int campId);
};

}
