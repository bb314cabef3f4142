// What the messages of the event bus carry. Each record names the ids that bring it; ids that none names come without.
#pragma once

#include "data/event.h"
#include "data/items_struct.h"
#include "data/system_define.h"
#include "engine/core/geometry.h"

#include <string>
#include <vector>

namespace Main {
struct HeroData;
}

namespace Main::Struct {

using JXLite::IEvent;

// How a press ended.
enum class MouseUpType { OnNone, OnDownUp, OnMoveUp, OnLongUp };

// Gestures (EventConfig::SimGameInput), in places of the world

struct ScaleEvent : IEvent { // 301
	float Dis = 0;			 // above 0 the fingers part; a notch of the wheel is 1
};

struct MoveEvent : IEvent { // 302
	engine::Vec2 OldWPos{0, 0}, NewWPos{0, 0};
};

struct DownEvent : IEvent { // 304, and 303 in every frame of a long press
	engine::Vec2 WPos{0, 0};
};

struct UpEvent : IEvent { // 305
	engine::Vec2 Pos{0, 0};
	MouseUpType State = MouseUpType::OnNone;
};

struct MoveUpInertance : IEvent { // 307
	engine::Vec2 Offset{0, 0};	  // what a view moves by in this frame
};

// Things and tasks

struct ItemsFly : IEvent { // 702 gold, 703 diamonds, 704 tickets, 706 wood, 707 food, 708 stone
	int Num = 0;		   // how many there are now
};

struct OnTaskItemsChanged : IEvent { // 905 gained, 913 spent
	std::vector<ItemsStruct> resList;
};

struct OnTaskDataRefresh : IEvent { // 504
	SystemDefine::TaskDefine::SubTaskType Type = SystemDefine::TaskDefine::SubTaskType::MainTask;
};

struct OnTaskLevelFinish : IEvent { // 903
	int LevelID = 0;
	int Layer = 0; // waves held, in percent
	int IsWin = 0;
};

struct OnKillMonster : IEvent { // 914
	int Num = 0;
};

struct OnPastWarsWin : IEvent { // 932
	int Chpater = 0, Level = 0;
};

struct OnFruitCompose : IEvent {			 // 938
	std::vector<std::pair<int, int>> Result; // fruits, and how many of each
};

struct OnHeroUpgrade : IEvent { // 904
	int CampType = 0, Lv = 0, Times = 0;
};

struct OnRankUpEventMsg : IEvent { // 2101
	int BigRank = 0;			   // the tier that was reached
};

struct HeroLevelUpEventMessage : IEvent { // 2104
	const Main::HeroData *HeroData = nullptr;
};

struct ResourceNotEnoughEventMessage : IEvent { // 2103
	int ItemsId = 0;
};

struct OnOpenTreasureBox : IEvent { // 911
	int BoxType = 0, OpenTimes = 0;
};

struct OnConsumeTicket : IEvent { // 916
	int TicketNum = 0;
};

struct OnRecharge : IEvent { // 935
	int Amount = 0;			 // hundredths of the currency
};

struct SystemFirstUnlock : IEvent { // 1901
	std::string Name;
};

struct LotteryEventMessage : IEvent { // 2105
	int Type = 0;
	int GuaranteeTimes = 0; // openings left until the best sure reward
};

struct HeroUnLockEventMessage : IEvent { // 2107
	int HeroCid = 0;
};

}
