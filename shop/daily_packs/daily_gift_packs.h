// The packs of the day, the week and the month, and the month's track of days on which one was bought. All of them
// turn over at midnight in UTC+8.
#pragma once

#include <cstdint>
#include <vector>

#include "player/rewards/reward_offers.h"

namespace Main {
struct OrderExtData;
struct RechargeAccumulatedCfg;

enum class DailyGiftPackType { DailyGiftPack = 2, WeeklyGiftPack = 3, MonthlyGiftPack = 4 }; // the column Part
}

namespace Main::DailyGiftPacks {

constexpr DailyGiftPackType Parts[] = {DailyGiftPackType::DailyGiftPack, DailyGiftPackType::WeeklyGiftPack,
									   DailyGiftPackType::MonthlyGiftPack};

int64_t GetNextDayZeroTimestamp(int64_t timestamp);
int64_t GetNextMondayZeroTimestamp(int64_t timestamp);
int64_t GetNextMonthZeroTimestamp(int64_t timestamp);

// The packs
void UpdateRefreshTime();						   // restocks the parts whose boundary lies behind, and shows it
int64_t GetPartRemainTime(DailyGiftPackType part); // seconds; 0 while it waits to be restocked
std::vector<GiftStruct> GetGifts(DailyGiftPackType part);
bool IsFree(const ShopGiftPackCfg &pack); // or for an advert
void DoDelivery(const ShopGiftPackCfg &pack);
bool Delivery(const OrderExtData &good);

// The track
using Stages = std::vector<const RechargeAccumulatedCfg *>;
int64_t UpdateRewardProgress(); // begins a new month when it is due, and answers the seconds left of it
Stages GetRewardProgressCfgs();
float GetProgress(const Stages &stages, int days); // in stages: 1 is the first one
bool ClaimStage(int index);						   // false unless it is reached and the next in order

bool ShouldShowRedDot(DailyGiftPackType part);
bool ShouldShowMainRedDot();

}
