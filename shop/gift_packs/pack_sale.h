// What the packs of the shop, the offers, the seven evenings and the lamp chain share in being sold.
#pragma once

#include <functional>
#include <optional>

namespace Main {
struct OrderExtData;
struct ShopGiftPackCfg;
}

namespace Main::PackSale {

constexpr int ForAdvert = 0, ForMoney = 1, NotForSale = 2; // how a pack's Price begins; above these it is an item

int PriceKind(const ShopGiftPackCfg &pack);
int PriceValue(const ShopGiftPackCfg &pack); // 0 where the row has none
bool IsSoldOut(const ShopGiftPackCfg &pack);
void CountPurchase(const ShopGiftPackCfg &pack);

// The pack that an order names, if its price is the goods that were paid for.
const ShopGiftPackCfg *PaidPack(const OrderExtData &good, std::optional<int> packId);
// `reward` runs when the advert was watched, even if the window that asked has gone by then.
void OfferAdvert(std::function<void()> reward);

}
