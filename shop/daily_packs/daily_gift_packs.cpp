/*
 * Restocks the three parts of packs and runs the month's reward track, both from saved timestamps.
 * Nothing here runs on its own: UpdateRefreshTime and UpdateRewardProgress compare the saved time
 * with now and catch up when they are called. A paid order comes in through Delivery, which grants
 * the pack and counts the day towards the track; DoDelivery alone grants without counting.
 * ClaimStage then pays out stages against that count of days.
 */
#include "shop/daily_packs/daily_gift_packs.h"

#include "data/player_system_unlock.h"
#include "data/records/local_data_manager.h"
#include "data/records/purchases/gift_pack_data.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "hub/city/city_presenter.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "services/analytics/change_reasons.h"
#include "services/payments/order_ext_data.h"
#include "shop/daily_packs/daily_gift_pack_window.h"
#include "shop/fund/fund_tools.h"
#include "shop/gift_packs/gift_pack_tool.h"
#include "shop/gift_packs/pack_sale.h"
#include "shop/offers/offer_tools.h"
#include "ui/ui_manager.h"

#include <algorithm>

using namespace JXLite;
using namespace std::chrono;
using JXLite::TAEvents::NewResChangeReason::DailyGiftReceive;

namespace Main::DailyGiftPacks {
namespace {

// The shift comes before the cut to days: 20:00 UTC on 3 May is 04:00 on 4 May in UTC+8, so the
// date is the 4th.
sys_days DateOf(int64_t timestamp) {
	return floor<days>(DateTime(seconds(timestamp)) + CommonTools::TableTimeZone);
}

// Undoes the shift of DateOf: 4 May begins at 16:00 UTC on 3 May.
int64_t StartOf(sys_days date) {
	return (DateTime(date) - CommonTools::TableTimeZone).time_since_epoch().count();
}

DailyGiftPackData &Saved() {
	return VadoZavu::DBMgr().Load<DailyGiftPackData>();
}

int LoopOf(DailyGiftPackType part) {
	return PlayerManager::Ins().PlayerData.GetGiftPackLoop(static_cast<int>(part));
}

int64_t NextRefresh(DailyGiftPackType part) {
	const int64_t last = Saved().GetRefreshTimestamp(static_cast<int>(part));
	return part == DailyGiftPackType::DailyGiftPack	   ? GetNextDayZeroTimestamp(last)
		   : part == DailyGiftPackType::WeeklyGiftPack ? GetNextMondayZeroTimestamp(last)
													   : GetNextMonthZeroTimestamp(last);
}

int GetRewardProgressMaxLoop() {
	int highest = 0;
	for (const RechargeAccumulatedCfg &row : VadoZavu::TableMgr().GetTable<RechargeAccumulatedCfg>())
		if (FundTools::GetCurPassLv() >= row.LoopUp)
			highest = std::max(highest, row.Loop);
	return highest;
}

void CountRechargeDay() {
	UpdateRewardProgress(); // a day that was counted into a month gone by would be wiped with it
	DailyGiftPackData &saved = Saved();
	const int64_t now = CommonTools::GetUtcTimeStamp();
	// A day counts once, however many packs are bought on it; 0 stands for no day counted so far.
	if (saved.RechargeTimestamp != 0 && GetNextDayZeroTimestamp(saved.RechargeTimestamp) >= now)
		return;
	saved.AddRechargeDay();
	saved.SetRechargeTimestamp(now);
}

}

int64_t GetNextDayZeroTimestamp(int64_t timestamp) {
	return StartOf(DateOf(timestamp) + days(1));
}

int64_t GetNextMondayZeroTimestamp(int64_t timestamp) {
	// Weekday subtraction gives 0 to 6 days. Starting from tomorrow keeps the result after today:
	// a Monday yields the one 7 days on, a Sunday the next day.
	const sys_days tomorrow = DateOf(timestamp) + days(1);
	return StartOf(tomorrow + (Monday - weekday(tomorrow)));
}

int64_t GetNextMonthZeroTimestamp(int64_t timestamp) {
	const year_month_day date(DateOf(timestamp));
	// Going to the 1st before adding the month avoids dates such as 31 February; December runs on
	// into January of the next year.
	return StartOf(date.year() / date.month() / 1 + months(1));
}

// The packs

void UpdateRefreshTime() {
	PlayerDB &profile = PlayerManager::Ins().PlayerData;
	const int64_t now = CommonTools::GetUtcTimeStamp();
	bool isRestocked = false;
	for (const DailyGiftPackType part : Parts) {
		const int id = static_cast<int>(part);
		// A part without a restock time or a loop starts in loop 1, and its purchase counts are
		// left alone.
		if (Saved().GetRefreshTimestamp(id) == 0 || LoopOf(part) == 0) {
			profile.SetGiftPackLoop(id, 1);
		} else if (NextRefresh(part) < now) {
			profile.AddGiftPackRefreshCount(id);
			profile.SetGiftPackLoop(id, GiftPackTool::GetShopGiftPackMaxLoop(id));
			// After SetGiftPackLoop, because LoopOf now names the loop that is being opened.
			GiftPackTool::GiftTimesReset(id, LoopOf(part));
		} else {
			continue;
		}
		// The time of the restock and not the missed boundary: after five days away the daily part
		// is restocked once.
		Saved().SetRefreshTimestamp(id, now);
		isRestocked = true;
	}
	if (!isRestocked)
		return;
	CityPresenter::RefreshButton(SystemDefine::PlayerSystemUnlock::DailyGiftPack);
	if (auto *window = VadoZavu::UIMgr().GetWindow<DailyGiftPackPresenter>())
		window->RefreshView();
}

int64_t GetPartRemainTime(DailyGiftPackType part) {
	return std::max<int64_t>(NextRefresh(part) - CommonTools::GetUtcTimeStamp(), 0);
}

std::vector<GiftStruct> GetGifts(DailyGiftPackType part) {
	const GiftPackTool::Rows rows = GiftPackTool::GetGiftPackCfgs(static_cast<int>(part), LoopOf(part));
	std::vector<GiftStruct> gifts = GiftPackTool::GetGiftCfg(rows, true, true);
	for (GiftStruct &gift : gifts)
		gift.Reddot = IsFree(*gift.Config) && gift.ResidueNum > 0;
	return gifts;
}

bool IsFree(const ShopGiftPackCfg &pack) {
	return PackSale::PriceKind(pack) == PackSale::ForAdvert;
}

void DoDelivery(const ShopGiftPackCfg &pack) {
	OfferTools::GrantPack(pack, DailyGiftReceive);
}

bool Delivery(const OrderExtData &good) {
	const ShopGiftPackCfg *pack = PackSale::PaidPack(good, good.Number(1));
	if (!pack)
		return false;
	DoDelivery(*pack);
	CountRechargeDay();
	OfferTools::RefreshCityOffers();
	return true;
}

// The track

int64_t UpdateRewardProgress() {
	DailyGiftPackData &saved = Saved();
	const int64_t now = CommonTools::GetUtcTimeStamp();
	if (saved.RewardProgressTimestamp == 0) {
		saved.SetRewardProgressTimestamp(now);
		saved.SetRewardProgressLoop(1);
	} else if (GetNextMonthZeroTimestamp(saved.RewardProgressTimestamp) <= now) {
		saved.SetRewardProgressTimestamp(now);
		saved.ResetRewardCount();
		saved.ResetRechargeDay();
		saved.ResetRechargeTimestamp();
		// Picked at the turn of the month, so a pass level that rises in between doesn't change
		// the stages before the next turn.
		saved.SetRewardProgressLoop(std::max(GetRewardProgressMaxLoop(), 1));
	}
	return GetNextMonthZeroTimestamp(saved.RewardProgressTimestamp) - now;
}

Stages GetRewardProgressCfgs() {
	Stages stages;
	for (const RechargeAccumulatedCfg &row : VadoZavu::TableMgr().GetTable<RechargeAccumulatedCfg>())
		if (row.Loop == Saved().GetRewardProgressLoop())
			stages.push_back(&row);
	return stages;
}

// Before the first stage the bar runs backwards from it, at the pace of the second.
float GetProgress(const Stages &stages, int dayCount) {
	if (stages.size() < 2)
		return !stages.empty() && dayCount >= stages.front()->NeedDay ? 1 : 0;
	// With stages at 3, 7 and 12 days, day 5 stands halfway from the first to the second and gives
	// 1.5; day 1 gives 1 - 0.5 = 0.5; from day 12 on it is 3. NeedDay must rise from stage to
	// stage.
	size_t reached = 0;
	while (reached + 1 < stages.size() && dayCount >= stages[reached + 1]->NeedDay)
		++reached;
	const int from = stages[reached]->NeedDay;
	// Stays 0 at the last stage, and the fraction below then skips the division.
	const int span = reached + 1 < stages.size() ? stages[reached + 1]->NeedDay - from : 0;
	const float fraction = span == 0 ? 0 : static_cast<float>(dayCount - from) / static_cast<float>(span);
	return std::max(static_cast<float>(reached + 1) + fraction, 0.f);
}

bool ClaimStage(int index) {
	const Stages stages = GetRewardProgressCfgs();
	// RewardCount is the index of the next stage to claim, so a repeated or early tap fails; once
	// all are claimed, the size check stops it.
	if (index != Saved().RewardCount || index >= std::ssize(stages))
		return false;
	const RechargeAccumulatedCfg &stage = *stages[static_cast<size_t>(index)];
	if (Saved().RechargeDay < stage.NeedDay)
		return false;
	Saved().AddRewardCount();
	OfferTools::Grant(stage.Reward, DailyGiftReceive);
	return true;
}

// Red dots

bool ShouldShowRedDot(DailyGiftPackType part) {
	const auto isToBeHad = [](const ShopGiftPackCfg *pack) { return IsFree(*pack) && !PackSale::IsSoldOut(*pack); };
	// Loop 0 means that the part was not stocked yet, which shows the dot too.
	return LoopOf(part) == 0 ||
		   std::ranges::any_of(GiftPackTool::GetGiftPackCfgs(static_cast<int>(part), LoopOf(part)), isToBeHad);
}

bool ShouldShowMainRedDot() {
	for (int index = 0; const RechargeAccumulatedCfg *stage : GetRewardProgressCfgs())
		if (index++ >= Saved().RewardCount && Saved().RechargeDay >= stage->NeedDay)
			return true;
	return std::ranges::any_of(Parts, ShouldShowRedDot);
}

}
