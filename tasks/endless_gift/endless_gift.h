// The rules of the lamp chain: packs that are taken one after the other, for nothing, for an advert or for money.
#pragma once

#include <vector>

#include "player/rewards/reward_offers.h"

namespace Main {
struct OrderExtData;
}

namespace Main::EndlessGift {

constexpr int ForFree = 2; // a third way in which a step's Price may begin

int GetGiftEndlessStall(); // the step that is next
bool HasFreeStep();
bool CheckCanBuy(const ShopGiftPackCfg &step, bool isShowTip);
void Take(const ShopGiftPackCfg &step); // or tells why not
bool Delivery(const OrderExtData &good);

// The steps as two columns hold them, so that the way winds: 1 2, 4 3, 5 6. A gap is an entry without a row.
std::vector<GiftStruct> GetGiftCfg(int partId);

}
