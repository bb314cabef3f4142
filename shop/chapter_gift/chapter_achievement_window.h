#pragma once

#include "services/adverts/is_sdk.h"
#include "shop/offers/offer_window.h"

namespace Main {

struct ShopGiftPackCfg;

// One row of the gift-pack table as a pop-up, for money or for an item. Its argument is the row's id; no button leads
// here. The shop's own chapter gifts write other orders, so their money templates can't be paid here.
class ChapterAchievementPresenter : public OfferWindow, public JXLite::IIsRewardedVideo {
public:
	ChapterAchievementPresenter() : OfferWindow("ChapterAchievementWin", JXLite::UILayer::PopWin) {}

	static bool Delivery(const OrderExtData &good);

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnPaySuccess(const OrderExtData &) override { Close(); }
	void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) override { GetReward(); }

private:
	void SetView(const ShopGiftPackCfg &pack);
	void Buy(const ShopGiftPackCfg &pack);
	void GetReward();
	void HideWin();

	const ShopGiftPackCfg *_cfg = nullptr;
};

}
