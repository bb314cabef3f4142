/*
 * Shows one gift-pack row as a pop-up and sells it for money or for an item. OnOpened looks the
 * row up, keeps it in _cfg, fills the view and binds the buy button to Buy. From there the two
 * kinds part: money goes out as an order, which the static Delivery grants from the order's data
 * without needing a window, while an item is paid on the spot and GetReward grants the row in
 * _cfg.
 */
#include "shop/chapter_gift/chapter_achievement_window.h"

#include "data/game_config.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "hub/tabs/main_tag_window.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "services/analytics/change_reasons.h"
#include "shop/gift_packs/pack_sale.h"
#include "shop/offers/offer_tools.h"
#include "ui/common/pop_up_tools.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using JXLite::TAEvents::NewResChangeReason::ChapterAchievementReceive;

namespace Main {
namespace {

using PackSale::NotForSale;

// Price[0] tells the kind: below NotForSale is money, equal to it is not sold, above it is an
// item's id. Price[1] is then a money template or an amount of that item.
bool CostsMoney(const ShopGiftPackCfg &pack) {
	return pack.Price[0] < NotForSale;
}

bool IsDeliveredHere(int moneyId) {
	const auto *money = VadoZavu::TableMgr().GetTableData<MoneyTemplateCfg>(moneyId);
	return money && money->ForPart == static_cast<int>(GameConfig::Purchase::Type::ChapterAchievement);
}

// OldPrice keeps the money figure first and the item figure second; a column too short for the
// kind gives an empty text, which hides the old price.
std::string OldPriceText(const ShopGiftPackCfg &pack) {
	const size_t place = CostsMoney(pack) ? 0 : 1;
	const std::string_view sign = CostsMoney(pack) ? GameConfig::Purchase::CurrencySymbol : "";
	return place < pack.OldPrice.size() ? fmt::format("{}{}", sign, pack.OldPrice[place]) : "";
}

}

bool ChapterAchievementPresenter::Delivery(const OrderExtData &good) {
	const ShopGiftPackCfg *pack = PackSale::PaidPack(good, good.Number(1));
	if (pack)
		OfferTools::GrantPack(*pack, ChapterAchievementReceive);
	return pack != nullptr;
}

void ChapterAchievementPresenter::OnCreated() {
	ShowStars();
	for (const char *button : {"btn_close", "btn_mask"})
		OnClickOnceOpen(button, [this] { HideWin(); });
}

void ChapterAchievementPresenter::OnOpened(const Args &args) {
	const auto *pack = VadoZavu::TableMgr().GetTable<ShopGiftPackCfg>().Find(args.Get<int>(0));
	// SetView and Buy read Price[0] and Price[1] unchecked, so a shorter row must not get past
	// here.
	if (!pack || pack->Price.size() < 2)
		return Close();
	_cfg = pack;
	SetView(*pack);
	OnClick("btn_buy", [this, pack] { Buy(*pack); });
	PlayerManager::Ins().PlayerData.ChapterAchievement.Edit([pack](auto &opened) { opened.push_back(pack->ID); });
}

void ChapterAchievementPresenter::SetView(const ShopGiftPackCfg &pack) {
	SetText("text_title", Tr(pack.Name));
	SetText("text_title_discount", pack.Discount.empty() ? "" : Tr(pack.Discount));
	SetVisible("seal", !pack.Discount.empty());
	if (!pack.Bg.empty())
		SetIcon("bg", pack.Bg);
	RewardTools::SetRewardList(*this, "reward_list", RewardTools::RollOnce(pack.Reward));

	const bool costsAnItem = pack.Price[0] > NotForSale;
	SetTitle("btn_buy", CostsMoney(pack) ? PayTool::PriceText(pack.Price[1]) : std::to_string(pack.Price[1]));
	SetVisible("btn_buy/icon", costsAnItem);
	if (costsAnItem)
		SetIcon("btn_buy", RewardTools::IconOf(pack.Price[0]));
	SetText("title_old", OldPriceText(pack));
	SetVisible("old_price", !OldPriceText(pack).empty());
}

void ChapterAchievementPresenter::Buy(const ShopGiftPackCfg &pack) {
	const int kind = pack.Price[0], value = pack.Price[1];
	if (kind == NotForSale)
		return;
	// Asked before Pay, so that no order goes out on a money template whose ForPart names another
	// part.
	if (CostsMoney(pack) && !IsDeliveredHere(value))
		return JXLiteLog::LogError("Gift pack ", pack.ID, " is priced for another window");
	if (CostsMoney(pack))
		return PayTool::Pay(OfferTools::OrderOf(pack), *this);
	if (PopUpTools::PayOrTell({kind, value}, ChapterAchievementReceive))
		GetReward();
}

void ChapterAchievementPresenter::GetReward() {
	// _cfg stays null until OnOpened has accepted a row; a rewarded advert ends here as well.
	if (_cfg)
		OfferTools::GrantPack(*_cfg, ChapterAchievementReceive);
	Close();
}

void ChapterAchievementPresenter::HideWin() {
	const auto *tabs = VadoZavu::UIMgr().GetWindow<MainTagPresenter>();
	// Without the hub window or its btn1 there is no target, and FlyAway gets an empty optional.
	const engine::ui::Element *shop = tabs ? tabs->GetObjectWithName("btn1") : nullptr;
	FlyAway("com_act", shop ? std::optional(shop->RootArea().Center()) : std::nullopt);
}

}
