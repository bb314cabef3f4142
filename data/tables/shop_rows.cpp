/*
 * Ties the shop's row types to the rules for their content. ShopTables() lists the tables with
 * their rules, and the functions above it judge what a plain column rule can't. Prices need this
 * most: gift packs, currency packs and month cards each encode the kind of price differently, so
 * their three functions aren't interchangeable. What they share is the outcome, a needed row in
 * MoneyTemplateCfg for real money or in ItemsCfg for payment with an item.
 */
#include "data/tables/shop_rows.h"

#include "data/system_define.h"
#include "data/tables/game_rules.h"
#include "data/tables/hub_enums.h"

namespace Main {
namespace {

// The first number is a kind of price or, above Free, an item id. {1, 12} needs money template 12,
// {2001, 50} needs item 2001, and {0, 5} or {2, 0} need no row.
void CheckPackPrice(const ShopGiftPackCfg &row, ContentCheck &check) {
	// The order gives the values 0, 1 and 2 that stand in the table. Free has to stay the highest,
	// because larger numbers are taken for item ids.
	enum { Advert, RealMoney, Free };
	// A price of another length is passed over without a complaint.
	if (row.Price.size() != 2)
		return;
	if (row.Price[0] == RealMoney)
		check.NeedRow<MoneyTemplateCfg>(row.Price[1]);
	else if (row.Price[0] > Free)
		check.NeedRow<ItemsCfg>(row.Price[0]);
}

// Here the length alone tells the kind: {5} is money template 5, while {2001, 100} needs item
// 2001. Other lengths ask for nothing.
void CheckResourcePrice(const ShopResourceCfg &row, ContentCheck &check) {
	if (row.Price.size() == 1)
		check.NeedRow<MoneyTemplateCfg>(row.Price[0]);
	else if (row.Price.size() == 2)
		check.NeedRow<ItemsCfg>(row.Price[0]);
}

// The length tells the kind again, but the id stands second: {0, 5} needs money template 5, and
// {0, 2001, 30} needs item 2001. Other lengths, an empty list among them, are refused.
void CheckCardPrice(const MonthlyCardCfg &row, ContentCheck &check) {
	if (row.PriceId.size() == 2)
		check.NeedRow<MoneyTemplateCfg>(row.PriceId[1]);
	else if (row.PriceId.size() == 3)
		check.NeedRow<ItemsCfg>(row.PriceId[1]);
	else
		check.Refuse("a card has a price");
}

// A chest for the day's slots would be paid for and never open.
void CheckGoods(const ShopDayCfg &row, ContentCheck &check) {
	// Without the drop table there is nothing to compare the goods with.
	const Table<DropCfg> *drops = check.FindTable<DropCfg>();
	if (!drops)
		return;
	// A bag can spread over several rows and isn't the table's key, so the whole table is walked
	// and each offending drop is refused by itself. The lowest chest id is refused too.
	for (const DropCfg &drop : *drops)
		if (drop.DropBagId == row.ShopGoods && drop.ContentId >= GameConfig::IdArea::TreasureChestMin)
			check.Refuse(fmt::format("the shop can't sell {}", drop.ContentId));
}

}

// Tables without rules are listed as well, because TableManager finds a table only through its
// TableType.
std::vector<TableType> ShopTables() {
	return {
		DescribeTable<MoneyTemplateCfg>({
			IsValueOf<GameConfig::Purchase::Type>(&MoneyTemplateCfg::ForPart),
		}),
		DescribeTable<ShopBoxCfg>({
			Refers<ItemsCfg>(&ShopBoxCfg::NormalReward, First),
			IsDropBag(&ShopBoxCfg::BoxReward),
			IsDropBag(&ShopBoxCfg::BoxRewardLast, Second),
			Refers<ItemsCfg>(&ShopBoxCfg::OpenProp),
			IsValueOf<SystemDefine::TreasureBoxType>(&ShopBoxCfg::BoxType),
		}),
		DescribeTable<ShopDayCfg>({
			IsDropBag(&ShopDayCfg::ShopGoods),
			Checked(&ShopDayCfg::ShopGoods, CheckGoods),
			IsValueOf<EDailyShopType>(&ShopDayCfg::ShopCategory),
			IsValueOf<SystemDefine::ShopCurrencyType>(&ShopDayCfg::CurrencyType),
		}),
		DescribeTable<ShopDiscountCfg>(),
		DescribeTable<ShopGiftPackCfg>({
			IsText(&ShopGiftPackCfg::Name),
			IsText(&ShopGiftPackCfg::Discount),
			IsDropBag(&ShopGiftPackCfg::Reward),
			IsPicture(&ShopGiftPackCfg::Bg),
			Checked(&ShopGiftPackCfg::Price, CheckPackPrice),
		}),
		DescribeTable<ShopRankCfg>(),
		DescribeTable<ShopResourceCfg>({
			IsText(&ShopResourceCfg::ResourceName),
			IsPicture(&ShopResourceCfg::ResourceIcon),
			IsReward(&ShopResourceCfg::ResourceNum, First),
			IsReward(&ShopResourceCfg::ExtraReward, First),
			Checked(&ShopResourceCfg::Price, CheckResourcePrice),
			IsValueOf<ShopResType>(&ShopResourceCfg::ShopType),
			IsValueOf<ShopPriceKind>(&ShopResourceCfg::ResourceType),
			IsValueOf<ShopOrders::ExtraType>(&ShopResourceCfg::ExtraType),
		}),
		DescribeTable<FirstRechargeCfg>({
			IsText(&FirstRechargeCfg::Name),
			IsText(&FirstRechargeCfg::Description),
			Refers<MoneyTemplateCfg>(&FirstRechargeCfg::MoneyTemplateId),
			IsDropBag(&FirstRechargeCfg::Reward),
			IsText(&FirstRechargeCfg::Discount),
		}),
		DescribeTable<MonthlyCardCfg>({
			IsText(&MonthlyCardCfg::TitleKey),
			Checked(&MonthlyCardCfg::PriceId, CheckCardPrice),
			Refers<ItemsCfg>(&MonthlyCardCfg::BuyReward, First),
			Refers<ItemsCfg>(&MonthlyCardCfg::DayReward, First),
		}),
		DescribeTable<PiggyBankCfg>({
			Refers<MoneyTemplateCfg>(&PiggyBankCfg::PriceId),
		}),
		DescribeTable<PlayerPayLevelCfg>({
			Refers<PlayerPayLevelCfg>(&PlayerPayLevelCfg::LevelDown),
		}),
		DescribeTable<RechargeAccumulatedCfg>({
			IsDropBag(&RechargeAccumulatedCfg::Reward),
		}),
		DescribeTable<TimeGiftPackCfg>({
			Refers<TimeGiftPackGroupCfg>(&TimeGiftPackCfg::Group),
			IsText(&TimeGiftPackCfg::Name),
			IsPicture(&TimeGiftPackCfg::Icon),
			IsPicture(&TimeGiftPackCfg::Picture),
			Refers<MoneyTemplateCfg>(&TimeGiftPackCfg::RechargeId),
			IsText(&TimeGiftPackCfg::IncomeText),
			IsDropBag(&TimeGiftPackCfg::Award),
		}),
		DescribeTable<TimeGiftPackGroupCfg>({
			IsValueOf<EGiftPackPushCondition>(&TimeGiftPackGroupCfg::Type, First),
		}),
		DescribeTable<TimeGiftPackLevelCfg>({
			Refers<PlayerPayLevelCfg>(&TimeGiftPackLevelCfg::PlayPayLevel),
		}),
		DescribeTable<ActivityFundCfg>({
			Refers<ItemsCfg>(&ActivityFundCfg::Free, First),
			Refers<ItemsCfg>(&ActivityFundCfg::Base, First),
			Refers<ItemsCfg>(&ActivityFundCfg::Advanced, First),
		}),
		DescribeTable<GiftCodeCfg>(),
		DescribeTable<RankBoxCfg>({
			IsText(&RankBoxCfg::BoxName, Second),
			Refers<QualityIconCfg>(&RankBoxCfg::Quality),
			IsPicture(&RankBoxCfg::Icon),
		}),
		DescribeTable<SupplyBoxRandomCfg>(),
		DescribeTable<TowerChestCfg>(),
	};
}

}
