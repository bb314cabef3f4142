#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Today's slots for chests, as a strip over the hub. A tap on one tells how many are free, and for how long.
class TreasureChestPresenter : public JXLite::Window<> {
public:
	TreasureChestPresenter()
		: Window("TreasureChestWin", JXLite::UILayer::BaseWin, JXLite::CacheTime::Max, JXLite::WindowRole::PartOfHub) {}

	void OnCreated() override;
	void OnSecond() override;
	void RefreshView();
};

// The greeting for a chest that was won.
class TreasureChestDetailPresenter : public JXLite::Window<> {
public:
	TreasureChestDetailPresenter()
		: Window("TreasureChestDetailWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override { CloseOn({"btn_mask"}); }
};

}
