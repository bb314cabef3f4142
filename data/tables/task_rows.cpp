#include "data/tables/task_rows.h"

#include "data/system_define.h"
#include "data/tables/battle_rows.h"
#include "data/tables/game_rules.h"

namespace Main {

std::vector<TableType> TaskTables() {
	return {
		DescribeTable<TaskCfg>({
			Refers(&TaskCfg::TipsLanguage, &TaskLanguageCfg::Key),
		}),
		DescribeTable<TaskComplexCfg>(),
		DescribeTable<TaskDailyWeeklyCfg>({
			Refers<TaskCfg>(&TaskDailyWeeklyCfg::TaskID),
			Refers<ItemsCfg>(&TaskDailyWeeklyCfg::TaskItem, First),
		}),
		DescribeTable<TaskMainCfg>({
			Refers(&TaskMainCfg::SortLanguage, &TaskLanguageCfg::Key),
			Refers(&TaskMainCfg::NameLanguage, &TaskLanguageCfg::Key),
			Refers(&TaskMainCfg::StoryLanguage, &TaskLanguageCfg::Key),
			IsPicture(&TaskMainCfg::Picture),
		}),
		DescribeTable<TaskSevenDayCfg>({
			Refers<TaskCfg>(&TaskSevenDayCfg::TaskID),
			IsDropBag(&TaskSevenDayCfg::TaskDrop),
		}),
		DescribeTable<TaskStageRewardCfg>({
			IsDropBag(&TaskStageRewardCfg::TaskActivityDrop),
		}),
		DescribeTable<CheckInComplexCfg>({
			Refers(&CheckInComplexCfg::GroupID, &CheckInDayCfg::GroupID),
		}),
		DescribeTable<CheckInDayCfg>({
			IsDropBag(&CheckInDayCfg::DayReward),
		}),
		DescribeTable<ActiveCenterCfg>({
			IsText(&ActiveCenterCfg::ActiveName),
			IsText(&ActiveCenterCfg::ActiveDis),
			IsText(&ActiveCenterCfg::ActiveRule),
			IsPicture(&ActiveCenterCfg::ActiveIcon),
			Refers<ItemsCfg>(&ActiveCenterCfg::EndDeleteItem),
		}),
		DescribeTable<ActiveSecretTreasureCfg>(),
		DescribeTable<ActiveSecretTreasureExchangeCfg>(),
		DescribeTable<ActiveTaskCfg>(),
		DescribeTable<ActiveTemplate02Cfg>(),
		DescribeTable<ActiveTemplate02_WaveCfg>(),
		DescribeTable<ActiveTemplate02_WaveRewardCfg>(),
		DescribeTable<ActivityExchangeCfg>({
			Refers<ItemsCfg>(&ActivityExchangeCfg::ExchangeItem, First),
			IsDropBag(&ActivityExchangeCfg::Reward),
		}),
		DescribeTable<SeasonPassCfg>({
			Refers<ItemsCfg>(&SeasonPassCfg::Need, First),
			IsReward(&SeasonPassCfg::Free, First),
			IsReward(&SeasonPassCfg::Base, First),
			IsReward(&SeasonPassCfg::Advanced, First),
		}),
		DescribeTable<EmailCfg>({
			IsText(&EmailCfg::Title),
			IsText(&EmailCfg::Text),
		}),
		DescribeTable<StoryCfg>({
			IsText(&StoryCfg::NameKey),
			IsPicture(&StoryCfg::Character),
			Refers(&StoryCfg::StoryLang, &StoryLanguageCfg::Key),
			Refers<StoryCfg>(&StoryCfg::NextID),
		}),
		DescribeTable<StoryPointCfg>({
			Refers<StoryCfg>(&StoryPointCfg::StoryText),
		}),
		DescribeTable<GuideConfigCfg>({
			Refers<GuideConfigCfg>(&GuideConfigCfg::NextId),
			Refers<StoryCfg>(&GuideConfigCfg::StoryId),
			Refers(&GuideConfigCfg::SpeakLanguage, &GuideLanguageCfg::Key),
			Refers(&GuideConfigCfg::TagLanguage, &GuideLanguageCfg::Key),
		}),
		DescribeTable<SystemUnlockCfg>({
			IsNameOf<SystemDefine::PlayerSystemUnlock>(&SystemUnlockCfg::SystemUnlock),
			IsUnique(&SystemUnlockCfg::SystemUnlock),
			IsText(&SystemUnlockCfg::SystemName),
			IsPicture(&SystemUnlockCfg::Icon),
		}),
		DescribeTable<MapTitleCfg>({
			IsText(&MapTitleCfg::Title),
			IsPicture(&MapTitleCfg::Picture),
			Refers<XLevelCfg>(&MapTitleCfg::leveltype),
		}),
	};
}

}
