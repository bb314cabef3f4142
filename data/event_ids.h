// The ids that messages carry on the game's event bus, grouped by what they are about.
#pragma once

#include <boost/describe/enum.hpp>

#include <string_view>

namespace Main::EventConfig {

// These plain enums put their names straight into EventConfig, so a name such as Check or Upgrade
// can stand in one group only. The values turn into int without a cast, and since one bus carries
// them all, a number must not repeat in another group either.
enum Loading { LoadingEnd = 50 };

enum Guide { StartGuide = 101, CompleteGuide = 102 };

enum Language { ChangeEvent = 201 };

// In every frame of a long press 303 comes with the same record as 304, so the id alone tells the
// two apart. 306 and 308 bring no record.
enum SimGameInput {
	ScaleEvent = 301,
	MoveEvent = 302,
	LongPressEvent = 303,
	DownEvent = 304,
	UpEvent = 305,
	DoubleClickEvent = 306,
	MoveUpInertance = 307,
	MultFingers = 308
};

enum InputHandler { ChangeStateEvent = 401, AppFocusOn = 402 };

// Only 504 brings a record, Struct::OnTaskDataRefresh.
enum SimGame {
	CityLvUp = 501,
	EXPChange = 502,
	WareHouseItemChange = 503,
	OnTaskDataChanged = 504,
	BattleActivityUpdate = 505,
	RichActivityGet = 506
};

// 702, 703, 704, 706, 707 and 708 share Struct::ItemsFly, whose Num is the new total: a listener
// that added it to its own count would count twice. 701, 705 and 709 bring no number, so the
// listener has to look it up.
enum Resource {
	OnResourceChange = 701,
	OnGoldChange = 702,
	OnDiamondChange = 703,
	OnTicketChange = 704,
	OnArenaTicketChange = 705,
	OnWoodChange = 706,
	OnFoodChange = 707,
	OnStoneChange = 708,
	OnSelectPropChange = 709
};

// A record isn't always called like its id: 904 brings Struct::OnHeroUpgrade. 905 and 913 share
// OnTaskItemsChanged, where only the id tells a gain from a cost.
enum Task {
	OnTaskBuildUpgrade = 901,
	OnTaskBuildComplete = 902,
	OnTaskLevelFinish = 903,
	OnPartUpgrade = 904,
	OnTaskGetItem = 905,
	OnPowerUpgrade = 906,
	OnTaskRedPointEvent = 907,
	OnTaskChallenge = 908,
	OnProsperityUpgrade = 909,
	OnBuyShopGoods = 910,
	OnOpenTreasureBox = 911,
	OnMapUnlock = 912,
	OnResCost = 913,
	OnKillMonster = 914,
	OnLogin = 915,
	OnConsumeTicket = 916,
	OnWatchAdvertisement = 917,
	OnRoleUpgrade = 918,
	OnCollect = 919,
	OnWearEquip = 920,
	OnBuildingStartUpgrade = 921,
	OnReceiveLevelReward = 922,
	OnDailyChallenge = 923,
	OnWearChip = 924,
	OnSyntheticChip = 925,
	OnQuickReward = 926,
	OnWearPet = 927,
	OnSyntheticPet = 928,
	OnPetIntoBattle = 929,
	OnPetUpgrade = 930,
	OnTrialTowerWin = 931,
	OnPastWarsWin = 932,
	OnRelicWin = 933,
	OnModEvent = 934,
	OnRecharge = 935,
	OnPatrol = 936,
	OnFruitChange = 937,
	OnFruitCompose = 938,
	OnHeroCompose = 939,
	OnHeroCombine = 940,
	OnDevilsChallenge = 941,
	OnDevilsSettle = 942
};

enum BuildingChange { Upgrade = 1401 };

enum PiggyBank { Check = 1501 };

enum TimesEvent { DailyChange = 1601 };

enum Combat {
	BagStartDrag = 1801,
	BagEndDrag = 1802,
	BondsSkillPlayerRelease = 1803,
	BondsSkillOpponentRelease = 1804
};

enum SystemUnlock { SystemUnlockFirst = 1901 };

enum TalentSystem { CityViewRedPoint = 2001 };

// 2102 and 2106 come without a record. The one of 2104 holds a plain pointer that is null until
// the sender sets it.
enum GiftPackPushEvent {
	OnRankUp = 2101,
	OnCombatFail = 2102,
	OnResourceNotEnough = 2103,
	OnHeroLevelUp = 2104,
	OnLottery = 2105,
	OnHeroGet = 2106,
	OnHeroUnlock = 2107
};

// Names of the events that travel by text.
constexpr std::string_view EventMainLevelBoxRedPoint = "Event_MainLevelBoxRedPoint";

namespace StoryTriggerEvent {
constexpr std::string_view StoryTrigger = "StoryTrigger", StoryEnd = "StoryEnd";

enum class StoryTriggerType {
	GUIDESTEP = 1,
	TASKSTEPBEGIN = 2,
	TASKSTEPEND = 3,
	BATTLELVBEGIN = 4,
	BATTLELVEND = 5,
	BUILDINGBEGIN = 6,
	BUILDINGDONE = 7,
	BUILDINGUPGRADE = 8
};
// The list has to stand in the enum's own namespace and name each value.
// FromName<StoryTriggerType>("BATTLELVEND") gives the value 5; a value left out here would get an
// empty text from NameOf.
BOOST_DESCRIBE_ENUM(StoryTriggerType, GUIDESTEP, TASKSTEPBEGIN, TASKSTEPEND, BATTLELVBEGIN, BATTLELVEND, BUILDINGBEGIN,
					BUILDINGDONE, BUILDINGUPGRADE)
}

namespace BootySelectionEvent {
constexpr std::string_view OnSelectEnd = "OnSelectEnd";
}

}
