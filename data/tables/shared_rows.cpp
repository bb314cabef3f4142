#include "data/tables/shared_rows.h"

#include "data/tables/rules.h"

namespace Main {

using JXLite::DescribeTable;

std::vector<JXLite::TableType> SharedTables() {
	return {
		DescribeTable<GlobalCfg>(),		   DescribeTable<LanguageCfg>(),	 DescribeTable<GuideLanguageCfg>(),
		DescribeTable<StoryLanguageCfg>(), DescribeTable<TaskLanguageCfg>(), DescribeTable<SoundTableCfg>(),
		DescribeTable<EffectCfg>(),		   DescribeTable<QualityIconCfg>(),	 DescribeTable<RewardPopTableCfg>(),
		DescribeTable<AttributeCfg>(),	   DescribeTable<DropCfg>(),		 DescribeTable<ItemsCfg>(),
		DescribeTable<PlayerExpCfg>(),	   DescribeTable<PlayerIconCfg>(),
	};
}

}
