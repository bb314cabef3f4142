#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Who can come out of a box of the shop, the best first. The argument is its TreasureBoxType.
class ShopBoxDetailPresenter : public JXLite::Window<> {
public:
	ShopBoxDetailPresenter() : Window("ShopBoxDetailWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override { CloseOn({"btn_close", "btn_mask"}); }
	void OnOpened(const JXLite::Args &args) override;
};

}
