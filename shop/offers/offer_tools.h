// What all offers do with their drop bags, and how they keep the city's buttons true.
#pragma once

#include <string_view>
#include <vector>

#include "data/records/reward_show.h"

namespace Main {
struct OrderExtData;
struct ShopGiftPackCfg;
}

namespace Main::OfferTools {

void Grant(int bagId, std::string_view reason); // one roll, boxes opened, shown in the reward list

// Rows of the gift-pack table. Their orders read "money template;pack": see PackSale::PaidPack.
OrderExtData OrderOf(const ShopGiftPackCfg &pack);
void GrantPack(const ShopGiftPackCfg &pack, std::string_view reason); // and counts the purchase

void RefreshCityOffers(); // their column of buttons, if the city is there

}
