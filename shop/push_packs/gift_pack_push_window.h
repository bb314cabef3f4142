#pragma once

#include "shop/offers/offer_window.h"

namespace Main {

// One pushed pack, for as long as it is on offer. Its argument is the pack's id.
class GiftPackPushPresenter : public OfferWindow {
public:
	GiftPackPushPresenter() : OfferWindow("GiftPackPushWin", JXLite::UILayer::TopWin, JXLite::CacheTime::Max) {}

	static bool Delivery(const OrderExtData &good); // also for a pack that has ended meanwhile

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnSecond() override;
	void OnPaySuccess(const OrderExtData &) override { Close(); }

private:
	int _id = 0;
};

}
