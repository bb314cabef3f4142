/*
 * Turns drop bags and gift-pack rows into rewards and orders. A pack is paid out through the same
 * grant as a plain bag and then counted, and the order text built here carries the pack's ID
 * through the payment.
 */
#include "shop/offers/offer_tools.h"

#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "hub/city/city_presenter.h"
#include "player/rewards/show_reward.h"
#include "services/payments/order_ext_data.h"
#include "shop/gift_packs/pack_sale.h"
#include "ui/ui_manager.h"

using JXLite::VadoZavu;

namespace Main::OfferTools {

// Not through GetRewardsByBagIDNew, which refuses heroes: the letters in a bag open into them.
void Grant(int bagId, std::string_view reason) {
	SimTools::ShowReward({.RewardDic = RewardTools::CalDropByBagIDNew(bagId), .IsAddRwd = true}, reason);
}

OrderExtData OrderOf(const ShopGiftPackCfg &pack) {
	// The second entry of Price is the money template, and at() throws if the row lacks it.
	// Template 7 and pack 12 give the text "7;12".
	const int moneyId = pack.Price.at(1);
	return {moneyId, fmt::format("{};{}", moneyId, pack.ID)};
}

void GrantPack(const ShopGiftPackCfg &pack, std::string_view reason) {
	Grant(pack.Reward, reason);
	PackSale::CountPurchase(pack);
}

void RefreshCityOffers() {
	if (auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>())
		city->RefreshListBtnShow(ECityListType::Left);
}

}
