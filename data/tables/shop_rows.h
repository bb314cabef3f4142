// Rows of the shop: prices, boxes, daily goods, gift packs, month cards and funds.
#pragma once

#include <boost/describe/class.hpp>

#include <string>
#include <vector>

namespace Main {

// Real-money price templates (store product ids, price, purchase part).
struct MoneyTemplateCfg {
	// Real-money prices in the other shop tables point to this id.
	int ID = 0;
	std::string Name;
	// A number of GameConfig::Purchase::Type.
	int ForPart = 0;
	std::string GoogleID;
	std::string AppleID;
	float Price = 0;
};
// Boost.Describe knows only the members listed here. A new field has to be added to the list too,
// or code that walks the described members passes it by.
BOOST_DESCRIBE_STRUCT(MoneyTemplateCfg, (), (ID, Name, ForPart, GoogleID, AppleID, Price))

// Shop treasure boxes.
struct ShopBoxCfg {
	int ID = 0;
	int BoxType = 0;
	// An item id stands first in an entry.
	std::vector<std::vector<int>> NormalReward;
	// A DropCfg::DropBagId, not the ID of a drop row.
	int BoxReward = 0;
	// Here the drop bag is the second number of an entry, not the first.
	std::vector<std::vector<int>> BoxRewardLast;
	std::vector<int> SinglePrice;
	std::vector<int> TenPrice;
	// An ItemsCfg id.
	int OpenProp = 0;
	int ADCD = 0;
	int BuyTimes = 0;
};
BOOST_DESCRIBE_STRUCT(ShopBoxCfg, (),
					  (ID, BoxType, NormalReward, BoxReward, BoxRewardLast, SinglePrice, TenPrice, OpenProp, ADCD,
					   BuyTimes))

// Daily shop goods.
struct ShopDayCfg {
	int ID = 0;
	int ShopCategory = 0;
	int ShopID = 0;
	// A drop bag, not an item. What its rows give has to lie below
	// GameConfig::IdArea::TreasureChestMin.
	int ShopGoods = 0;
	int ShopType = 0;
	int ShopLv = 0;
	int Probability = 0;
	int Discount = 0;
	int ShopTimes = 0;
	// A number of SystemDefine::ShopCurrencyType, not an item id.
	int CurrencyType = 0;
	int Price = 0;
};
BOOST_DESCRIBE_STRUCT(ShopDayCfg, (),
					  (ID, ShopCategory, ShopID, ShopGoods, ShopType, ShopLv, Probability, Discount, ShopTimes,
					   CurrencyType, Price))

// Daily shop discounts.
struct ShopDiscountCfg {
	int ID = 0;
	int DiscountNum = 0;
	int Probability = 0;
};
BOOST_DESCRIBE_STRUCT(ShopDiscountCfg, (), (ID, DiscountNum, Probability))

// Shop gift packs.
struct ShopGiftPackCfg {
	int ID = 0;
	int Part = 0;
	int Loop = 0;
	std::vector<std::vector<int>> LoopUp;
	int Stall = 0;
	std::string Name;
	int GiftType = 0;
	// The spelling counts: Boost.Describe exposes the member under exactly this name, so
	// correcting it changes the described name.
	int UnlockConditonType = 0;
	int ConditonPara = 0;
	std::vector<int> OldPrice;
	// Two numbers, led by the kind of price: 0 for an advert, 1 for real money with the money
	// template second, 2 for free. A larger first number is the id of the item to pay with.
	std::vector<int> Price;
	int LimitType = 0;
	int LimitNum = 0;
	std::string Discount;
	// One drop bag that holds the whole pack.
	int Reward = 0;
	std::string Bg;
	int Duration = 0;
};
BOOST_DESCRIBE_STRUCT(ShopGiftPackCfg, (),
					  (ID, Part, Loop, LoopUp, Stall, Name, GiftType, UnlockConditonType, ConditonPara, OldPrice, Price,
					   LimitType, LimitNum, Discount, Reward, Bg, Duration))

// Rank shop goods.
struct ShopRankCfg {
	int ID = 0;
	int ShopID = 0;
	int ShopType = 0;
	// ShopTables() sets no rules for this table, so nothing there vouches for the id.
	int ShopGoods = 0;
	int CurrencyType = 0;
	int Price = 0;
};
BOOST_DESCRIBE_STRUCT(ShopRankCfg, (), (ID, ShopID, ShopType, ShopGoods, CurrencyType, Price))

// Currency packs.
struct ShopResourceCfg {
	int ID = 0;
	// A number of ShopResType.
	int ShopType = 0;
	int ShopLv = 0;
	std::string ResourceName;
	std::string ResourceIcon;
	// In spite of the name, the id of a reward comes first.
	std::vector<int> ResourceNum;
	// A number of ShopPriceKind, so it speaks of the price and not of the resource.
	int ResourceType = 0;
	// One number is a money template; two numbers start with the id of the item to pay with. The
	// kinds that lead ShopGiftPackCfg::Price aren't used here.
	std::vector<int> Price;
	int ExtraType = 0;
	// Laid out like ResourceNum, with the reward's id first.
	std::vector<int> ExtraReward;
};
BOOST_DESCRIBE_STRUCT(ShopResourceCfg, (),
					  (ID, ShopType, ShopLv, ResourceName, ResourceIcon, ResourceNum, ResourceType, Price, ExtraType,
					   ExtraReward))

// First-purchase offers.
struct FirstRechargeCfg {
	int ID = 0;
	std::string Name;
	std::string Description;
	int MoneyTemplateId = 0;
	// A list of drop bags, where other offers name a single one.
	std::vector<int> Reward;
	std::string Discount;
};
BOOST_DESCRIBE_STRUCT(FirstRechargeCfg, (), (ID, Name, Description, MoneyTemplateId, Reward, Discount))

// Month cards.
struct MonthlyCardCfg {
	int ID = 0;
	int CardType = 0;
	std::string TitleKey;
	// Two numbers for real money, three for an item; either way the id is the second. No other
	// length is accepted.
	std::vector<int> PriceId;
	std::vector<int> ActivateItem;
	int Day = 0;
	// A single flat entry with the item id first, while DayReward holds a list of entries.
	std::vector<int> BuyReward;
	std::vector<std::vector<int>> DayReward;
};
BOOST_DESCRIBE_STRUCT(MonthlyCardCfg, (), (ID, CardType, TitleKey, PriceId, ActivateItem, Day, BuyReward, DayReward))

// Piggy bank.
struct PiggyBankCfg {
	int ID = 0;
	// A MoneyTemplateCfg id, a plain number unlike the list of the same name in MonthlyCardCfg.
	int PriceId = 0;
	int StartDiamond = 0;
	int FullDiamond = 0;
	int ActivityTime = 0;
};
BOOST_DESCRIBE_STRUCT(PiggyBankCfg, (), (ID, PriceId, StartDiamond, FullDiamond, ActivityTime))

// Player pay levels.
struct PlayerPayLevelCfg {
	int ID = 0;
	std::vector<int> InitLevel;
	std::vector<int> PayRequire;
	int LimitTime = 0;
	// The ID of a row in this same table.
	int LevelDown = 0;
};
BOOST_DESCRIBE_STRUCT(PlayerPayLevelCfg, (), (ID, InitLevel, PayRequire, LimitTime, LevelDown))

// Accumulated recharge stages.
struct RechargeAccumulatedCfg {
	int ID = 0;
	int Loop = 0;
	int LoopUp = 0;
	int Stage = 0;
	int NeedDay = 0;
	// A drop bag.
	int Reward = 0;
};
BOOST_DESCRIBE_STRUCT(RechargeAccumulatedCfg, (), (ID, Loop, LoopUp, Stage, NeedDay, Reward))

// Timed gift packs.
struct TimeGiftPackCfg {
	int ID = 0;
	// The ID of a TimeGiftPackGroupCfg row.
	int Group = 0;
	std::string Name;
	std::string Icon;
	std::vector<std::string> Picture;
	int GiftPackLevel = 0;
	int RechargeType = 0;
	// A MoneyTemplateCfg id.
	int RechargeId = 0;
	std::string OriginalPrice;
	std::string IncomeText;
	// A drop bag.
	int Award = 0;
	int ExclusiveGroup = 0;
};
BOOST_DESCRIBE_STRUCT(TimeGiftPackCfg, (),
					  (ID, Group, Name, Icon, Picture, GiftPackLevel, RechargeType, RechargeId, OriginalPrice,
					   IncomeText, Award, ExclusiveGroup))

// Timed gift pack groups and their unlock rules.
struct TimeGiftPackGroupCfg {
	int ID = 0;
	int UnlockConditonType = 0;
	std::vector<int> ConditonPara;
	int GiftRate = 0;
	// The first number is one of EGiftPackPushCondition.
	std::vector<int> Type;
	int CD = 0;
	int Time = 0;
};
BOOST_DESCRIBE_STRUCT(TimeGiftPackGroupCfg, (), (ID, UnlockConditonType, ConditonPara, GiftRate, Type, CD, Time))

// Timed gift pack levels by pay level.
struct TimeGiftPackLevelCfg {
	int ID = 0;
	// The ID of a PlayerPayLevelCfg row.
	int PlayPayLevel = 0;
	int StartLevel = 0;
	std::vector<int> BannerGiftPack;
};
BOOST_DESCRIBE_STRUCT(TimeGiftPackLevelCfg, (), (ID, PlayPayLevel, StartLevel, BannerGiftPack))

// Funds (free, base and advanced rewards).
struct ActivityFundCfg {
	int ID = 0;
	int Type = 0;
	// In this and the next two lists an item id comes first.
	std::vector<int> Free;
	std::vector<int> Base;
	std::vector<int> Advanced;
};
BOOST_DESCRIBE_STRUCT(ActivityFundCfg, (), (ID, Type, Free, Base, Advanced))

// Gift codes and their rewards.
struct GiftCodeCfg {
	int ID = 0;
	std::string Code;
	int Reward = 0;
	std::vector<int> Time;
};
BOOST_DESCRIBE_STRUCT(GiftCodeCfg, (), (ID, Code, Reward, Time))

// Rank chests.
struct RankBoxCfg {
	int ID = 0;
	std::string BoxSpine;
	// The text key is the second entry, not the first.
	std::vector<std::string> BoxName;
	std::vector<int> BoxDes;
	// The ID of a QualityIconCfg row, so a new quality needs its icons first.
	int Quality = 0;
	std::string Icon;
	int NormalReward = 0;
	std::vector<int> TypeNum;
	std::vector<std::vector<int>> RareNum;
	std::vector<std::vector<int>> EpicNum;
	std::vector<std::vector<int>> LegendNum;
	int Num = 0;
	int UnlockTime = 0;
	int IsOpen = 0;
	std::string UnlockLanguage;
};
BOOST_DESCRIBE_STRUCT(RankBoxCfg, (),
					  (ID, BoxSpine, BoxName, BoxDes, Quality, Icon, NormalReward, TypeNum, RareNum, EpicNum, LegendNum,
					   Num, UnlockTime, IsOpen, UnlockLanguage))

// Supply box contents.
struct SupplyBoxRandomCfg {
	int ID = 0;
	int GroupId = 0;
	int ItemId = 0;
	std::string TableName;
	int Weight = 0;
	std::vector<std::string> BoxIcon;
};
BOOST_DESCRIBE_STRUCT(SupplyBoxRandomCfg, (), (ID, GroupId, ItemId, TableName, Weight, BoxIcon))

// Tower chests.
struct TowerChestCfg {
	int ID = 0;
	int TypeChest = 0;
	// No rule in ShopTables() covers this table, so a wrong number here isn't reported by it.
	int TypePar = 0;
};
BOOST_DESCRIBE_STRUCT(TowerChestCfg, (), (ID, TypeChest, TypePar))

}
