// Who hands over which kind of goods.
#include "shop/purchases/replenishment_handler.h"

#include "data/game_config.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "modes/arena/arena_season_pass_manager.h"
#include "modes/chess/chess_vip_window.h"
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

// Goods of a kind that has no line here can't be paid for.
constexpr std::pair<Kind, Delivery> Deliveries[] = {
	{Kind::FirstRecharge, FirstRechargePresenter::Delivery},
	{Kind::MonthCard, MonthCardTool::DeliverDiamondCard},
	{Kind::Fund, FundTools::Delivery},
	{Kind::PigBank, PiggyBankPresenter::Delivery},
	{Kind::Shop, ShopOrders::Delivery},
	{Kind::ActiveSeasonPass, SeasonPass::Delivery},
	{Kind::PushGiftPack, GiftPackPushPresenter::Delivery},
	{Kind::SevenEveningsGift, SevenDayGift::Delivery},
	{Kind::DailyGift, DailyGiftPacks::Delivery},
	{Kind::EndlessGift, EndlessGift::Delivery},
	{Kind::PotatoGift, PotatoGiftPresenter::Delivery},
	{Kind::ChapterAchievement, ChapterAchievementPresenter::Delivery},
	{Kind::ArenaSeasonPass, ArenaSeasonPassManager::Delivery},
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
