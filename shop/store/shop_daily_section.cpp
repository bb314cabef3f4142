// Today's shelves: goods for gold or diamonds, one slot of free diamonds, and gifts for money.
#include "shop/store/shop_window.h"

#include "data/event_ids.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/sound/sound_manager.h"
#include "services/analytics/change_reasons.h"
#include "shop/store/shop_orders.h"
#include "shop/store/shop_pop_window.h"
#include "ui/common/tip_hud_window.h"

using namespace JXLite;
namespace Reason = JXLite::TAEvents::NewResChangeReason;

namespace Main {
namespace {

// The free claim pays this fixed amount, while an advert pays what the slot shows.
constexpr int FreeDiamonds = 30;
constexpr int Bargain = 6; // tenths of the price, from which on the badge is the louder one

// The rewards are described anew: the saved ones speak the language in which they were rolled.
std::vector<DailyShopShow> TodaysSlots(EDailyShopType type) {
	std::vector<DailyShopShow> slots;
	const std::vector<DailyShopItem> &items = ShopManager::Ins().GetDailyShopGoods(type);
	for (int i = 0; i < std::ssize(items); ++i) {
		const DailyShopItem &item = items[i];
		const ShopDayCfg *row = VadoZavu::TableMgr().GetTable<ShopDayCfg>().Find(item.ShopDayId);
		if (!row || item.RewardShows.empty()) {
			Debugger::LogError(LogKey::DEV5, "ShopDayId:商店物品 ID:", item.ShopDayId, " 数据不存在");
			continue;
		}
		const RewardShow &reward = item.RewardShows.front();
		// The place in the saved list is kept because skipped items close the gap: if item 1 of 3
		// lacks its row, the slots lie at 0 and 1 but carry the indices 0 and 2. BuyGoods needs
		// the saved one.
		slots.push_back({RewardTools::GetRewardShowById(reward.Id, reward.Number), item.Discount, row->CurrencyType,
						 row->Price, row->ShopTimes - item.Purchased, row->ShopTimes, i});
	}
	return slots;
}

// Midnight may have passed while the player was being asked.
bool IsStillOffered(const DailyShopShow &asked) {
	// The list is read afresh and everything the player agreed to must match: place, price, reward
	// and amount. The place alone could hold other goods by now.
	return std::ranges::any_of(TodaysSlots(EDailyShopType::DailyShop), [&](const DailyShopShow &slot) {
		return slot.Index == asked.Index && slot.ResiduesTimes > 0 && slot.Cost() == asked.Cost() &&
			   slot.RewardShow.Id == asked.RewardShow.Id && slot.RewardShow.Number == asked.RewardShow.Number;
	});
}

int DiamondAdvertsLeft() {
	return ShopManager::DiamondAdverts - Profile().AdDimondTimes;
}

// The order matters for the diamond slot: it is free until the claims are used up, then costs an
// advert while some are left, and then counts as sold. The slot's own limit goes before all of
// these.
std::string_view StateOf(const DailyShopShow &goods) {
	if (goods.ResiduesTimes < 1)
		return "sold";
	if (goods.CurrencyType != DailyShopShow::Free)
		return "priced";
	if (Profile().FreeDimondTimes < ShopManager::FreeClaims)
		return "free";
	return DiamondAdvertsLeft() > 0 ? "advert" : "sold";
}

void SetCell(Pane cell, const DailyShopShow &slot, std::string_view state, std::function<void()> onClick) {
	cell.SetPage("state", state);
	cell.SetText("text_name", slot.RewardShow.Name);
	RewardTools::SetRewardLabel(cell.Inside("reward"), slot.RewardShow, false);
	// A discount of 7 means that 7 tenths are paid, so the badge reads 30%. It is left out at full
	// price and on cells that are sold, free or for an advert.
	cell.SetVisible("discount", slot.Discount != DailyShopShow::FullPrice && (state == "priced" || state == "gift"));
	cell.SetIcon("loader_discount", slot.Discount <= Bargain ? "shop_sign02" : "shop_sign01");
	cell.SetText("text_discount",
				 fmt::format("[size=30]{}%[size=26] {}", 100 - 10 * slot.Discount, Tr("SHOP_DISCOUNT")));
	// Set again at each refresh, also for a sold cell, so that a reused cell doesn't act for the
	// goods it showed before.
	cell.Content().onClick.Set([isSold = state == "sold", onClick] {
		if (!isSold)
			onClick();
	});
}

}

void ShopPresenter::RefreshDailyGoods() {
	const std::vector<DailyShopShow> slots = TodaysSlots(EDailyShopType::DailyShop);
	FillList("list_daily_goods", slots.size(), [this, slots](int i, Pane cell) {
		const DailyShopShow &slot = slots[i];
		// The handler holds its own copy of the slot as it was drawn. What is bought is therefore
		// what the player saw, and BuyGoods checks it against the present list.
		const auto click =
			slot.CurrencyType == DailyShopShow::Free ? &ShopPresenter::AdBuyGoods : &ShopPresenter::ClickGoods;
		SetCell(cell, slot, StateOf(slot), std::bind_front(click, this, slot));
		cell.SetIcon("loader_currency", RewardTools::IconOf(slot.Cost().Id));
		cell.SetText("text_price", std::to_string(slot.Cost().Num));
		cell.SetText("text_ad_times", fmt::format("{}/{}", DiamondAdvertsLeft(), ShopManager::DiamondAdverts));
	});
	// Only slots that cost neither money nor currency light the dot, not those with a price.
	SetRedDot(Section::DailyShop, std::ranges::any_of(slots, [](const DailyShopShow &slot) {
				  return StateOf(slot) == "free" || StateOf(slot) == "advert";
			  }));
}

void ShopPresenter::RefreshDailyGifts() {
	const std::vector<DailyShopShow> slots = TodaysSlots(EDailyShopType::DailyGift);
	FillList("list_daily_gift", slots.size(), [this, slots](int i, Pane cell) {
		// The price of a gift is a row of money prices, so neither Cost nor StateOf applies here;
		// only the remaining times decide whether it is sold.
		SetCell(cell, slots[i], slots[i].ResiduesTimes < 1 ? "sold" : "gift",
				[this, slot = slots[i]] { ClickGift(slot); });
		cell.SetText("text_price", PayTool::PriceText(slots[i].Price));
	});
}

void ShopPresenter::ClickGoods(const DailyShopShow &slot) {
	Pop().PurchaseConfirm(slot, [this, slot] { BuyGoods(slot); });
}

void ShopPresenter::BuyGoods(const DailyShopShow &asked) {
	// Everything that can refuse comes before the payment, so no gold or diamonds are spent on
	// goods that are gone or can't be granted.
	if (!IsStillOffered(asked) || !ShopOrders::CanGrant(asked.RewardShow))
		return SimTools::ShowStringTipHud("SHOP_GOODS_GONE");
	// The last check and the payment in one: on failure nothing is granted or counted.
	if (!SimDataManager::Ins().ConsumeResItemList({asked.Cost()}, Reason::ShopBuyItemConsume))
		return SimTools::ShowStringTipHud("Tips_item_error_1");
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::ShopBuy);
	ShopOrders::Grant(asked.RewardShow, Reason::ShopBuyItemGet);
	// Counts the purchase under the saved index, from which TodaysSlots works out the times left.
	ShopManager::Ins().BuyGoods(asked.Index, EDailyShopType::DailyShop);
	VadoZavu::EventMgr().SendMessage(EventConfig::OnBuyShopGoods);
}

void ShopPresenter::AdBuyGoods(const DailyShopShow &slot) {
	// Free claims go first and are counted at once. An advert counts and pays only when
	// OfferAdvert calls back, so merely being asked uses up none of them.
	if (Profile().FreeDimondTimes < ShopManager::FreeClaims) {
		Profile().FreeDimondTimes += 1;
		ShopOrders::Grant(RewardTools::GetRewardShowById(GameConfig::Diamond, FreeDiamonds), Reason::ShopFreeDiamond);
		Refresh();
	} else if (DiamondAdvertsLeft() > 0) {
		OfferAdvert("Q3_AD_Tip1", [reward = slot.RewardShow](bool) {
			Profile().AdDimondTimes += 1;
			ShopOrders::Grant(reward, Reason::AdGetGood);
		});
	}
}

void ShopPresenter::ClickGift(const DailyShopShow &slot) {
	const RewardShow &reward = slot.RewardShow;
	// Asked before the player pays, so that no order is opened for a reward that can't be granted.
	// The order carries the index, reward and amount, which describe the gift without this window.
	if (ShopOrders::CanGrant(reward))
		PayTool::Pay(ShopOrders::OrderOf(slot.Price, EPayType::DailyGift, {slot.Index, reward.Id, reward.Number}),
					 *this);
}

}
