// What stands on the shelves every day: keys, diamonds, gold, the chest of the player's rank, and the chapters' gifts.
#include "shop/store/shop_window.h"

#include "data/records/purchases/treasure_chest_data.h"
#include "data/tables/shop_rows.h"
#include "engine/ui/list.h"
#include "engine/ui/scroller.h"
#include "heroes/bag/box_reward_window.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/profile/rank_tool.h"
#include "player/rewards/reward_display.h"
#include "player/tools/effect_tools.h"
#include "services/analytics/change_reasons.h"
#include "services/analytics/ta_sdk.h"
#include "shop/gift_packs/gift_pack_tool.h"
#include "shop/gift_packs/pack_sale.h"
#include "shop/store/shop_orders.h"
#include "shop/store/shop_pop_window.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
namespace Reason = JXLite::TAEvents::NewResChangeReason;

namespace Main {
namespace {

using PackSale::ForMoney;
using PackSale::NotForSale;
using ShopOrders::BonusOnce;

bool IsGoldFree() {
	return Profile().FreeGoldTimes < ShopManager::FreeClaims;
}

int GoldAdvertsLeft() {
	return ShopManager::GoldAdverts - Profile().AdGoldTimes;
}

ShopPriceKind PriceKindOf(const ShopResourceCfg &pack) {
	const bool isKey = pack.ShopType == static_cast<int>(ShopResType::Key);
	return isKey ? ShopPriceKind::Money : static_cast<ShopPriceKind>(pack.ResourceType);
}

ItemsStruct ItemPrice(const std::vector<int> &price) {
	return {price.at(0), price.at(1)};
}

void SetPrice(Pane cell, std::string_view state, std::string_view text, std::string_view icon = {}) {
	cell.SetPage("state", state);
	cell.SetText(state == "advert" ? "text_ad_times" : "text_price", text);
	if (!icon.empty())
		cell.SetIcon("loader_currency", icon);
}

void SetItemPrice(Pane cell, const ItemsStruct &price) {
	SetPrice(cell, "priced", std::to_string(price.Num), RewardTools::IconOf(price.Id));
}

void SetPack(Pane cell, const ShopResourceCfg &pack) {
	cell.SetText("text_name", Tr(pack.ResourceName));
	cell.SetIcon("icon", pack.ResourceIcon);
	cell.SetText("text_amount", std::to_string(pack.ResourceNum[1]));
	cell.SetIcon("loader_ware", RewardTools::IconOf(pack.ResourceNum[0]));
	cell.SetPage("bgState", pack.ShopType);
	cell.SetVisible("banner", ShopOrders::HasBonus(pack));
	if (ShopOrders::HasBonus(pack)) {
		cell.SetText("text_first_pay",
					 Tr(pack.ExtraType == BonusOnce ? "ShopDiamond_FirstCharge" : "ShopDiamond_ExtraReward"));
		cell.SetText("text_first_pay_addition", std::to_string(pack.ExtraReward[1]));
	}
	if (PriceKindOf(pack) == ShopPriceKind::Money)
		SetPrice(cell, "gift", PayTool::PriceText(pack.Price.at(0), "$ "));
	else if (PriceKindOf(pack) == ShopPriceKind::Item)
		SetItemPrice(cell, ItemPrice(pack.Price));
	else
		SetPrice(cell, IsGoldFree() ? "free" : "advert",
				 fmt::format("{}/{}", GoldAdvertsLeft(), ShopManager::GoldAdverts));
}

bool PayWithItem(const ShopResourceCfg &pack) {
	if (SimDataManager::Ins().ConsumeResItemList({ItemPrice(pack.Price)}, Reason::ShopBuyItemDiamond))
		return true;
	SimTools::ShowStringTipHud("Tips_item_error_1");
	return false;
}

// The letters inside are opened here as well, so that the player sees who came.
void BuyChest(const ShopResourceCfg &chest) {
	if (!PayWithItem(chest))
		return;
	RewardMap content =
		RewardTools::CalRandomItems(RewardTools::CalRandomItems({{chest.ResourceNum[0], chest.ResourceNum[1]}}));
	RewardTools::ReceiveCommonItemDict(content, Reason::ShopBuyItemDiamond);
	TASDK::Track(TAEvents::ShopDiamondBox, TAParams::ShopDiamondBox{chest.ShopLv}, true);

	const int gold = content[GameConfig::Gold];
	content.erase(GameConfig::Gold);
	auto &opening = VadoZavu::UIMgr().ShowWindow<BoxRewardPresenter>(Args(TreasureChest()));
	opening.SetBox(CommonTools::PrefabPath("chest"));
	opening.SetRewards(gold, RewardTools::CommonItemDict2RewardShowList(content));
}

}

void ShopPresenter::RefreshResGoods(ShopResType type, std::string_view list) {
	const std::vector<const ShopResourceCfg *> packs = ShopManager::GetCfgByType(type);
	FillList(list, packs.size(), [this, packs](int i, Pane cell) {
		SetPack(cell, *packs[i]);
		cell.Content().onClick.Set([this, pack = packs[i]] { OnClickDiamondGoods(*pack); });
	});
	const auto isFree = [](const ShopResourceCfg *pack) { return PriceKindOf(*pack) == ShopPriceKind::Free; };
	if (type == ShopResType::Gold)
		SetRedDot(Section::Gold, IsGoldFree() && std::ranges::any_of(packs, isFree));
}

void ShopPresenter::OnClickDiamondGoods(const ShopResourceCfg &pack) {
	if (PriceKindOf(pack) == ShopPriceKind::Free)
		return ClaimFreeGold(pack);
	if (PriceKindOf(pack) == ShopPriceKind::Money) {
		const EPayType kind = pack.ShopType == static_cast<int>(ShopResType::Key) ? EPayType::Key : EPayType::Diamond;
		return PayTool::Pay(ShopOrders::OrderOf(pack.Price.at(0), kind, {pack.ID}), *this);
	}
	const DailyShopShow offer{.RewardShow = RewardTools::GetRewardShowById(pack.ResourceNum[0], pack.ResourceNum[1]),
							  .CurrencyType = pack.Price.at(0) == GameConfig::Gold ? DailyShopShow::ForGold
																				   : DailyShopShow::ForDiamonds,
							  .Price = pack.Price.at(1)};
	Pop().PurchaseConfirm(offer, [this, &pack] {
		if (PayWithItem(pack))
			ShopOrders::GrantPack(pack, Reason::ShopResource);
		Refresh();
	});
}

void ShopPresenter::ClaimFreeGold(const ShopResourceCfg &pack) {
	if (IsGoldFree()) {
		Profile().FreeGoldTimes += 1;
		ShopOrders::GrantPack(pack, Reason::ShopResource);
		return Refresh();
	}
	if (GoldAdvertsLeft() < 1)
		return SimTools::ShowStringTipHud("ad_no_times");
	TrackClick("ad_click_gold_receive");
	OfferAdvert("Q3_AD_Tip1", [](bool) {
		Profile().AdGoldTimes += 1;
		ShopOrders::Grant(RewardTools::GetRewardShowById(GameConfig::Gold, ShopManager::GetGoldShopNum()),
						  Reason::AdGetGold);
	});
}

void ShopPresenter::RefreshChestShop() {
	const std::vector<const ShopResourceCfg *> chests = ShopManager::GetCfgByType(ShopResType::Chest);
	FillList("chest_list", chests.size(), [chests](int i, Pane cell) {
		const ShopResourceCfg &chest = *chests[i];
		cell.SetText("text_name", Tr(chest.ResourceName));
		cell.SetText("text_rank", Tr(fmt::format("Q3RankBoxRank{}", RankTool::GetRankPre())));
		cell.SetIcon("box_loader", chest.ResourceIcon);
		SetItemPrice(cell, ItemPrice(chest.Price));
		cell.Content().onClick.Set([&chest] { Pop().ChestClick(chest, [&chest] { BuyChest(chest); }); });
	});
}

void ShopPresenter::SetChapterGift() {
	const std::vector<GiftStruct> gifts = GiftPackTool::GetEnableGiftsByType();
	FillList("list_gift", gifts.size(), [this, gifts](int i, Pane page) { ChapterGiftRenderer(page, gifts[i]); });
	SetVisible("com_chapter_gift", !gifts.empty());
	SetPage("btn_chapter/status", gifts.empty() ? "empty" : "plain");
	UpdateChapterScroll();
}

void ShopPresenter::ChapterGiftRenderer(Pane page, const GiftStruct &gift) {
	const ShopGiftPackCfg &row = *gift.Config;
	RewardTools::SetRewardList(page, "list_item", RewardTools::CommonItemDict2RewardShowList(gift.RwdDic));
	page.SetIcon("loader_chapter_gift", row.Bg);
	page.SetText("text_title", Tr(row.Name));
	page.SetText("text_title_discount",
				 fmt::format("[size=50]{}[/size]<br>{}", Tr(row.Discount), Tr("chapter_gift_value")));
	const bool isForMoney = row.Price.at(0) == ForMoney;
	const auto countOf = [](const std::vector<int> &price) {
		return price.empty() ? "" : std::to_string(price.back());
	};
	page.SetTitle("btn_buy", isForMoney ? PayTool::PriceText(row.Price.at(1)) : countOf(row.Price));
	page.SetText("title_old", (isForMoney ? "$" : "") + countOf(row.OldPrice));
	page.OnClick("btn_buy", [this, &row] { BuyChapterGift(row); });
}

void ShopPresenter::UpdateChapterScroll() {
	auto &gifts = Child<engine::ui::List>("list_gift");
	SetVisible("btn_left", gifts.Scrolling().Page() > 0);
	SetVisible("btn_right", gifts.Scrolling().Page() < gifts.Count() - 1);
}

void ShopPresenter::BuyChapterGift(const ShopGiftPackCfg &gift) {
	if (gift.Price.size() < 2 || gift.Price[0] == NotForSale)
		return;
	if (gift.Price[0] <= ForMoney)
		return PayTool::Pay(ShopOrders::OrderOf(gift.Price[1], EPayType::ChapterGift, {gift.ID}), *this);
	if (PopUpTools::PayOrTell(ItemPrice(gift.Price), Reason::ShopBuyItemConsume))
		ShopOrders::GetChapterAchievementReward(gift);
	Refresh();
}

}
