#pragma once

#include "shop/offers/offer_window.h"

namespace Main {

// The hot potato: sold once, for some hours from the first look at it. No button of the city leads here.
class PotatoGiftPresenter : public OfferWindow {
public:
	PotatoGiftPresenter() : OfferWindow("PotatoGiftWin", JXLite::UILayer::PopWin) {}

	static bool Delivery(const OrderExtData &good); // also after the offer has ended

	void OnCreated() override;
	void OnSecond() override;
	void OnPaySuccess(const OrderExtData &) override { Close(); }
};

}
