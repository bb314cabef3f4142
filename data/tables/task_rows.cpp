#include "data/tables/task_rows.h"

#include "data/common_config.h"
#include "data/event_ids.h"
#include "data/player_system_unlock.h"
#include "data/system_define.h"
#include "data/tables/battle_rows.h"
#include "data/tables/game_rules.h"
#include "data/tables/hub_enums.h"
#include "data/task_type.h"

namespace Main {

using namespace SystemDefine::TaskDefine;

std::vector<TableType> TaskTables() {
	return {
		DescribeTable<TaskCfg>({
			Refers(&TaskCfg::TipsLanguage, &TaskLanguageCfg::Key),
			IsValueOf<TaskType>(&TaskCfg::MissionType),
			IsValueOf<TaskInitType>(&TaskCfg::RefreshType),
		}),
		DescribeTable<TaskComplexCfg>(),
		DescribeTable<TaskDailyWeeklyCfg>({
			Refers<TaskCfg>(&TaskDailyWeeklyCfg::TaskID),
			Refers<ItemsCfg>(&TaskDailyWeeklyCfg::TaskItem, First),
			IsValueOf<SubTaskType>(&TaskDailyWeeklyCfg::TaskType),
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
			IsValueOf<SubTaskType>(&TaskStageRewardCfg::TaskType),
		}),
		DescribeTable<CheckInComplexCfg>({
			Refers(&CheckInComplexCfg::GroupID, &CheckInDayCfg::GroupID),
			IsValueOf<DayType>(&CheckInComplexCfg::DayType),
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
			IsValueOf<EActivityType>(&ActiveCenterCfg::ActiveType),
			IsValueOf<CommonConfig::ActiveDefine::ActivePosition>(&ActiveCenterCfg::Position),
		}),
		DescribeTable<ActiveSecretTreasureCfg>(),
		DescribeTable<ActiveSecretTreasureExchangeCfg>(),
		DescribeTable<ActiveTaskCfg>({
			IsValueOf<TaskType>(&ActiveTaskCfg::MissionType),
			IsValueOf<TaskInitType>(&ActiveTaskCfg::RefreshType),
		}),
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
			IsValueOf<StorySide>(&StoryCfg::Position),
		}),
		DescribeTable<StoryPointCfg>({
			Refers<StoryCfg>(&StoryPointCfg::StoryText),
			IsValueOf<EventConfig::StoryTriggerEvent::StoryTriggerType>(&StoryPointCfg::Point),
			IsValueOf<StoryPlay>(&StoryPointCfg::StoryPlay),
		}),
		DescribeTable<GuideConfigCfg>({
			Refers<GuideConfigCfg>(&GuideConfigCfg::NextId),
			Refers<StoryCfg>(&GuideConfigCfg::StoryId),
			Refers(&GuideConfigCfg::SpeakLanguage, &GuideLanguageCfg::Key),
			Refers(&GuideConfigCfg::TagLanguage, &GuideLanguageCfg::Key),
			IsValueOf<GuideType>(&GuideConfigCfg::Type),
			IsValueOf<OutsideTap>(&GuideConfigCfg::ClickMaskType, First),
		}),
		DescribeTable<SystemUnlockCfg>({
			IsNameOf<SystemDefine::PlayerSystemUnlock>(&SystemUnlockCfg::SystemUnlock),
			IsUnique(&SystemUnlockCfg::SystemUnlock),
			IsText(&SystemUnlockCfg::SystemName),
			IsPicture(&SystemUnlockCfg::Icon),
			IsValueOf<SystemDefine::SystemUnlockCondition>(&SystemUnlockCfg::Type1),
			IsValueOf<SystemDefine::SystemUnlockCondition>(&SystemUnlockCfg::Type2),
			IsValueOf<SystemDefine::SystemUnlockCondition>(&SystemUnlockCfg::ShowLockType),
		}),
		DescribeTable<MapTitleCfg>({
			IsText(&MapTitleCfg::Title),
			IsPicture(&MapTitleCfg::Picture),
			Refers<XLevelCfg>(&MapTitleCfg::leveltype),
		}),
	};
}

}
