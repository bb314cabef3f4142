// The game's fixed numbers and names, grouped by feature. What designers tune stands in the tables instead.
#pragma once

#include <boost/describe/enum.hpp>

#include <string_view>

namespace Main::GameConfig {

// Rates and attribute values are whole numbers per hundred or per ten thousand.
constexpr float PERCENT_B = 100;
constexpr float PERCENT_W = 10000;

constexpr int TicketLimit = 30;
constexpr int RefreshTime = 1200; // seconds in which one ticket grows back

enum ItemId {
	Gold = 100001,
	Diamond = 100002,
	Ticket = 100003,
	Exp = 100004,
	ArenaTicket = 100008,
	Wood = 100100,
	Food = 100101,
	Stone = 100102,
	Gene = 100127,
	HouseDrawings = 100133,
	DailyActivity = 100005,
	WeeklyActivity = 100006,
	SevenDayActivity = 100007,
	RichActivity = 103101,
	RichDice = 103102,
	RichMiracleDice = 103103,
	CarnivalItems = 103001,
	CombatCoin = 100011,
	ActivityExp = 104002,
	VipWeekCard = 103302,
	VipMonthCard = 103303,
	VipSeasonCard = 103304,
	VipForeverCard = 103305
};

enum class ResourceType {
	Other = 0,
	Currency = 1,
	Production = 2,
	EquipCompose = 3,
	EquipUpgrade = 4,
	BuildingItem = 5,
	BoxKey = 6,
	HeroCompose = 7,
	HeroUpgrade = 8,
	HeroCard = 9,
	HeroChip = 10,
	FusionBall = 11,
	CombatCoin = 12,
	RandomDrop = 100,
	SelectDrop = 201
};
BOOST_DESCRIBE_ENUM(ResourceType, Other, Currency, Production, EquipCompose, EquipUpgrade, BuildingItem, BoxKey,
					HeroCompose, HeroUpgrade, HeroCard, HeroChip, FusionBall, CombatCoin, RandomDrop, SelectDrop)

struct ItemCount {
	int id;
	int count;
};

// What a new player owns.
constexpr ItemCount WarehouseInitRes[] = {{Gold, 2500}, {Diamond, 0}, {Ticket, 0}};

// The speeds that the battle's speed button goes through.
struct SpeedStep {
	float shown;
	float timeScale;
};
constexpr SpeedStep CombatSpeed[] = {{1, 1.2f}, {2, 1.8f}};

// An id tells by its size what it stands for. Both ends belong to the range.
namespace IdArea {
constexpr int ItemsMin = 100000, ItemsMax = 199999;
constexpr int HeroMin = 500000, HeroMax = 799999;
constexpr int TreasureChestMin = 1000000, TreasureChestMax = 9999999;
constexpr int EquipMin = 10000, EquipMax = 99999;
}

namespace SceneConfig {
constexpr std::string_view SimSceneName = "City";
constexpr std::string_view CombatSceneName = "DOvid";
}

// The city's camera: how far it zooms and, at either end, how far it may move.
namespace CityScene2 {
struct Bound {
	float top, bottom, left, right;
};
constexpr float MinSize = 4, MaxSize = 9, DefaultSize = 6;
constexpr Bound MinSizeBound{15.36f, -15.51f, -28.97f, 31.01f};
constexpr Bound MaxSizeBound{10.36f, -7.5f, -10.45f, 28.17f};
constexpr float SpeedCoeffient = 0.1f;
}

// How often a day adverts and free offers may be taken, and what they give.
namespace Ads {
constexpr int FreeDimondTimes = 1, AdDiamondTimes = 2, FreeGoldTimes = 1, AdGoldTimes = 3, AdTicketTimes = 3;
constexpr int AdDiamondRewarded = 30, AdDiamondCombatCoin = 30, AdGoldRewarded = 5000, AdTicket = 5, DiamondTicket = 15;
constexpr int AdNormalBox = 1, AdSuperiorBox = 1, AdPetBox = 1, TrialSweepAdTimes = 1, DiamondBuyTicketTimes = 3;
constexpr int AFKADTimes = 1;
}

// What the developer commands grant.
namespace GMcode {
constexpr int AddedDiamondNum = 100000, AddedGoldNum = 1000000;
constexpr ItemCount ResList[] = {{100003, 3000}, {100008, 1},	 {100101, 20000}, {100102, 20000}, {100103, 2000},
								 {100104, 2000}, {100105, 2000}, {100106, 2000},  {100107, 2000},  {100108, 2000},
								 {100127, 100},	 {102101, 100},	 {102102, 100},	  {102103, 100},   {102104, 100},
								 {102105, 100},	 {102106, 100},	 {100129, 10},	  {100130, 10},	   {100131, 10},
								 {105101, 1},	 {105102, 1},	 {105103, 1},	  {100133, 1000}};
}

namespace TaskConfig {
constexpr float ArrowTime = 3, NoOpsTime = 5;
constexpr int MinLv = 1, MaxLv = 500, ChapterLv = 2;
constexpr float ClickInterval = 0.6f, ReceiveAnim = 0.2f, UpAnim = 0.2f, ResizeAnim = 0.1f;
}

namespace Community {
constexpr int FacebookAward = 300, FeedbackAward = 200;
}

// The icons of a reward that fly to their counter.
namespace AddResAnim {
struct Size {
	int width, height;
};
constexpr float Radius = 2, Fluctuation = 0.5f;
constexpr int Interval = 1, Delay = 200;
constexpr float FlyTime = 1, FlayInterval = 50;
constexpr Size IconSize{70, 70};
}

namespace Guide {
constexpr int Guide100 = 100, Guide101 = 101, Guide102 = 102, Guide103 = 103, Guide104 = 104, Guide105 = 105;
constexpr int Guide106 = 106, Guide107 = 107, Guide111 = 111;
constexpr int SimStart_10001 = 10001, EquipGuideId = 20001, RankGuideId = 30001, SeasonGuideId = 40001;
constexpr int ChapterGuideIds = 50000; // and the chapter
constexpr float Delay = 0.7f;
constexpr int SummonHeroId = 502001, ShopHeroId = 506001, HeroReplaceId = 505001, HeroMixId = 503001;
constexpr int GuideBoxRewardId = 1007001;
}

namespace DailyChallengeConfig {
constexpr int TicketCost = 5, FreeDailyChallengTimes = 2, ExtraDailyChallengTimes = 1;
constexpr int ExtraCostId = Diamond, ExtraCostCount = 100;
constexpr int FirstBuffList[] = {400108, 400201, 400204, 400207};
}

namespace Combat {
constexpr float flashTime = 0.1f, flashAlpha = 1, flashPower = 2;
}

namespace Skill {
constexpr int NeedUseLastSkillWhenDead = 9005040;
}

namespace Purchase {
enum class Type {
	FirstRecharge = 1,
	MonthCard = 2,
	Fund = 3,
	PigBank = 4,
	Shop = 5,
	ActiveSeasonPass = 6,
	PushGiftPack = 7,
	SevenEveningsGift = 8,
	DailyGift = 9,
	CarnivalGift = 10,
	EndlessGift = 11,
	PotatoGift = 12,
	ChapterAchievement = 13,
	ArenaSeasonPass = 15,
	ADMonthCard = 16,
	ChessCard = 17,
	ShopDailyGift = 18
};
BOOST_DESCRIBE_ENUM(Type, FirstRecharge, MonthCard, Fund, PigBank, Shop, ActiveSeasonPass, PushGiftPack,
					SevenEveningsGift, DailyGift, CarnivalGift, EndlessGift, PotatoGift, ChapterAchievement,
					ArenaSeasonPass, ADMonthCard, ChessCard, ShopDailyGift)

constexpr std::string_view CurrencySymbol = "$";
// Rows of MoneyTemplateCfg.
constexpr int MonthCardBaseId = 2, MonthCardHighId = 3, FundBaseMoneyId = 4, FundPremiumMoneyId = 5;
constexpr int SeasonPassBaseId = 15, SeasonPassHighId = 16;
constexpr int ArenaSeasonPassBaseId = 12001, ArenaSeasonPassLvId = 12002;
}

namespace PiggyBank {
constexpr int ConsumeDiamonds = 2000;
}

namespace OldUser {
constexpr int RewardDropId = 10109;
constexpr std::string_view AnnouncementLanguageKey = "Notice_text", AnnouncementTitle = "Notice_title";
constexpr std::string_view AnnouncementBtnCaption = "Notice_obtain", Announcement = "Notice_tips";
constexpr int AnnouncementDalyTime = 1000;
}

namespace ActivitySwitch {
constexpr int CarnivalDuration = 30, CarnivalTaskDuration = 27, RelicDuration = 30;
}

namespace SeasonPass {
constexpr int SeasonDays = 28, BuyExpPrice = 100, DailyTaskExp = 10, WeeklyTaskExp = 20;
}

namespace PlayerConfig {
constexpr int NameMaxLength = 12, ChangeNameDiamond = 100, ReStartTime = 300;
}

// Names of the fonts in which each language is set.
namespace LanguageFont {
constexpr std::string_view Default = "MicrosoftYaHeiUIBold02", Engling = "Font_English", Chinese = "Font_Chinese";
constexpr std::string_view Turkish = "MicrosoftYaHeiUIBold02", Indonesian = "Font_Indonesian", Thai = "Font_Thai";
constexpr std::string_view Vietnamese = "Font_Vietnamese", Portuguese = "Font_Portuguese";
}

}
