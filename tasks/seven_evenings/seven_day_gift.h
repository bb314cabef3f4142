// Each of the seven evenings offers a pack: for an advert, an item or money. Days count from 1.
#pragma once

#include <cstdint>
#include <optional>

#include "player/rewards/reward_offers.h"

namespace Main {
struct OrderExtData;
}

namespace Main::SevenDayGift {

std::optional<GiftStruct> OfDay(int day);
int64_t SecondsLeft(const ShopGiftPackCfg &pack); // below 1 it has expired

// For red dots
bool HasFreePack(int day);
bool IsUnseen(int day);
bool AsksForALook(int day); // it is free, or was never shown: all that the dot in the city may stand for

void Buy(const GiftStruct &gift); // or tells why not
bool Delivery(const OrderExtData &good);

}
