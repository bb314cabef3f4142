// The two cards that are bought for a time: the diamond card pays every day, the advert card spares the player all
// adverts. What the player holds of them is a deadline each, in the player's record. Their days change at 16:00 UTC.
#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "data/records/reward_show.h"
#include "data/system_define.h"

namespace Main {
struct MonthlyCardCfg;
struct OrderExtData;
}

namespace Main::MonthCardTool {

using SystemDefine::MonthCardDurationType;
using SystemDefine::MonthCardType;

// Rows of the cards' table
constexpr int AD_WEEKLY_CARD_ID = 1, AD_MONTH_CARD_ID = 2, AD_SEASON_CARD_ID = 3;
constexpr int EXCHANGE_CARD_ID = 100;
constexpr int WEEKLY_CARD_ID = 101, MONTH_CARD_ID = 102, SEASON_CARD_ID = 103;

constexpr int64_t WithoutEnd = std::numeric_limits<int64_t>::max(); // as a deadline
constexpr int ExtraCups = 20;

int64_t GetDeadline(MonthCardType kind);   // 0: never held
bool IsMonthCardValid(MonthCardType kind); // still in the second of its deadline

// Offers
const MonthlyCardCfg *GetOffer(MonthCardType kind, MonthCardDurationType duration); // none is without end
std::string GetPriceText(int offerId); // "$4.99". Empty when it isn't sold for money.

// Getting a card. What comes with it is granted; these three also show it.
bool DeliverDiamondCard(const OrderExtData &good); // the order's text is the duration's number
bool DeliverAdCard(const OrderExtData &good);
void Item2MonthCard(int itemId, int count); // one item is both cards
std::vector<RewardShow> AddMonthCard(MonthCardType kind, MonthCardDurationType duration);
void UpdateMonthCardDeadline(MonthCardType kind, int64_t seconds, bool isForever);

// What the diamond card pays by the day
int CheckMonthCardCanReceive();					 // days owed
std::vector<RewardShow> GetDayRewards(int days); // not granted
// Before the card is extended: the days owed, and today if it begins anew. They count as paid from here on.
int SettleDays();
// Once the clock has been set. A card that began on a day yet to come goes on now, with the days that it had left,
// behind those of the card before it, which seemed to have ended. Should that day have come after all, the clock was
// only behind for a while: then it goes on from there.
void SetDiamondCardRight();

// Its perks in battle, five times a day each
bool CheckExtraCupCanReceive();
void UpdateExtraCupReceiveTime();
bool CheckFailedCupProtect();
void UpdateFailedCupProtectTime();

}
