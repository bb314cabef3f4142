#include "data/tables/shop_rows.h"

#include "data/tables/rules.h"

namespace Main {

using JXLite::DescribeTable;

std::vector<JXLite::TableType> ShopTables() {
	return {
		DescribeTable<MoneyTemplateCfg>(),	   DescribeTable<ShopBoxCfg>(),
		DescribeTable<ShopDayCfg>(),		   DescribeTable<ShopDiscountCfg>(),
		DescribeTable<ShopGiftPackCfg>(),	   DescribeTable<ShopRankCfg>(),
		DescribeTable<ShopResourceCfg>(),	   DescribeTable<FirstRechargeCfg>(),
		DescribeTable<MonthlyCardCfg>(),	   DescribeTable<PiggyBankCfg>(),
		DescribeTable<PlayerPayLevelCfg>(),	   DescribeTable<RechargeAccumulatedCfg>(),
		DescribeTable<TimeGiftPackCfg>(),	   DescribeTable<TimeGiftPackGroupCfg>(),
		DescribeTable<TimeGiftPackLevelCfg>(), DescribeTable<ActivityFundCfg>(),
		DescribeTable<GiftCodeCfg>(),		   DescribeTable<RankBoxCfg>(),
		DescribeTable<SupplyBoxRandomCfg>(),   DescribeTable<TowerChestCfg>(),
	};
}

}
