#include "data/tables/task_rows.h"

#include "data/tables/rules.h"

namespace Main {

using JXLite::DescribeTable;

std::vector<JXLite::TableType> TaskTables() {
	return {
		DescribeTable<TaskCfg>(),
		DescribeTable<TaskComplexCfg>(),
		DescribeTable<TaskDailyWeeklyCfg>(),
		DescribeTable<TaskMainCfg>(),
		DescribeTable<TaskSevenDayCfg>(),
		DescribeTable<TaskStageRewardCfg>(),
		DescribeTable<CheckInComplexCfg>(),
		DescribeTable<CheckInDayCfg>(),
		DescribeTable<ActiveCenterCfg>(),
		DescribeTable<ActiveSecretTreasureCfg>(),
		DescribeTable<ActiveSecretTreasureExchangeCfg>(),
		DescribeTable<ActiveTaskCfg>(),
		DescribeTable<ActiveTemplate02Cfg>(),
		DescribeTable<ActiveTemplate02_WaveCfg>(),
		DescribeTable<ActiveTemplate02_WaveRewardCfg>(),
		DescribeTable<ActivityExchangeCfg>(),
		DescribeTable<SeasonPassCfg>(),
		DescribeTable<EmailCfg>(),
		DescribeTable<StoryCfg>(),
		DescribeTable<StoryPointCfg>(),
		DescribeTable<GuideConfigCfg>(),
		DescribeTable<SystemUnlockCfg>(),
		DescribeTable<MapTitleCfg>(),
	};
}

}
