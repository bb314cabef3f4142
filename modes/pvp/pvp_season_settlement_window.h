#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Tells in which rank the player ended a season of duels. Its arguments are that season's id and the trophies before
// their reset.
class PvPSeasonSettlementPresenter : public JXLite::Window<> {
public:
	PvPSeasonSettlementPresenter()
		: Window("PvPSeasonSettlementWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override { CloseOn({"btn_mask"}); }
	void OnOpened(const JXLite::Args &args) override;
};

}
