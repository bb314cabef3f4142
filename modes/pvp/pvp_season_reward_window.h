#pragma once

#include "ui/base_presenter.h"

namespace Main {

// What each duel rank is paid at the season's end, the highest first and the player's own marked.
class PvPSeasonRewardPresenter : public JXLite::Window<> {
public:
	PvPSeasonRewardPresenter() : Window("PvPSeasonRewardWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override { CloseOn({"btn_sure", "btn_close", "btn_mask"}); }
	void OnOpened(const JXLite::Args &) override;
};

}
