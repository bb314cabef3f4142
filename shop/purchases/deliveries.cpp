// Who hands over which kind of goods.
#include "shop/purchases/replenishment_handler.h"

#include "data/game_config.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "modes/chess/chess_vip_window.h"
#include "shop/month_card/month_card_tool.h"
#include "shop/store/shop_orders.h"

namespace Main::ReplenishmentHandler {
namespace {

using Kind = GameConfig::Purchase::Type; // the column ForPart

// A line that is still a comment waits for its feature. Until then its goods can't be paid for.
constexpr std::pair<Kind, Delivery> Deliveries[] = {
	// FirstRecharge
	{Kind::MonthCard, MonthCardTool::DeliverDiamondCard},
	// Fund
	// PigBank
	{Kind::Shop, ShopOrders::Delivery},
	// ActiveSeasonPass
	// PushGiftPack
	// 8, the packs of the seven evenings
	// DailyGift
	// EndlessGift
	// PotatoGift
	// ChapterAchievement
	// ArenaSeasonPass
	{Kind::ADMonthCard, MonthCardTool::DeliverAdCard},
	{Kind::ChessCard, ChessVipPresenter::Delivery},
	{Kind::ShopDailyGift, ShopOrders::Delivery},
};

}

void RegisterReplenishmentFunc() {
	for (const MoneyTemplateCfg &money : JXLite::VadoZavu::TableMgr().GetTable<MoneyTemplateCfg>())
		for (const auto &[kind, delivery] : Deliveries)
			if (money.ForPart == static_cast<int>(kind))
				Register(money.ID, delivery);
}

}
