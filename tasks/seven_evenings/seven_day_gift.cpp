/*
 * Finds a day's pack, tells how long it is on sale, and sells it. A day is turned into a pack
 * category, and the first pack found there stands for the day. Buy picks the way of payment from
 * the price: an item payment grants the reward at once, an advert through a callback, and a money
 * order in Delivery. All three meet in GetReward, which also counts the purchase and has an open
 * window redraw itself.
 */
#include "tasks/seven_evenings/seven_day_gift.h"

#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "player/profile/player_manager.h"
#include "player/rewards/show_reward.h"
#include "player/time/time_manager.h"
#include "services/analytics/ta_sdk.h"
#include "shop/gift_packs/gift_pack_tool.h"
#include "shop/gift_packs/pack_sale.h"
#include "shop/offers/offer_tools.h"
#include "shop/purchases/pay_tool.h"
#include "tasks/seven_evenings/seven_day_window.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

#include <algorithm>

using namespace JXLite;
using namespace Main::PackSale;

namespace Main::SevenDayGift {
namespace {

constexpr int FirstPart = static_cast<int>(CommonDefine::EGiftType::SevenWelfare1);
constexpr const char *Reason = TAEvents::NewResChangeReason::SevenTaskGiftReceive;

// Day 1 is FirstPart itself, so day 3 asks for FirstPart + 2; SecondsLeft reverses this sum.
std::vector<GiftStruct> PacksOf(int day) {
	return GiftPackTool::GetGiftCfg(FirstPart + day - 1, true, true);
}

bool IsFree(const ShopGiftPackCfg &pack) {
	return PriceKind(pack) == ForAdvert || (pack.Price.size() > 1 && PriceValue(pack) == 0);
}

bool WasShown(const GiftStruct &gift) {
	return std::ranges::count(*PlayerManager::Ins().PlayerData.OldGift, gift.Id) > 0;
}

void GetReward(const GiftStruct &gift) {
	SimTools::ShowReward({.RewardDic = gift.RwdDic, .IsAddRwd = true}, Reason, true);
	CountPurchase(*gift.Config);
	TASDK::Track(TAEvents::Task7DayBuy, TAParams::Task7DayBuy{.task7day_giftpack_id = gift.Id}, true);
	// The purchase is counted before this, since UpdateGift looks the pack up anew.
	if (auto *window = VadoZavu::UIMgr().GetWindow<SevenDayTaskPresenter>())
		window->UpdateGift();
}

}

std::optional<GiftStruct> OfDay(int day) {
	const std::vector<GiftStruct> packs = PacksOf(day);
	return packs.empty() ? std::nullopt : std::optional(packs.front());
}

// The end is counted from the start of the first day, not of the pack's own: with a Duration of
// 1440, day 2 ends after 2 * 1440 * 60 = 172800 seconds, so at 90000 there are 82800 left.
int64_t SecondsLeft(const ShopGiftPackCfg &pack) {
	const int64_t day = pack.Part - FirstPart + 1;
	return day * pack.Duration * SecondsPerMinute - PlayerManager::Ins().GetSevenTime().count();
}

bool HasFreePack(int day) {
	return std::ranges::any_of(PacksOf(day),
							   [](const GiftStruct &gift) { return gift.ResidueNum > 0 && IsFree(*gift.Config); });
}

bool IsUnseen(int day) {
	const std::optional<GiftStruct> gift = OfDay(day);
	return gift && !WasShown(*gift);
}

bool AsksForALook(int day) {
	return HasFreePack(day) || IsUnseen(day);
}

void Buy(const GiftStruct &gift) {
	const ShopGiftPackCfg &pack = *gift.Config;
	const int kind = PriceKind(pack), value = PriceValue(pack);
	// Both refusals come before the way of paying is chosen, so they start neither an order nor an
	// advert.
	if (IsSoldOut(pack))
		SimTools::ShowStringTipHud("Tips_times_error_1");
	else if (SecondsLeft(pack) < 1)
		SimTools::ShowStringTipHud("Tips_times_out_1");
	else if (kind == ForMoney)
		PayTool::Pay(OfferTools::OrderOf(pack));
	else if (kind == ForAdvert)
		OfferAdvert([gift] { GetReward(gift); });
	else if (PopUpTools::PayOrTell({kind, value}, Reason))
		GetReward(gift);
}

bool Delivery(const OrderExtData &good) {
	// The pack's id is read only if the order's first number equals its FuncId. Without a pack
	// nothing is granted and the caller gets false.
	const ShopGiftPackCfg *pack = good.Number(0) == good.FuncId ? PaidPack(good, good.Number(1)) : nullptr;
	const std::vector<GiftStruct> gifts =
		pack ? GiftPackTool::GetGiftCfg(GiftPackTool::Rows{pack}, false, false) : std::vector<GiftStruct>();
	if (gifts.empty()) {
		JXLiteLog::LogError("参数错误:", good.Ext);
		return false;
	}
	GetReward(gifts.front());
	return true;
}

}
