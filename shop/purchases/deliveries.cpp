// Who hands over which kind of goods.
#include "shop/purchases/replenishment_handler.h"

#include "data/game_config.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "modes/chess/chess_vip_window.h"
#include "shop/month_card/month_card_tool.h"
#include "shop/store/shop_orders.h"
#include "tasks/endless_gift/endless_gift.h"
#include "tasks/season_pass/season_pass.h"
#include "tasks/seven_evenings/seven_day_gift.h"

namespace Main::ReplenishmentHandler {
namespace {

using Kind = GameConfig::Purchase::Type; // the column ForPart
constexpr Kind SevenEveningsGift{8};

// A line that is still a comment waits for its feature. Until then its goods can't be paid for.
constexpr std::pair<Kind, Delivery> Deliveries[] = {
	// FirstRecharge
	{Kind::MonthCard, MonthCardTool::DeliverDiamondCard},
	// Fund
	// PigBank
	{Kind::Shop, ShopOrders::Delivery},
	{Kind::ActiveSeasonPass, SeasonPass::Delivery},
	// PushGiftPack
	{SevenEveningsGift, SevenDayGift::Delivery},
	// DailyGift
	{Kind::EndlessGift, EndlessGift::Delivery},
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
