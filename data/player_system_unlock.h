// The features that open one after the other, with their buttons in the city. SystemUnlock.txt holds their names, saved
// records their numbers.
#pragma once

#include <boost/describe/enum.hpp>

namespace Main::SystemDefine {

// A number stays with its feature for good, since a saved record would otherwise point to another
// one. A new feature takes the next free number, 35, wherever its button stands.
enum class PlayerSystemUnlock {
	// Zero is a real feature, and also what an empty-initialised variable holds, so it can't stand
	// for "none".
	Task7Day = 0,
	FirstRecharge = 1,
	MonthCard = 2,
	AdMonthCard = 3,
	DailyGiftPack = 4,
	PiggyBank = 5,
	Fund = 6,
	PotatoGift = 7,
	Mail = 8,
	CombatLog = 9,
	Setting = 10,
	Bag = 11,
	CheckIn7 = 12,
	TaskDay = 13,
	AFK = 14,
	GiftPackPush = 15,
	ServerLaunchCarnival = 16,
	TaskWeek = 17,
	Shop = 18,
	FightBoss = 19,
	FightPastChallenge = 20,
	Power = 21,
	FightDay = 22,
	Chip = 23,
	QuickReward = 24,
	BattleActivity = 25,
	RichGame = 26,
	VirusHome = 27,
	DeathChallenge = 28,
	XEquipBox = 29,
	CombatSpeed = 30,
	PVP = 31,
	DivineTree = 32,
	ArenaSeasonPass = 33,
	AutoChess = 34
};
// A feature missing from this list could not be found by its name:
// FromName<PlayerSystemUnlock>("Shop") gives 18 only because Shop stands here.
BOOST_DESCRIBE_ENUM(PlayerSystemUnlock, Task7Day, FirstRecharge, MonthCard, AdMonthCard, DailyGiftPack, PiggyBank, Fund,
					PotatoGift, Mail, CombatLog, Setting, Bag, CheckIn7, TaskDay, AFK, GiftPackPush,
					ServerLaunchCarnival, TaskWeek, Shop, FightBoss, FightPastChallenge, Power, FightDay, Chip,
					QuickReward, BattleActivity, RichGame, VirusHome, DeathChallenge, XEquipBox, CombatSpeed, PVP,
					DivineTree, ArenaSeasonPass, AutoChess)

}
