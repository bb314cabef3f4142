// Rows of tasks, check-in, activities, mail, story, guide and the unlocking of features.
#pragma once

#include <boost/describe/class.hpp>

#include <string>
#include <vector>

namespace Main {

// Task definitions.
struct TaskCfg {
	int ID = 0;
	std::string TipsLanguage;
	int MissionType = 0;
	std::vector<int> Paragram;
	int RefreshType = 0;
};
BOOST_DESCRIBE_STRUCT(TaskCfg, (), (ID, TipsLanguage, MissionType, Paragram, RefreshType))

// Task groups with activity levels and rewards.
struct TaskComplexCfg {
	int ID = 0;
	int TaskType = 0;
	std::vector<std::vector<int>> SubTaskID;
	std::vector<std::vector<int>> ActivenesLv;
	std::vector<int> ActivenesReward;
	std::vector<int> ActivenesRewardIcon;
};
BOOST_DESCRIBE_STRUCT(TaskComplexCfg, (), (ID, TaskType, SubTaskID, ActivenesLv, ActivenesReward, ActivenesRewardIcon))

// Daily and weekly task entries.
struct TaskDailyWeeklyCfg {
	int ID = 0;
	int TaskType = 0;
	int TaskID = 0;
	std::vector<int> TaskItem;
};
BOOST_DESCRIBE_STRUCT(TaskDailyWeeklyCfg, (), (ID, TaskType, TaskID, TaskItem))

// Main-task chapters.
struct TaskMainCfg {
	int ID = 0;
	std::string SortLanguage;
	std::string NameLanguage;
	std::string StoryLanguage;
	std::string Picture;
	std::vector<int> SubtaskID;
	int Reward = 0;
};
BOOST_DESCRIBE_STRUCT(TaskMainCfg, (), (ID, SortLanguage, NameLanguage, StoryLanguage, Picture, SubtaskID, Reward))

// Seven-day task entries.
struct TaskSevenDayCfg {
	int ID = 0;
	int Day = 0;
	int TaskID = 0;
	int TaskDrop = 0;
};
BOOST_DESCRIBE_STRUCT(TaskSevenDayCfg, (), (ID, Day, TaskID, TaskDrop))

// Task activity stage rewards.
struct TaskStageRewardCfg {
	int ID = 0;
	int TaskType = 0;
	std::vector<int> TaskActivityPoint;
	int TaskActivityDrop = 0;
	int TaskActivityIcon = 0;
};
BOOST_DESCRIBE_STRUCT(TaskStageRewardCfg, (), (ID, TaskType, TaskActivityPoint, TaskActivityDrop, TaskActivityIcon))

// Check-in kinds.
struct CheckInComplexCfg {
	int ID = 0;
	int CheckInType = 0;
	int GroupID = 0;
	int DayType = 0;
	int RefreshTime = 0;
};
BOOST_DESCRIBE_STRUCT(CheckInComplexCfg, (), (ID, CheckInType, GroupID, DayType, RefreshTime))

// Check-in day rewards.
struct CheckInDayCfg {
	int ID = 0;
	int GroupID = 0;
	int Loop = 0;
	int DayTime = 0;
	int DayReward = 0;
};
BOOST_DESCRIBE_STRUCT(CheckInDayCfg, (), (ID, GroupID, Loop, DayTime, DayReward))

// Operation activities.
struct ActiveCenterCfg {
	int ID = 0;
	std::string ActiveName;
	std::string ActiveDis;
	std::string ActiveRule;
	std::string ActiveIcon;
	std::string ActiveUI;
	int ActiveType = 0;
	std::vector<int> EndDeleteItem;
	int Position = 0;
	int CountDown = 0;
	std::vector<std::string> GroupPara;
	int RegisterDuration = 0;
	std::string Time;
	int NeedTrophy = 0;
	int Duration = 0;
	int RoundID = 0;
};
BOOST_DESCRIBE_STRUCT(ActiveCenterCfg, (),
					  (ID, ActiveName, ActiveDis, ActiveRule, ActiveIcon, ActiveUI, ActiveType, EndDeleteItem, Position,
					   CountDown, GroupPara, RegisterDuration, Time, NeedTrophy, Duration, RoundID))

// Secret-treasure activity.
struct ActiveSecretTreasureCfg {
	int ID = 0;
	std::vector<std::vector<int>> Consume;
	int FreeTime = 0;
	int TurntableReward = 0;
	int FinalReward = 0;
	int LuckLimit = 0;
	std::vector<std::vector<int>> TotalReward;
	int ExchangeID = 0;
};
BOOST_DESCRIBE_STRUCT(ActiveSecretTreasureCfg, (),
					  (ID, Consume, FreeTime, TurntableReward, FinalReward, LuckLimit, TotalReward, ExchangeID))

// Secret-treasure exchange.
struct ActiveSecretTreasureExchangeCfg {
	int ID = 0;
	int ExchangeID = 0;
	std::vector<int> Reward;
	std::vector<int> Consume;
	int Limit = 0;
};
BOOST_DESCRIBE_STRUCT(ActiveSecretTreasureExchangeCfg, (), (ID, ExchangeID, Reward, Consume, Limit))

// Activity tasks.
struct ActiveTaskCfg {
	int ID = 0;
	int TaskGroupID = 0;
	std::string TipsLanguage;
	int MissionType = 0;
	std::vector<int> Paragram;
	int RefreshType = 0;
	int TaskShowCondition = 0;
	int ConditionParameter = 0;
	int TaskRefresh = 0;
	std::string TaskRefreshIcon;
	int Reward = 0;
};
BOOST_DESCRIBE_STRUCT(ActiveTaskCfg, (),
					  (ID, TaskGroupID, TipsLanguage, MissionType, Paragram, RefreshType, TaskShowCondition,
					   ConditionParameter, TaskRefresh, TaskRefreshIcon, Reward))

// Wave-activity template.
struct ActiveTemplate02Cfg {
	int ID = 0;
	std::vector<std::vector<int>> Consume;
	std::vector<int> GameLoopID;
	std::vector<std::vector<int>> TotalReward;
};
BOOST_DESCRIBE_STRUCT(ActiveTemplate02Cfg, (), (ID, Consume, GameLoopID, TotalReward))

// Wave-activity waves.
struct ActiveTemplate02_WaveCfg {
	int ID = 0;
	int GameLoopID = 0;
	int WaveID = 0;
	int WaveGroupID = 0;
};
BOOST_DESCRIBE_STRUCT(ActiveTemplate02_WaveCfg, (), (ID, GameLoopID, WaveID, WaveGroupID))

// Wave-activity wave rewards.
struct ActiveTemplate02_WaveRewardCfg {
	int ID = 0;
	int WaveGroupID = 0;
	int ItemsID = 0;
	int ItemsNum = 0;
	int LimitNum = 0;
	int Probability = 0;
};
BOOST_DESCRIBE_STRUCT(ActiveTemplate02_WaveRewardCfg, (), (ID, WaveGroupID, ItemsID, ItemsNum, LimitNum, Probability))

// Activity exchanges.
struct ActivityExchangeCfg {
	int Id = 0;
	int Activity = 0;
	std::vector<int> ExchangeItem;
	int Reward = 0;
	int LimitType = 0;
	int Type = 0;
};
BOOST_DESCRIBE_STRUCT(ActivityExchangeCfg, (), (Id, Activity, ExchangeItem, Reward, LimitType, Type))

// Activity season pass levels.
struct SeasonPassCfg {
	std::string ID;
	int SeasonId = 0;
	int Level = 0;
	std::vector<int> Need;
	std::vector<std::vector<int>> Free;
	std::vector<std::vector<int>> Base;
	std::vector<std::vector<int>> Advanced;
};
BOOST_DESCRIBE_STRUCT(SeasonPassCfg, (), (ID, SeasonId, Level, Need, Free, Base, Advanced))

// Mail templates.
struct EmailCfg {
	int ID = 0;
	std::string Title;
	std::string Text;
	int IsForever = 0;
	int ShowTime = 0;
	int CanDelete = 0;
};
BOOST_DESCRIBE_STRUCT(EmailCfg, (), (ID, Title, Text, IsForever, ShowTime, CanDelete))

// Story lines.
struct StoryCfg {
	int ID = 0;
	std::string NameKey;
	std::string Character;
	int Position = 0;
	std::string StoryLang;
	int NextID = 0;
};
BOOST_DESCRIBE_STRUCT(StoryCfg, (), (ID, NameKey, Character, Position, StoryLang, NextID))

// Story trigger points.
struct StoryPointCfg {
	int ID = 0;
	int Point = 0;
	std::vector<int> StoryNum;
	int StoryPlay = 0;
	int StoryText = 0;
};
BOOST_DESCRIBE_STRUCT(StoryPointCfg, (), (ID, Point, StoryNum, StoryPlay, StoryText))

// Tutorial guide steps.
struct GuideConfigCfg {
	int ID = 0;
	int NextId = 0;
	int TAId = 0;
	int Type = 0;
	int StoryId = 0;
	int IsMask = 0;
	std::string GuideWin;
	std::string GetGuideObjFun;
	std::string GuideCallback;
	std::vector<int> ClickMaskType;
	int GuideWidth = 0;
	int GuideHeight = 0;
	int GuideAngle = 0;
	std::vector<float> GuidePos;
	std::string SpeakLanguage;
	std::string TagLanguage;
	int ArrowDir = 0;
	int IsHideHand = 0;
};
BOOST_DESCRIBE_STRUCT(GuideConfigCfg, (),
					  (ID, NextId, TAId, Type, StoryId, IsMask, GuideWin, GetGuideObjFun, GuideCallback, ClickMaskType,
					   GuideWidth, GuideHeight, GuideAngle, GuidePos, SpeakLanguage, TagLanguage, ArrowDir, IsHideHand))

// Feature unlock rules.
struct SystemUnlockCfg {
	int ID = 0;
	std::string SystemUnlock;
	std::string SystemName;
	int Type1 = 0;
	int Pram1 = 0;
	int Type2 = 0;
	int Pram2 = 0;
	int ShowLockType = 0;
	int ShowLockPram = 0;
	std::string Icon;
	std::string FlyToCityBtn;
	int IsPopView = 0;
};
BOOST_DESCRIBE_STRUCT(SystemUnlockCfg, (),
					  (ID, SystemUnlock, SystemName, Type1, Pram1, Type2, Pram2, ShowLockType, ShowLockPram, Icon,
					   FlyToCityBtn, IsPopView))

// Campaign chapters (title, picture, level types, reward).
struct MapTitleCfg {
	int ID = 0;
	std::string Title;
	std::string Picture;
	std::vector<int> leveltype;
	int LevelReward = 0;
};
BOOST_DESCRIBE_STRUCT(MapTitleCfg, (), (ID, Title, Picture, leveltype, LevelReward))

}
