#pragma once

#include "services/adverts/is_sdk.h"
#include "shop/daily_packs/daily_gift_packs.h"
#include "shop/offers/offer_window.h"

namespace Main {

// The packs of the day, the week and the month, a tab each, above the month's track.
class DailyGiftPackPresenter : public OfferWindow, public JXLite::IIsRewardedVideo {
public:
	DailyGiftPackPresenter() : OfferWindow("DailyGiftPackWin", JXLite::UILayer::TopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override { OnTagChanged(0); }
	void OnSecond() override;
	void OnPaySuccess(const OrderExtData &) override { RefreshView(); }
	void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool isVip) override;

	void RefreshView();

private:
	void OnTagChanged(size_t tab);
	void OnClickGift(const ShopGiftPackCfg &pack);
	void FreeDailyGift(const ShopGiftPackCfg &pack);
	void OnStageRewardClick(int index, int rewardId);

	void SetGifts();
	void RefreshRewardProgressView();

	size_t _tab = 0;
	const ShopGiftPackCfg *_gift = nullptr; // the one whose advert is running
	int64_t _monthLeft = 0;					// seconds, as shown last
};

}
