#pragma once

#include <vector>

#include "data/items_struct.h"
#include "ui/base_presenter.h"

namespace Main {

// The bag: what the player holds besides money and heroes. A tap on a thing explains it.
class BackpackPresenter : public JXLite::Window<> {
public:
	BackpackPresenter() : Window("BackpackWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override { CloseOn({"btn_close", "btn_mask"}); }
	void OnOpened(const JXLite::Args &) override { RefreshView(); }

	static bool GetShowFromType(const ItemsCfg &item);
	static std::vector<ItemsStruct> Slots(); // in their order; what doesn't stack takes one for each piece

private:
	void RefreshView();
	void OnClickItem(const ItemsStruct &item);
};

}
