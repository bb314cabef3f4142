#include "data/tables/shop_rows.h"

#include "data/tables/game_rules.h"

namespace Main {
namespace {

void CheckPackPrice(const ShopGiftPackCfg &row, ContentCheck &check) {
	constexpr int realMoney = 1;
	if (row.Price.size() == 2 && row.Price[0] == realMoney)
		check.NeedRow<MoneyTemplateCfg>(row.Price[1]);
}

}

std::vector<TableType> ShopTables() {
	return {
		DescribeTable<MoneyTemplateCfg>(),
		DescribeTable<ShopBoxCfg>({
			Refers<ItemsCfg>(&ShopBoxCfg::NormalReward, First),
			IsDropBag(&ShopBoxCfg::BoxReward),
			IsDropBag(&ShopBoxCfg::BoxRewardLast, Second),
			Refers<ItemsCfg>(&ShopBoxCfg::OpenProp),
		}),
		DescribeTable<ShopDayCfg>({
			IsDropBag(&ShopDayCfg::ShopGoods),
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
		DescribeTable<TimeGiftPackGroupCfg>(),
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
