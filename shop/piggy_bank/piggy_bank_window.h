#pragma once

#include "shop/offers/offer_window.h"

namespace Main {

struct PiggyBankCfg;

// The candle pig of the running round. It closes by itself when the round ends or is bought.
class PiggyBankPresenter : public OfferWindow {
public:
	PiggyBankPresenter() : OfferWindow("PiggyBankWin", JXLite::UILayer::PopWin) {}

	static bool Delivery(const OrderExtData &good);

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnUpdate(float) override { CheckIngState(); }
	void OnPaySuccess(const OrderExtData &) override { Close(); }

private:
	bool CheckIngState();
	void RefreshView(const PiggyBankCfg &pig);
	void OnBuyClick(const PiggyBankCfg &pig);

	bool _isBuyClick = false; // the diamonds then fly out of the pig
};

}
