// Rows that every feature leans on: numbers, texts, sounds, effects, items and drops.
#pragma once

#include <boost/describe/class.hpp>

#include <string>
#include <vector>

namespace Main {

// Global numbers by key name; data/global_keys.h has the names.
struct GlobalCfg {
	int ID = 0;
	std::string Key;
	std::vector<std::vector<std::string>> Num;
};
BOOST_DESCRIBE_STRUCT(GlobalCfg, (), (ID, Key, Num))

// Interface texts by key, one column per language.
struct LanguageCfg {
	std::string ID;
	std::string Key;
	std::string Chinese;
	std::string English;
	std::string Thai;
	std::string Indonesian;
};
BOOST_DESCRIBE_STRUCT(LanguageCfg, (), (ID, Key, Chinese, English, Thai, Indonesian))

// Guide texts by key, one column per language.
struct GuideLanguageCfg {
	std::string ID;
	std::string Key;
	std::string Chinese;
	std::string English;
	std::string Thai;
	std::string Indonesian;
};
BOOST_DESCRIBE_STRUCT(GuideLanguageCfg, (), (ID, Key, Chinese, English, Thai, Indonesian))

// Story texts, one column per language.
struct StoryLanguageCfg {
	int ID = 0;
	int StoryID = 0;
	std::string Key;
	std::string Chinese;
	std::string English;
	std::string Thai;
	std::string Indonesian;
};
BOOST_DESCRIBE_STRUCT(StoryLanguageCfg, (), (ID, StoryID, Key, Chinese, English, Thai, Indonesian))

// Task texts, one column per language.
struct TaskLanguageCfg {
	int ID = 0;
	std::string Key;
	std::string Chinese;
	std::string English;
	std::string Thai;
	std::string Indonesian;
};
BOOST_DESCRIBE_STRUCT(TaskLanguageCfg, (), (ID, Key, Chinese, English, Thai, Indonesian))

// Sounds by name with a repeat cool-down.
struct SoundTableCfg {
	std::string ID;
	std::string Name;
	int Cd = 0;
};
BOOST_DESCRIBE_STRUCT(SoundTableCfg, (), (ID, Name, Cd))

// Effect assets by id.
struct EffectCfg {
	int ID = 0;
	std::string Path;
	int Type = 0;
	int IsLoop = 0;
	int IsCommon = 0;
};
BOOST_DESCRIBE_STRUCT(EffectCfg, (), (ID, Path, Type, IsLoop, IsCommon))

// Icon and background per quality.
struct QualityIconCfg {
	int ID = 0;
	std::string TypeIcon;
	std::string TypeBgIcon;
};
BOOST_DESCRIBE_STRUCT(QualityIconCfg, (), (ID, TypeIcon, TypeBgIcon))

// Reward pop-up window and child component names.
struct RewardPopTableCfg {
	int ID = 0;
	std::string Win;
	std::string Child;
};
BOOST_DESCRIBE_STRUCT(RewardPopTableCfg, (), (ID, Win, Child))

// Attribute definitions (key, display, default, range).
struct AttributeCfg {
	int ID = 0;
	std::string Key;
	int EffectId = 0;
	int Flag = 0;
	int IfShow = 0;
	std::vector<int> range;
	int DefaultNumb = 0;
	std::string Icon;
	std::string Text;
	std::string Des;
	int Sort = 0;
};
BOOST_DESCRIBE_STRUCT(AttributeCfg, (), (ID, Key, EffectId, Flag, IfShow, range, DefaultNumb, Icon, Text, Des, Sort))

// Drop-bag rows (bag id, pick mode, content, weight).
struct DropCfg {
	int ID = 0;
	int DropBagId = 0;
	int BagIndex = 0;
	int RandomType = 0;
	int ContentType = 0;
	int ContentId = 0;
	int ContentNum = 0;
	int ContentWeight = 0;
	int Rank = 0;
};
BOOST_DESCRIBE_STRUCT(DropCfg, (),
					  (ID, DropBagId, BagIndex, RandomType, ContentType, ContentId, ContentNum, ContentWeight, Rank))

// Items.
struct ItemsCfg {
	int ID = 0;
	std::string NameKey;
	std::string Icon;
	std::string TipsKey;
	int Type = 0;
	std::vector<int> TypePar;
	float PurchasePrice = 0;
	float SalePrice = 0;
	int Quality = 0;
	int Rarity = 0;
	int Overlay = 0;
	int Sort = 0;
	std::vector<int> Obtain;
	int FirstShow = 0;
};
BOOST_DESCRIBE_STRUCT(ItemsCfg, (),
					  (ID, NameKey, Icon, TipsKey, Type, TypePar, PurchasePrice, SalePrice, Quality, Rarity, Overlay,
					   Sort, Obtain, FirstShow))

// Player level experience and level rewards.
struct PlayerExpCfg {
	int ID = 0;
	int Exp = 0;
	std::vector<std::vector<int>> Reward;
};
BOOST_DESCRIBE_STRUCT(PlayerExpCfg, (), (ID, Exp, Reward))

// Player avatars and their unlock ways.
struct PlayerIconCfg {
	int ID = 0;
	int Type = 0;
	int Order = 0;
	std::string Icon;
	int LockWay = 0;
	int WayParameter = 0;
	std::string LockText;
	int Quality = 0;
};
BOOST_DESCRIBE_STRUCT(PlayerIconCfg, (), (ID, Type, Order, Icon, LockWay, WayParameter, LockText, Quality))

}
