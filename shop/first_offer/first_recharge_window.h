#pragma once

#include <vector>

#include "data/records/reward_show.h"
#include "shop/offers/offer_window.h"

namespace Main {

struct FirstRechargeCfg;

// The first offers, a tab each. One is sold once, and pays on the day of its purchase and the two after it.
class FirstRechargePresenter : public OfferWindow {
public:
	FirstRechargePresenter() : OfferWindow("FirstChargeWin", JXLite::UILayer::PopWin) {}

	static bool Delivery(const OrderExtData &good); // only opens the days
	static bool CheckPop();							// whether it greets the player
	static bool HasDaysOwed();						// of any pack that was bought, due or not
	static bool HasDayDue();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnPaySuccess(const OrderExtData &) override { RefreshView(); }

private:
	struct Pack {
		const FirstRechargeCfg *row;
		std::vector<std::vector<RewardShow>> days; // as previewed
	};

	void SwitchPriceView(size_t index);
	void OnDayClick(int day);
	void HideWin();

	void RefreshView();
	void SetDay(int day, JXLite::Pane cell);
	const Pack &Shown() const { return _packs[_curIndex]; }

	std::vector<Pack> _packs;
	size_t _curIndex = 0;
};

}
