// Rows of the competitive modes: arena, PvP, auto-chess, daily challenge and past wars.
#pragma once

#include <boost/describe/class.hpp>

#include <string>
#include <vector>

namespace Main {

// Arena seasons.
struct ArenaSeasonCfg {
	int ID = 0;
	std::string NameKey;
	// Text, while EndTime is a whole number, so the two can't be compared as they stand.
	std::string StartTime;
	int EndTime = 0;
	int ExpItem = 0;
	int ExpLimit = 0;
	std::string ShowCharacterPic;
};
BOOST_DESCRIBE_STRUCT(ArenaSeasonCfg, (), (ID, NameKey, StartTime, EndTime, ExpItem, ExpLimit, ShowCharacterPic))

// Arena battles.
struct ArenaLevelCfg {
	int ID = 0;
	std::string Name;
	int MapID = 0;
	int BossID = 0;
	int FightTime = 0;
	std::vector<int> PartTime;
	std::vector<float> PartBossGrow;
	// Groups of factors, where PartBossGrow has a single list, so one more index is needed to
	// reach a number.
	std::vector<std::vector<float>> PartMonsterGrow;
	std::vector<std::vector<int>> PartBossSkill;
	std::vector<std::vector<int>> HeroTypeWeigh;
	std::vector<std::vector<int>> HeroStarWeight;
};
BOOST_DESCRIBE_STRUCT(ArenaLevelCfg, (),
					  (ID, Name, MapID, BossID, FightTime, PartTime, PartBossGrow, PartMonsterGrow, PartBossSkill,
					   HeroTypeWeigh, HeroStarWeight))

// Arena ranks (trophy road).
struct ArenaRankCfg {
	int ID = 0;
	// Exactly two numbers: the step of the ladder and the part of it. CheckRankPictures builds
	// names from the first alone, so {3, 1} and {3, 2} both need Rank_3_0, rank_banner_3 and
	// rank_title_3.
	std::vector<int> Rank;
	std::string RankPicture;
	int RankType = 0;
	std::string NameKey;
	int UpRank = 0;
	int WinTrophy = 0;
	int LoseTrophy = 0;
	int IsRankDropped = 0;
	// The key of a CardTribeCfg row, not of a HeroCfg row. With 0 the rank refers to no tribe.
	int UnlockHero = 0;
	int DailyReward = 0;
	std::vector<int> DailyRewardNum;
	std::vector<int> BoxReward;
	std::vector<std::vector<int>> BoxRewardNum;
};
BOOST_DESCRIBE_STRUCT(ArenaRankCfg, (),
					  (ID, Rank, RankPicture, RankType, NameKey, UpRank, WinTrophy, LoseTrophy, IsRankDropped,
					   UnlockHero, DailyReward, DailyRewardNum, BoxReward, BoxRewardNum))

// Arena rank and season rewards.
struct ArenaRankRewardCfg {
	int ID = 0;
	int ArenaSeasonID = 0;
	int ArenaRankID = 0;
	// The first number of each group is an item's key: {{101, 5}, {102, 3}} needs items 101 and
	// 102, and the 5 and 3 aren't looked up.
	std::vector<std::vector<int>> RankReward;
	std::vector<std::vector<int>> SeasonReward;
	int SeasonRank = 0;
};
BOOST_DESCRIBE_STRUCT(ArenaRankRewardCfg, (), (ID, ArenaSeasonID, ArenaRankID, RankReward, SeasonReward, SeasonRank))

// Arena challenge-count rewards.
struct ArenaChallengeRewardCfg {
	int ID = 0;
	int ChallengeTimes = 0;
	int Reward = 0;
};
BOOST_DESCRIBE_STRUCT(ArenaChallengeRewardCfg, (), (ID, ChallengeTimes, Reward))

// Arena season pass levels.
struct ArenaSeasonPassCfg {
	// The one text key among the rows in this header; the others have whole numbers. A column that
	// refers to this table by key has to hold text too.
	std::string ID;
	int SeasonId = 0;
	int Level = 0;
	// A single flat group, so the rule on First looks up one item, however long the list is. Free
	// and Base hold several groups, each led by what it gives.
	std::vector<int> Need;
	std::vector<std::vector<int>> Free;
	std::vector<std::vector<int>> Base;
};
BOOST_DESCRIBE_STRUCT(ArenaSeasonPassCfg, (), (ID, SeasonId, Level, Need, Free, Base))

// PvP seasons.
struct PvPSeasonCfg {
	int ID = 0;
	std::string NameKey;
	std::string StartTime;
	int EndTime = 0;
};
BOOST_DESCRIBE_STRUCT(PvPSeasonCfg, (), (ID, NameKey, StartTime, EndTime))

// PvP battles.
struct PvPLevelCfg {
	int ID = 0;
	std::string Name;
	// Spelled differently from ArenaLevelCfg::MapID. The spelling is the column's name, so the two
	// aren't interchangeable.
	int MapId = 0;
	int FightTime = 0;
	std::vector<std::vector<int>> HeroTypeWeigh;
	std::vector<std::vector<int>> HeroStarWeight;
};
BOOST_DESCRIBE_STRUCT(PvPLevelCfg, (), (ID, Name, MapId, FightTime, HeroTypeWeigh, HeroStarWeight))

// PvP ranks.
struct PvPRankCfg {
	int ID = 0;
	std::string NameKey;
	std::string RankColor;
	int StartNumb = 0;
	std::string RankIcon;
	std::vector<float> RankInterval;
	// One drop bag, where ArenaRankRewardCfg::RankReward lists groups led by items. Code that
	// gives out one can't take the other.
	int RankReward = 0;
	int SeasonReward = 0;
	int RankProtect = 0;
	// The key of another row of this same table, or 0 for none.
	int SeasonRank = 0;
};
BOOST_DESCRIBE_STRUCT(PvPRankCfg, (),
					  (ID, NameKey, RankColor, StartNumb, RankIcon, RankInterval, RankReward, SeasonReward, RankProtect,
					   SeasonRank))

// Auto-chess seasons.
struct AutoChessSeasonCfg {
	// The fields match those of ArenaSeasonCfg, but ModeTables has a rule for NameKey alone; the
	// item and the picture are looked up only for the arena.
	int ID = 0;
	std::string NameKey;
	std::string StartTime;
	int EndTime = 0;
	int ExpItem = 0;
	int ExpLimit = 0;
	std::string ShowCharacterPic;
};
BOOST_DESCRIBE_STRUCT(AutoChessSeasonCfg, (), (ID, NameKey, StartTime, EndTime, ExpItem, ExpLimit, ShowCharacterPic))

// Auto-chess areas.
struct AutoChessAreaCfg {
	int ID = 0;
	// Checked as a text in the same way as the NameKey columns, in spite of its name.
	std::string Language;
	std::string Icon;
	int Coordinate = 0;
	int BaseRank = 0;
	std::vector<std::vector<int>> LimitRankPara;
};
BOOST_DESCRIBE_STRUCT(AutoChessAreaCfg, (), (ID, Language, Icon, Coordinate, BaseRank, LimitRankPara))

// Auto-chess ranks and AI settings.
struct AutoChessRankCfg {
	int ID = 0;
	// A single number, unlike the pair in AutoChessRewardCfg::Rank.
	int Rank = 0;
	std::vector<int> WinTrophy;
	std::vector<std::vector<int>> RandomMap;
	std::vector<std::vector<int>> AIRandomHeroWeight;
	std::vector<std::vector<int>> AIRandomMonsterWeight;
	std::vector<std::vector<int>> AIRandomCaptainWeight;
	int IsMatchPlayer = 0;
	std::vector<int> AIHeroLevel;
	std::vector<int> AIMonsterLevel;
	int AICaptainLevel = 0;
	std::vector<int> AICaptainSkillLevel;
	std::vector<std::vector<int>> AIStrategy;
	std::vector<int> RankBox;
	int IsSmoothMerge = 0;
	std::vector<int> AiLuckLevel;
	std::vector<int> LevelUp;
};
BOOST_DESCRIBE_STRUCT(AutoChessRankCfg, (),
					  (ID, Rank, WinTrophy, RandomMap, AIRandomHeroWeight, AIRandomMonsterWeight, AIRandomCaptainWeight,
					   IsMatchPlayer, AIHeroLevel, AIMonsterLevel, AICaptainLevel, AICaptainSkillLevel, AIStrategy,
					   RankBox, IsSmoothMerge, AiLuckLevel, LevelUp))

// Auto-chess ranking rewards.
struct AutoChessRewardCfg {
	int ID = 0;
	// An EChessRankType: 1 for Area, 2 for Global. The default 0 is neither and is refused, so
	// each row has to set it.
	int Group = 0;
	// Two numbers or none: HasLength refuses {5} and {1, 2, 3}, but lets an empty list pass.
	std::vector<int> Rank;
	int Reward = 0;
	int EmailID = 0;
};
BOOST_DESCRIBE_STRUCT(AutoChessRewardCfg, (), (ID, Group, Rank, Reward, EmailID))

// Auto-chess global ranking rewards.
struct AutoChessWorldRankCfg {
	int ID = 0;
	int SeasonReward = 0;
};
BOOST_DESCRIBE_STRUCT(AutoChessWorldRankCfg, (), (ID, SeasonReward))

// Daily challenge.
struct FightDayCfg {
	int ID = 0;
	int Difficulty = 0;
	std::string DifficultyIcon;
	std::string DifficultyBg;
	// The stem of three picture names. With "box" the check asks for box_close, box_on and
	// box_open.
	std::string BoxIcon;
	int WaveID = 0;
	std::vector<int> Score;
	// Each number in each group is a monster's key, as the rule has no First. A count or weight
	// put in here would be looked up as a monster.
	std::vector<std::vector<int>> Monster;
	std::vector<std::vector<int>> Boss;
	std::vector<int> AttributeParameter;
	std::vector<int> BuffGood;
	std::vector<int> BuffBad;
	std::vector<std::vector<int>> ClashSkill;
	float ExpDouble = 0;
	std::vector<int> RewardWave;
	// A list of drop bags, each checked, where the Reward of AutoChessRewardCfg is a single one.
	std::vector<int> Reward;
};
BOOST_DESCRIBE_STRUCT(FightDayCfg, (),
					  (ID, Difficulty, DifficultyIcon, DifficultyBg, BoxIcon, WaveID, Score, Monster, Boss,
					   AttributeParameter, BuffGood, BuffBad, ClashSkill, ExpDouble, RewardWave, Reward))

// Past wars.
struct FightPastChallengeCfg {
	int ID = 0;
	std::string Name;
	std::string LevelDes;
	int LockLv = 0;
	int LevelDiff = 0;
	std::vector<std::string> LevelName;
	std::vector<std::string> LevelBg;
	std::vector<std::string> LevelIcon;
	std::vector<int> FightBg;
	// Groups made up wholly of BattleItemsCfg keys; a 0 among them is skipped.
	std::vector<std::vector<int>> LevelBuff;
	std::vector<std::vector<float>> PowerUp;
	std::vector<int> Wave;
	std::vector<std::vector<int>> Monster;
	std::vector<int> Reward;
	std::vector<int> BossShow;
};
BOOST_DESCRIBE_STRUCT(FightPastChallengeCfg, (),
					  (ID, Name, LevelDes, LockLv, LevelDiff, LevelName, LevelBg, LevelIcon, FightBg, LevelBuff,
					   PowerUp, Wave, Monster, Reward, BossShow))

// Trial tower floors.
struct FightTrialTowerCfg {
	// ModeTables describes this table without rules, so nothing there ties the boss, monster, buff
	// and reward numbers below to rows elsewhere.
	int ID = 0;
	std::vector<float> PowerUp;
	std::vector<int> BossID;
	std::vector<std::vector<int>> MonsterID;
	int WaveID = 0;
	std::vector<int> BuffID;
	int RegularReward = 0;
	int FirstReward = 0;
};
BOOST_DESCRIBE_STRUCT(FightTrialTowerCfg, (),
					  (ID, PowerUp, BossID, MonsterID, WaveID, BuffID, RegularReward, FirstReward))

}
