#pragma once

#include "shop/offers/offer_window.h"

namespace Main {

struct ShopGiftPackCfg;

// One row of the gift-pack table as a pop-up, for money or for an item. Its argument is the row's id; nothing opens it
// yet. The shop's own chapter gifts write other orders, so their money templates can't be paid here.
class ChapterAchievementPresenter : public OfferWindow {
public:
	ChapterAchievementPresenter() : OfferWindow("ChapterAchievementWin", JXLite::UILayer::PopWin) {}

	static bool Delivery(const OrderExtData &good);

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnPaySuccess(const OrderExtData &) override { Close(); }

private:
	void SetView(const ShopGiftPackCfg &pack);
	void Buy(const ShopGiftPackCfg &pack);
	void HideWin();
};

}
