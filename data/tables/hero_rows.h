// Rows of what the player owns and grows outside a battle: heroes, cards, equipment, talents and trees.
#pragma once

#include <boost/describe/class.hpp>

#include <string>
#include <vector>

namespace Main {

// Heroes.
struct HeroCfg {
	// The initializers matter: without them, a row made without braces would hold arbitrary
	// numbers, and a rule could take one for a key. A 0 equals the value's default, so CheckedEach
	// skips it.
	int ID = 0;
	std::string HeroName;
	std::string HeroDes;
	std::string HeroIcon;
	std::string PanelImage;
	std::string SkillImage;
	std::string SkillLevelIcon;
	int HeroLevel = 0;
	int HeroFightStarID = 0;
	std::vector<std::string> HeroModel;
	std::vector<int> ModelScale;
	int CampType = 0;
	int HeroRace = 0;
	int MonsterCreatePriority = 0;
	int ItemHeroID = 0;
	// A flat list. A rule on First looks at element 0 and one on Second at element 1. A list too
	// short for that passes, because ForEach tests the place against the size before it reads.
	std::vector<int> ChipToHero;
	std::vector<int> HeroToChip;
	int Quality = 0;
	int QualityLv = 0;
	int HeroLv = 0;
	int UpID = 0;
	// Groups of numbers. ForEach goes into each group, so with {{1, 50}, {2, 30}} a rule on First
	// sees 1 and 2, one on Second sees 50 and 30, and one on Every sees all four.
	std::vector<std::vector<int>> Attribute;
	float AttributeShow = 0;
	std::vector<int> SkillID;
	std::vector<std::vector<int>> SkilledText;
	std::vector<std::vector<int>> FightSkill;
	int Sort = 0;
	int FirstShow = 0;
	int IsShow = 0;
	int Rarity = 0;
};
// ColumnName searches this list for a field's name. A name that isn't a member stops the build,
// but a member left out goes unnoticed, and a rule on it gets an empty column name. A new field
// therefore has to be added in both places. The empty parentheses say that there is no base class.
BOOST_DESCRIBE_STRUCT(HeroCfg, (),
					  (ID, HeroName, HeroDes, HeroIcon, PanelImage, SkillImage, SkillLevelIcon, HeroLevel,
					   HeroFightStarID, HeroModel, ModelScale, CampType, HeroRace, MonsterCreatePriority, ItemHeroID,
					   ChipToHero, HeroToChip, Quality, QualityLv, HeroLv, UpID, Attribute, AttributeShow, SkillID,
					   SkilledText, FightSkill, Sort, FirstShow, IsShow, Rarity))

// Hero cards.
struct HeroCardCfg {
	int ID = 0;
	// A number apart from ID. To point to it, a rule names it as the target column of Refers.
	// IsUnique can't guard it, as that takes text columns.
	int CardID = 0;
	int Type = 0;
	std::string Name;
	std::string Desc;
	std::string Picture;
	int AtcType = 0;
	std::vector<int> SkillID;
	std::vector<int> SkillRunTimes;
	int Quality = 0;
	int UpgradeUse = 0;
	int LevelOut = 0;
	std::vector<std::vector<int>> Attribute;
	int Num = 0;
	std::vector<std::string> FightMode;
	// Fractions, unlike the groups in Attribute. IsValueOf casts to int before it looks a value
	// up, so 1.5 would be judged as 1.
	std::vector<std::vector<float>> FightAttribute;
	int Sort = 0;
	int FirstShow = 0;
	int IsShow = 0;
	int Rarity = 0;
};
// The description has to stand in the struct's own namespace, since Boost.Describe finds it by
// argument-dependent lookup.
BOOST_DESCRIBE_STRUCT(HeroCardCfg, (),
					  (ID, CardID, Type, Name, Desc, Picture, AtcType, SkillID, SkillRunTimes, Quality, UpgradeUse,
					   LevelOut, Attribute, Num, FightMode, FightAttribute, Sort, FirstShow, IsShow, Rarity))

// Hero star levels in battle.
struct HeroFightCfg {
	int ID = 0;
	std::vector<std::string> HeroStarIcon;
	std::vector<std::string> HeroStarModel;
	std::vector<int> SummonMonsterId;
	std::vector<std::string> HeroStarSkin;
	// Text, while HeroCfg::ModelScale holds whole numbers, so code that calculates with these has
	// to convert them first.
	std::vector<std::string> CombatModelScale;
	std::vector<std::string> InfoModelScale;
	std::vector<std::vector<int>> HeroStarAtk;
	std::vector<std::vector<int>> HeroStrengthenAtk;
	std::vector<std::vector<int>> SkilledID;
	int LeaderSkilledID = 0;
};
BOOST_DESCRIBE_STRUCT(HeroFightCfg, (),
					  (ID, HeroStarIcon, HeroStarModel, SummonMonsterId, HeroStarSkin, CombatModelScale, InfoModelScale,
					   HeroStarAtk, HeroStrengthenAtk, SkilledID, LeaderSkilledID))

// Racial bonds of same-race heroes.
struct HeroRacialBondCfg {
	int ID = 0;
	int SameRaceNum = 0;
	int CampType = 0;
	std::vector<int> RacialBondAttr;
	std::string RacialBondIcon;
	std::string RacialBondDesc;
};
BOOST_DESCRIBE_STRUCT(HeroRacialBondCfg, (),
					  (ID, SameRaceNum, CampType, RacialBondAttr, RacialBondIcon, RacialBondDesc))

// Attributes by camp and quality.
struct AllHerolevelCfg {
	// The row has a number of its own. A rule that points here by camp or quality needs the Refers
	// overload that takes a target column.
	int ID = 0;
	int CampType = 0;
	int Quality = 0;
	// One flat list, where HeroCfg::Attribute has groups. The same rule on First sees a single
	// number here, but one number per group there.
	std::vector<int> Attribute;
};
BOOST_DESCRIBE_STRUCT(AllHerolevelCfg, (), (ID, CampType, Quality, Attribute))

// Cards.
struct CardCfg {
	int ID = 0;
	int Camp = 0;
	std::string CardBg;
	int CardType = 0;
	std::string CardName;
	std::string CardDesc;
	std::string CardPicture;
	int LevelFight = 0;
	std::vector<int> SkillID;
	// An empty list gives a rule nothing to look at and passes. CheckedEach also skips a 0 within
	// the list.
	std::vector<int> CanUseHero;
	std::vector<int> UseCondition;
	int IsNumLimit = 0;
};
BOOST_DESCRIBE_STRUCT(CardCfg, (),
					  (ID, Camp, CardBg, CardType, CardName, CardDesc, CardPicture, LevelFight, SkillID, CanUseHero,
					   UseCondition, IsNumLimit))

// Card tribes.
struct CardTribeCfg {
	// ArenaRankCfg::UnlockHero refers to rows of this table, so a tribe that is removed or
	// renumbered has to be changed there too.
	int ID = 0;
	std::string TribeName;
	std::string TribePicture;
	std::string TribeBg;
	std::vector<int> TribeUnlock;
};
BOOST_DESCRIBE_STRUCT(CardTribeCfg, (), (ID, TribeName, TribePicture, TribeBg, TribeUnlock))

// Hero chips.
struct ChipCfg {
	int ID = 0;
	std::string NameKey;
	std::string TipsKey;
	std::string Icon;
	int Quality = 0;
	int QualityLv = 0;
	int Type = 0;
	std::vector<int> Attribute;
	std::vector<std::vector<int>> SkillShow;
	std::vector<int> SkillUnlock;
	int Sort = 0;
	int FirstShow = 0;
};
BOOST_DESCRIBE_STRUCT(ChipCfg, (),
					  (ID, NameKey, TipsKey, Icon, Quality, QualityLv, Type, Attribute, SkillShow, SkillUnlock, Sort,
					   FirstShow))

// Pets.
struct PetCfg {
	int ID = 0;
	std::string PetName;
	std::string PetDes;
	std::string Icon;
	int PetLv = 0;
	std::string PetModel;
	int Quality = 0;
	int QualityLv = 0;
	int UpID = 0;
	std::vector<std::vector<int>> Attribute;
	// Numbers in spite of the name, while EquipCfg::SkillText holds groups of texts. IsPicture and
	// IsSound take a string_view and don't compile on this column.
	std::vector<int> SkillText;
	std::vector<int> SkillID;
	std::vector<std::vector<int>> SkilledText;
	std::vector<int> SkilledID;
	int Sort = 0;
	int FirstShow = 0;
	int PetType = 0;
	int Rarity = 0;
};
BOOST_DESCRIBE_STRUCT(PetCfg, (),
					  (ID, PetName, PetDes, Icon, PetLv, PetModel, Quality, QualityLv, UpID, Attribute, SkillText,
					   SkillID, SkilledText, SkilledID, Sort, FirstShow, PetType, Rarity))

// Equipment.
struct EquipCfg {
	int ID = 0;
	std::string NameKey;
	std::string TipsKey;
	std::string Icon;
	int Quality = 0;
	int QualityLv = 0;
	int Body_part = 0;
	int UpID = 0;
	std::vector<int> Attribute;
	std::vector<std::vector<std::string>> SkillText;
	std::vector<std::vector<int>> UnlockAttribute;
	std::vector<int> SkillID;
	// ColumnName hands out the member's spelling as the column's name, so renaming the member also
	// changes the name under which rules know the column.
	int xEquiq = 0;
	int ForEquipGroup = 0;
	int FirstShow = 0;
	int Rarity = 0;
};
BOOST_DESCRIBE_STRUCT(EquipCfg, (),
					  (ID, NameKey, TipsKey, Icon, Quality, QualityLv, Body_part, UpID, Attribute, SkillText,
					   UnlockAttribute, SkillID, xEquiq, ForEquipGroup, FirstShow, Rarity))

// Equipment groups and their skills.
struct EquipGroupCfg {
	int ID = 0;
	std::string GroupText;
	std::vector<int> ShowSkill;
	// On a list of groups like this one, HasLength measures each group and not the number of
	// groups, and it lets an empty group pass.
	std::vector<std::vector<int>> UnlockSkill;
	std::vector<std::vector<int>> TrueSkill;
	int IsShowNum = 0;
};
BOOST_DESCRIBE_STRUCT(EquipGroupCfg, (), (ID, GroupText, ShowSkill, UnlockSkill, TrueSkill, IsShowNum))

// Equipment level costs.
struct EquipLvCfg {
	int ID = 0;
	int UpID = 0;
	int Level = 0;
	std::vector<std::vector<int>> UpUse;
	int UpUseCard = 0;
};
BOOST_DESCRIBE_STRUCT(EquipLvCfg, (), (ID, UpID, Level, UpUse, UpUseCard))

// Equipment synthesis.
struct EquipSynthesisCfg {
	int ID = 0;
	// Text, where Type is a number in ChipCfg, TalentCfg and TechnologyCfg. IsNameOf can match it
	// to an enumeration; IsValueOf casts to int and doesn't compile on it.
	std::string Type;
	int TargetID = 0;
	int MainCostID = 0;
	std::vector<std::vector<int>> CostID;
};
BOOST_DESCRIBE_STRUCT(EquipSynthesisCfg, (), (ID, Type, TargetID, MainCostID, CostID))

// Talents.
struct TalentCfg {
	int ID = 0;
	int Talentid = 0;
	std::string Icon;
	int Quality = 0;
	int Level = 0;
	std::string Name;
	std::string Description;
	std::vector<int> Consume;
	int Type = 0;
	std::vector<std::vector<int>> Effect;
	int SortValue = 0;
};
BOOST_DESCRIBE_STRUCT(TalentCfg, (),
					  (ID, Talentid, Icon, Quality, Level, Name, Description, Consume, Type, Effect, SortValue))

// Talent draw costs.
struct TalentRamdonConsumeCfg {
	int ID = 0;
	std::vector<int> FirstCost;
	std::vector<int> RandomCost;
};
BOOST_DESCRIBE_STRUCT(TalentRamdonConsumeCfg, (), (ID, FirstCost, RandomCost))

// Technology tree nodes.
struct TechnologyCfg {
	int ID = 0;
	std::string Name;
	std::string Description;
	std::vector<int> DescriptionParam;
	std::string Icon;
	int Sequence = 0;
	// A TechnologyDefine::Track: 1 is Normal and 2 is Special. The default 0 is neither, so a row
	// has to set it to be on a track.
	int Type = 0;
	// The values in TechnologyDefine::ValueType are 1, 2 and then 100, so they don't serve as
	// places in an array.
	int ValueType = 0;
	std::vector<std::vector<int>> ValueParam;
	std::vector<int> Resource;
	int UnlockLevel = 0;
};
BOOST_DESCRIBE_STRUCT(TechnologyCfg, (),
					  (ID, Name, Description, DescriptionParam, Icon, Sequence, Type, ValueType, ValueParam, Resource,
					   UnlockLevel))

// Divine trees.
struct DivineTreeCfg {
	int ID = 0;
	std::string TreeName;
	std::string TreePicture;
	int FruitNum = 0;
	std::vector<std::vector<int>> SkillUnlock;
	std::vector<std::string> SkillUnlockIcon;
	std::vector<std::vector<int>> SkillID;
};
BOOST_DESCRIBE_STRUCT(DivineTreeCfg, (), (ID, TreeName, TreePicture, FruitNum, SkillUnlock, SkillUnlockIcon, SkillID))

// Divine tree fruits.
struct DivineTreeFruitCfg {
	int ID = 0;
	std::string FruitName;
	std::string FruitIcon;
	int Quality = 0;
	int TreeID = 0;
	// One flat list, where DivineTreeCfg::SkillID has groups. A loop written for one doesn't fit
	// the other, though ForEach accepts both.
	std::vector<int> SkillID;
	int SkillType = 0;
	std::vector<int> Refine;
	std::vector<int> Influence;
};
BOOST_DESCRIBE_STRUCT(DivineTreeFruitCfg, (),
					  (ID, FruitName, FruitIcon, Quality, TreeID, SkillID, SkillType, Refine, Influence))

}
