/*
 * Sells one drop bag for a limited time that starts when the window is first created. Price and
 * bag are read from a global setting at each use, by the display as well as by the delivery.
 * Paying marks the offer as bought before the bag is granted.
 */
#include "shop/potato/potato_gift_window.h"

#include "data/global_keys.h"
#include "hub/city/city_countdowns.h"
#include "player/data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/time/time_tools.h"
#include "services/analytics/change_reasons.h"
#include "shop/offers/offer_tools.h"

using namespace JXLite;

namespace Main {
namespace {

// The setting reads: hours, money template, drop bag.
int MoneyId() {
	return GlobalInt(GameConfig::GlobalConfig::PotatoGift, 0, 1);
}

int BagId() {
	return GlobalInt(GameConfig::GlobalConfig::PotatoGift, 0, 2);
}

}

bool PotatoGiftPresenter::Delivery(const OrderExtData &good) {
	// The order's text is the money template itself, so there is no row to look up; an order
	// without a number never matches.
	if (good.Number() != MoneyId())
		return false;
	PlayerManager::Ins().PlayerData.IsPotatoGiftBuy = 1;
	OfferTools::Grant(BagId(), TAEvents::NewResChangeReason::PotatoGiftReceive);
	return true;
}

void PotatoGiftPresenter::OnCreated() {
	// Later windows keep the first time, or each new look would start the hours again.
	if (PlayerDB &profile = PlayerManager::Ins().PlayerData; profile.PotatoGiftPopTime->empty()) {
		profile.PotatoGiftPopTime = CommonTools::Date2TimeList(TimeManager::GetCurDateTime());
		OfferTools::RefreshCityOffers();
	}
	ShowStars();
	RewardTools::SetRewardList(*this, "list", RewardTools::RollOnce(BagId()));
	SetTitle("btn_buy", PayTool::PriceText(MoneyId()));
	OnClick("btn_buy", [this] { PayTool::Pay({MoneyId(), std::to_string(MoneyId())}, *this); });
	CloseOnceOpen({"btn_close", "btn_mask"});
}

void PotatoGiftPresenter::OnSecond() {
	// With 60 seconds left it shows 59; from 1 downwards the result is 0 and the countdown is
	// hidden.
	const int64_t left = std::max<int64_t>(CityCountdowns::GetPotatoGiftRemainTime() - 1, 0); // this second has begun
	SetVisible("countdown", left > 0);
	SetText("text_content2", CommonTools::GetRemainFormatTime(left) + Tr("Potato_10004"));
}

}
