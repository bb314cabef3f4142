// Enumerations that several features share. Tables and saved records hold their numbers. Where a table holds them or
// their names, the enumeration is described, so that the content check and data/enum_names.h know the values.
#pragma once

#include <boost/describe/enum.hpp>

#include <string_view>

namespace Main::SystemDefine {

// These two grow with the game. Their values stand in headers of their own, included only where one is named, so that
// a new one rebuilds little.
enum class PlayerSystemUnlock; // data/player_system_unlock.h
namespace TaskDefine {
// A scoped enumeration rests on int unless told otherwise, so this line is enough to declare
// fields and parameters of the type. Naming one of its values needs the header.
enum class TaskType; // data/task_type.h
}

namespace DailyChallenge {
enum class Difficulty { Default = 0, Normal = 1, Hard = 2, Nightmare = 3 };
// Default stays out of the description, so whatever works from it knows 1 to 3 but not 0.
BOOST_DESCRIBE_ENUM(Difficulty, Normal, Hard, Nightmare)
}

// Hero is 0 and Item is 1 here, while RewardType below has them the other way round. A number cast
// from one to the other would turn heroes into items.
enum class MixType { Hero = 0, Item = 1 };

// Counted from 1, so a quality left at 0 matches no value.
enum class EQuality { Gray = 1, Green = 2, Blue = 3, Purple = 4, Gold = 5, Red = 6 };

namespace TaskDefine {
// The numbers jump from 5 to 33, so they can't serve as an index or as a count of the kinds.
enum class SubTaskType {
	MainTask = 0,
	DailyTask = 1,
	WeeklyTask = 2,
	SevenDayTask = 3,
	RichTempleTask = 4,
	Carnival = 5,
	SevenDayWelfare = 33
};
BOOST_DESCRIBE_ENUM(SubTaskType, MainTask, DailyTask, WeeklyTask, SevenDayTask, RichTempleTask, Carnival,
					SevenDayWelfare)

enum class State { Skip = 1, Completed = 2, Receive = 3 };

// Not interchangeable with State: Completed is 2 there and 1 here, and Receive is 3 there and 4
// here.
enum class ShowState { Completed = 1, UnCompleted = 2, Lock = 3, Receive = 4 };

enum class TaskInitType { AllTime = 1, Start = 2, Intraday = 3 };
BOOST_DESCRIBE_ENUM(TaskInitType, AllTime, Start, Intraday)

enum class TaskBoxState { Opened = 1, Available = 2, Deficiency = 3 };
}

// The numbers form two runs, 0 to 4 and 101 to 109. Any is described with the rest, so 0 is a
// known value.
enum class TreasureBoxType {
	Any = 0,
	Normal = 1,
	Superior = 2,
	Pet = 3,
	SuperiorPet = 4,
	DEF = 101,
	ATK = 102,
	DEF_S = 103,
	ATK_S = 104,
	DEF_N = 105,
	ATK_N = 106,
	Merge_S = 107,
	Merge_Superior = 108,
	Merge_Normal = 109
};
BOOST_DESCRIBE_ENUM(TreasureBoxType, Any, Normal, Superior, Pet, SuperiorPet, DEF, ATK, DEF_S, ATK_S, DEF_N, ATK_N,
					Merge_S, Merge_Superior, Merge_Normal)

enum class ADType {
	Patrol = 100,
	NormalDef = 201,
	SuperiorDef = 202,
	NormalAtk = 203,
	SuperiorAtk = 204,
	QuickReward = 300,
	TrialTimes = 400,
	TrialSweep = 401,
	ReviveType = 900,
	RefreshSkill = 901,
	RichFreeGift = 1000,
	CarnivalFreeGift = 1001,
	SevenFreeGift = 1002,
	FirstRecharge = 2000,
	PigBank = 2001,
	SeasonPass = 2010,
	ShopRes = 2020,
	GiftPush = 3000
};

enum class ShopCurrencyType { Advertising = 0, Gold = 1, Diamond = 2, Pay = 3 };
// Advertising is described too, so a currency left at 0 reads as a known value and not as an unset
// one.
BOOST_DESCRIBE_ENUM(ShopCurrencyType, Advertising, Gold, Diamond, Pay)

enum class OpenSimState {
	Default = 0,
	TechWin = 1,
	DailyChallenge = 2,
	Trial = 3,
	PastWars = 4,
	Relic = 5,
	BattleActivity = 6,
	VirusHome = 7,
	Hero = 8,
	PVP = 9,
	AutoChess = 10
};

enum class SystemUnlockCondition { Default = 0, PassLv = 1, Build = 2, PlayerLv = 3, Trophies = 4 };
// Unlike Difficulty, this description includes Default, so 0 is known here.
BOOST_DESCRIBE_ENUM(SystemUnlockCondition, Default, PassLv, Build, PlayerLv, Trophies)

enum class ResSkipType { ShopDiamond = 1, ShopGold = 2, ShopKey = 3 };
BOOST_DESCRIBE_ENUM(ResSkipType, ShopDiamond, ShopGold, ShopKey)

enum class EMainBtnTag { Shop = 1, Equip = 2, Combat = 3, Chess = 4, Temp2 = 5 };

// The three sets of city buttons share one run of numbers without overlap: 0 to 7 here, 8 to 10 at
// the top right and 11 to 14 on the right. A new button must take a number that none of the three
// has.
enum class ECityLeftBtn {
	Task7Day = 0,
	FirstRecharge = 1,
	MonthCard = 2,
	AdMonthCard = 3,
	DailyGiftPack = 4,
	PiggyBank = 5,
	Fund = 6,
	PotatoGift = 7
};

enum class ECityRightBtn { Bag = 11, CheckIn7 = 12, TaskDay = 13, AFK = 14 };

enum class ECityRightTopBtn { Setting = 10, CombatLog = 9, Mail = 8 };

// One state at a time, not flags to be combined: ShowRedPonit | Lock would be 1 | 2 = 3, which is
// Hide.
enum class BtnState { HideRedPoint = 0, ShowRedPonit = 1, Lock = 2, Hide = 3, New = 4 };

enum class FirstChargeType { Normal = 1, Middle = 2, High = 3 };

enum class DailyChallengeState { Challengeable = 1, Purchasable = 2, UnChallengeable = 3 };

enum class SoundNameDefine {
	Loading = 1,
	BackgroundMusic = 2,
	BattleBackgroundMusic = 3,
	ResourcesForSale = 4,
	OrderCompleted = 5,
	ClickTheButton = 6,
	BattleVictory = 7,
	BattleLost = 8,
	ClickOnOpenSpace = 9,
	LevelUp = 10,
	HeroHit = 11,
	HeroCure = 12,
	BossWarning = 13,
	Bosswave = 14,
	BossBrith = 15,
	ExpAdd = 16,
	CityLevelUp = 17,
	EquipUpgrade = 18,
	ShopBuy = 19,
	StorySound = 20,
	RewardItem = 21,
	BattleBagGroundMusic = 22,
	BattleStartDrag = 23,
	BattleEndDrag = 24,
	BattleMix = 25,
	GetCoins = 26,
	TurnAnim = 27,
	TurnSelect = 28,
	BattleSummon = 29,
	BattleSynthesis = 30,
	openbox = 31
};
// The description keeps each name as it is spelled above, lower-case openbox included. Renaming a
// value therefore changes the text by which it can be found, and a new sound must be added to both
// lists.
BOOST_DESCRIBE_ENUM(SoundNameDefine, Loading, BackgroundMusic, BattleBackgroundMusic, ResourcesForSale, OrderCompleted,
					ClickTheButton, BattleVictory, BattleLost, ClickOnOpenSpace, LevelUp, HeroHit, HeroCure,
					BossWarning, Bosswave, BossBrith, ExpAdd, CityLevelUp, EquipUpgrade, ShopBuy, StorySound,
					RewardItem, BattleBagGroundMusic, BattleStartDrag, BattleEndDrag, BattleMix, GetCoins, TurnAnim,
					TurnSelect, BattleSummon, BattleSynthesis, openbox)

enum class ShowRewardType { PopWin = 0, FlyAnim = 1 };

enum class TrialTowerState { Current = 0, Passed = 1, Locked = 2 };

enum class ChallengeView { VirusHome = 1, PastWars = 2, FightDay = 3 };

enum class EPetType { Common = 1, Mechanical = 2, Mutant = 3 };

// 0 is Item, so a number that was never set reads as an item and not as UnDefined.
enum class RewardType { Item = 0, Hero = 1, TreasureChest = 2, Equip = 3, UnDefined = 100 };

enum class FundLevel { FundFree = 0, FundBase = 1, FundPremium = 2 };

enum class SeasonPassLevel { SeasonPassFree = 0, SeasonPassBase = 1, SeasonPassPremium = 2 };

enum class MonthCardType { AD = 1, Diamond = 2 };

// Starts at 101, clear of the 1 and 2 of MonthCardType.
enum class MonthCardDurationType { Week = 101, Month = 102, Season = 103, Forever = 104 };

enum class RichCombatType { Normal = 0, Elite = 1, Boss = 2 };

enum class RichOpenViewType { Event = 0, CombatSuccess = 1, Buff = 2 };

enum class EShopModule { ChapterGift = 0, Box = 1, Key = 2, Diamond = 3, Gold = 4, DailyShop = 5, Chest = 6 };

// What kind a row of EquipSynthesisCfg makes.
namespace SynthesisType {
constexpr std::string_view Equip = "Equip";
constexpr std::string_view Pet = "Pet";
constexpr std::string_view Hero = "Hero";
}

// Under which keys the clock keeps its sums among the stored preferences.
namespace PlayerPrefsDefine {
// A changed text names another preference, and the sum stored under the old one would no longer be
// found.
constexpr std::string_view CombatTime = "CombatTime";
constexpr std::string_view TotalCombatTime = "TotalCombatTime";
constexpr std::string_view OffLineTime = "OffLineTime";
constexpr std::string_view TotalOffTime = "TotalOffTime";
}

}
