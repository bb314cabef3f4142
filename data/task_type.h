// The kinds of tasks. Task.txt and saved records hold their numbers.
#pragma once

#include <boost/describe/enum.hpp>

namespace Main::SystemDefine::TaskDefine {

enum class TaskType {
	Level = 3,
	LevelLayer = 4,
	HeroUpgrade = 5,
	GetItems = 6,
	PowerUpgrade = 7,
	Challenge = 8,
	BuyShopGoods = 11,
	OpenTreasureBox = 12,
	GoldCost = 14,
	DiamondCost = 15,
	KillMonster = 16,
	Login = 17,
	ConsumeTicket = 18,
	WatchAdvertisement = 19,
	HeroUpgradeTimes = 21,
	DailyChallenge = 25,
	PastWars = 32,
	Recharge = 36,
	AllPeriodTask = 37,
	CumulativeRechargeDays = 38,
	Patrol = 39,
	CumulativeHeroLevel = 40,
	ActivateTree = 41,
	FruitAttach = 42,
	FruitCompose = 43,
	HeroCompose = 44,
	HeroCombine = 45
};
BOOST_DESCRIBE_ENUM(TaskType, Level, LevelLayer, HeroUpgrade, GetItems, PowerUpgrade, Challenge, BuyShopGoods,
					OpenTreasureBox, GoldCost, DiamondCost, KillMonster, Login, ConsumeTicket, WatchAdvertisement,
					HeroUpgradeTimes, DailyChallenge, PastWars, Recharge, AllPeriodTask, CumulativeRechargeDays, Patrol,
					CumulativeHeroLevel, ActivateTree, FruitAttach, FruitCompose, HeroCompose, HeroCombine)

}
