// The two cards that are bought for a time: the diamond card pays every day, the advert card spares the player all
// adverts. What the player holds of them is a deadline each, in the player's record.
#pragma once

#include <string>

#include "data/system_define.h"

namespace Main::MonthCardTool {

constexpr int AD_WEEKLY_CARD_ID = 1; // the cheapest offer of the advert card

bool IsMonthCardValid(SystemDefine::MonthCardType kind); // still in the second of its deadline

// "$4.99" for a row of the cards' table. Empty when it isn't sold for money.
std::string GetPriceText(int offerId);

}
