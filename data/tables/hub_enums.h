// What numbers in the tables outside the battle mean, next to those of data/system_define.h and data/game_config.h.
// They are described as in data/tables/battle_enums.h.
#pragma once

#include <boost/describe/enum.hpp>

namespace Main {

// When something newly obtained gets the whole screen to itself.
enum class SeniorRewardShowType { None = 0, Once = 1, Always = 2 };
BOOST_DESCRIBE_ENUM(SeniorRewardShowType, None, Once, Always)

// Where on the body a piece is worn.
enum class Part { Weapon = 1, Top = 2, Trouser = 3, Shoe = 4, Belt = 5, Head = 6 };
BOOST_DESCRIBE_ENUM(Part, Weapon, Top, Trouser, Shoe, Belt, Head)

// ActiveCenterCfg::ActiveType
enum class EActivityType {
	DragonTreasure = 1001,
	EndlessGift = 1002,
	SeasonPass = 1003,
	ActiveTask = 1004,
	ActiveDevil = 1005,
	ActiveMix = 1006,
	ActiveFindTreasure = 1007,
	ActiveFlower = 1008
};
BOOST_DESCRIBE_ENUM(EActivityType, DragonTreasure, EndlessGift, SeasonPass, ActiveTask, ActiveDevil, ActiveMix,
					ActiveFindTreasure, ActiveFlower)

enum class EDailyShopType { DailyShop = 1, DailyGift = 2 };
BOOST_DESCRIBE_ENUM(EDailyShopType, DailyShop, DailyGift)

enum class ShopResType { Diamond = 1, Gold = 2, Key = 3, Chest = 4 }; // ShopResourceCfg::ShopType
BOOST_DESCRIBE_ENUM(ShopResType, Diamond, Gold, Key, Chest)

enum class ShopPriceKind { Money = 1, Item = 2, Free = 3 }; // its ResourceType
BOOST_DESCRIBE_ENUM(ShopPriceKind, Money, Item, Free)

// The first number of a push group's `Type`. Nothing meets MaterialNotEnough, and no event raises ActiveEnd.
enum class EGiftPackPushCondition {
	RankUp = 1,
	CombatFail,
	ResourceNotEnough,
	HeroUnlock,
	MaterialNotEnough,
	GuaranteeLow,
	FuncUnlock,
	ActiveEnd
};
BOOST_DESCRIBE_ENUM(EGiftPackPushCondition, RankUp, CombatFail, ResourceNotEnough, HeroUnlock, GuaranteeLow, FuncUnlock)

enum class EChessRankType {
	Area = 1,  // the player among those of their quarter
	Global = 2 // the quarter among all
};
BOOST_DESCRIBE_ENUM(EChessRankType, Area, Global)

enum class GuideType { Story = 0, Map = 1, UI = 2, Interlude = 3 }; // what a step is, or points at
BOOST_DESCRIBE_ENUM(GuideType, Story, Map, UI, Interlude)

enum class StoryPlay { Once = 0, EveryTime = 1 };
BOOST_DESCRIBE_ENUM(StoryPlay, Once, EveryTime)

// What a tap beside the hole does: the first number of ClickMaskType.
enum class OutsideTap { Refused = 0, Finishes = 1, AsksAction = 2, GoesThrough = 3, FinishesToo = 4 };
BOOST_DESCRIBE_ENUM(OutsideTap, Refused, Finishes, AsksAction, GoesThrough, FinishesToo)

enum class StorySide { Left = 1, Right = 2 };
BOOST_DESCRIBE_ENUM(StorySide, Left, Right)

// Whether the days of a check-in go by the calendar or by the player's visits.
enum class DayType { Calendar = 1, Visits = 2 };
BOOST_DESCRIBE_ENUM(DayType, Calendar, Visits)

namespace TechnologyDefine {
enum Track : int { Normal = 1, Special = 2 }; // TechnologyCfg::Type
BOOST_DESCRIBE_ENUM(Track, Normal, Special)

enum class ValueType { HeroAttributes = 1, WallAttributes = 2, Skill = 100 };
BOOST_DESCRIBE_ENUM(ValueType, HeroAttributes, WallAttributes, Skill)
}

namespace ShopOrders {
enum ExtraType : int { NoBonus = 0, BonusOnce = 1, BonusAlways = 2 };
BOOST_DESCRIBE_ENUM(ExtraType, NoBonus, BonusOnce, BonusAlways)
}

namespace PlayerInfoDefine {
enum class PlayerIconType { Avatar = 1, Frame = 2 };
BOOST_DESCRIBE_ENUM(PlayerIconType, Avatar, Frame)

enum class AvatarUnlockType { Default = 0, HeroGet = 1, StagePass = 2, ItemGet = 3 };
BOOST_DESCRIBE_ENUM(AvatarUnlockType, Default, HeroGet, StagePass, ItemGet)
}

namespace RewardTools {
enum class DrawType { Dependent = 0, Independent = 1 }; // one weighted pick, or every row on its own
BOOST_DESCRIBE_ENUM(DrawType, Dependent, Independent)

enum class ContentType { Reward = 1, Bag = 2, HeroFragment = 4 }; // what a row of a bag holds; fragments never come out
BOOST_DESCRIBE_ENUM(ContentType, Reward, Bag, HeroFragment)
}

}
