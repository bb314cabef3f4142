#pragma once

#include <functional>

#include "data/items_struct.h"
#include "ui/base_presenter.h"

namespace Main {

// Stands beside the pointer, describes an item and sells some of it for gold. Arguments: a `std::function<void()>` that
// runs after a sale, and the `ItemsStruct` of what the player holds.
class GoodsTipsPresenter : public JXLite::Window<> {
public:
	GoodsTipsPresenter() : Window("GoodTipsWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnClosed() override { _callback = nullptr; }

	static int SalePrice(const ItemsCfg &item, int count); // rounded up

private:
	void PlaceBesidePointer();
	void OnCountChanged(int delta);
	void Sell();

	ItemsStruct _items;
	int _curCount = 1;
	std::function<void()> _callback;
};

}
