// Who hands over which kind of goods.
#include "shop/purchases/replenishment_handler.h"

#include "data/game_config.h"
#include "data/records/hub/operation_activity_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/modes/competitive_data.h"
#include "data/records/progress/items_data.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "modes/arena/arena_season_pass_manager.h"
#include "modes/chess/chess_vip_window.h"
#include "player/profile/player_db.h"
#include "shop/chapter_gift/chapter_achievement_window.h"
#include "shop/daily_packs/daily_gift_packs.h"
#include "shop/first_offer/first_recharge_window.h"
#include "shop/fund/fund_tools.h"
#include "shop/month_card/month_card_tool.h"
#include "shop/piggy_bank/piggy_bank_window.h"
#include "shop/potato/potato_gift_window.h"
#include "shop/push_packs/gift_pack_push_window.h"
#include "shop/store/shop_orders.h"
#include "tasks/endless_gift/endless_gift.h"
#include "tasks/season_pass/season_pass.h"
#include "tasks/seven_evenings/seven_day_gift.h"

namespace Main::ReplenishmentHandler {
namespace {

using Kind = GameConfig::Purchase::Type; // the column ForPart

// The table below is constexpr, while a record can only be loaded at run time. The table therefore
// holds the address of this function, which loads the record whenever the list is needed.
template <class Record> Property<std::vector<std::string>> &In() {
	return JXLite::VadoZavu::DBMgr().Load<Record>().PaidOrders;
}

// Each with the record in which its goods lie, or the dearest of them. Goods of a kind that has no line here can't be
// paid for.
constexpr struct {
	// Give each kind one line only: a second would register the same money templates again, which
	// is refused with an error in the log.
	Kind kind;
	// Returns false for goods it doesn't recognise, and then no receipt is written. One function
	// may serve several kinds, as the shop's does for Shop and ShopDailyGift.
	Delivery deliver;
	// Receipts must share the record of the goods, so that both are lost together. If they lay
	// elsewhere, a receipt could survive its goods, and the order would count as handed over and
	// not be delivered again.
	PaidOrders orders;
} Deliveries[] = {
	{Kind::FirstRecharge, FirstRechargePresenter::Delivery, In<PlayerDB>},
	{Kind::MonthCard, MonthCardTool::DeliverDiamondCard, In<PlayerDB>},
	{Kind::Fund, FundTools::Delivery, In<PlayerDB>},
	{Kind::PigBank, PiggyBankPresenter::Delivery, In<ItemsData>},
	{Kind::Shop, ShopOrders::Delivery, In<ItemsData>},
	{Kind::ActiveSeasonPass, SeasonPass::Delivery, In<ActiveSeasonPassData>},
	{Kind::PushGiftPack, GiftPackPushPresenter::Delivery, In<ItemsData>},
	{Kind::SevenEveningsGift, SevenDayGift::Delivery, In<ItemsData>},
	{Kind::DailyGift, DailyGiftPacks::Delivery, In<ItemsData>},
	{Kind::EndlessGift, EndlessGift::Delivery, In<ItemsData>},
	{Kind::PotatoGift, PotatoGiftPresenter::Delivery, In<ItemsData>},
	{Kind::ChapterAchievement, ChapterAchievementPresenter::Delivery, In<ItemsData>},
	{Kind::ArenaSeasonPass, ArenaSeasonPassManager::Delivery, In<ArenaSeasonPassData>},
	{Kind::ADMonthCard, MonthCardTool::DeliverAdCard, In<PlayerDB>},
	{Kind::ChessCard, ChessVipPresenter::Delivery, In<PlayerDB>},
	{Kind::ShopDailyGift, ShopOrders::Delivery, In<ItemsData>},
};

}

// Has to run before the first payment or redelivery, since both ask the registry whether goods can
// be delivered.
void RegisterReplenishmentFunc() {
	// Orders name a money template, not a kind, so the kinds are spread over the templates here.
	// If templates 5 and 6 both have the ForPart of Fund, both get the fund's delivery.
	for (const MoneyTemplateCfg &money : JXLite::VadoZavu::TableMgr().GetTable<MoneyTemplateCfg>())
		for (const auto &[kind, deliver, orders] : Deliveries)
			if (money.ForPart == static_cast<int>(kind))
				Register(money.ID, deliver, orders);
}

}
