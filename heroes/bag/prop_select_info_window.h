#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Shows what a parcel of choice holds. Arguments: the item, and whether a button leads on to the choosing.
class PropSelectInfoPresenter : public JXLite::Window<> {
public:
	PropSelectInfoPresenter() : Window("PropSelectInfoWin", JXLite::UILayer::RewardWin, JXLite::CacheTime::Max) {}

	void OnCreated() override { CloseOn({"btn_close", "btn_mask"}); }
	void OnOpened(const JXLite::Args &args) override;
};

}
