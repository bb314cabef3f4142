/*
 * Describes the tables of heroes, cards, equipment, talents and technology, together with the
 * rules for their columns. Nothing is read or checked here: ContentCheck takes such descriptions,
 * finds the file by the name made from the row class (HeroCfg is tables/Hero.txt), and runs the
 * rules on its rows once all tables are loaded. Rules name a column by member pointer, so renaming
 * a field without its rule doesn't compile. A table without rules is still listed, because a file
 * whose name matches no type is refused.
 */
#include "data/tables/hero_rows.h"

#include "data/attr_type.h"
#include "data/tables/battle_rows.h"
#include "data/tables/game_rules.h"
#include "data/tables/hub_enums.h"

namespace Main {

// A column may have several rules: UnlockAttribute of EquipCfg has one for its First and another
// for its Second element. Rules may also point to row classes that aren't described in this list,
// such as QualityIconCfg, ItemsCfg or SkillCfg. The list handed to ContentCheck has to hold those
// too, since it looks up the names of tables there.
std::vector<TableType> HeroTables() {
	return {
		DescribeTable<HeroCfg>({
			IsText(&HeroCfg::HeroName),
			IsText(&HeroCfg::HeroDes),
			IsPicture(&HeroCfg::HeroIcon),
			IsPicture(&HeroCfg::PanelImage),
			IsTemplate(&HeroCfg::HeroModel, "DOvid/Prefabs/Heros/"),
			Refers<QualityIconCfg>(&HeroCfg::Quality),
			Refers(&HeroCfg::UpID, &EquipLvCfg::UpID),
			Refers<AttributeCfg>(&HeroCfg::Attribute, First),
			Refers<BattleItemsCfg>(&HeroCfg::SkillID),
			IsValueOf<SeniorRewardShowType>(&HeroCfg::FirstShow),
		}),
		DescribeTable<HeroCardCfg>({
			IsText(&HeroCardCfg::Name),
			IsText(&HeroCardCfg::Desc),
			IsPicture(&HeroCardCfg::Picture),
			Refers<QualityIconCfg>(&HeroCardCfg::Quality),
			IsTemplate(&HeroCardCfg::FightMode, "DOvid/Prefabs/Heros/"),
			IsValueOf<SeniorRewardShowType>(&HeroCardCfg::FirstShow),
		}),
		DescribeTable<HeroFightCfg>(),
		DescribeTable<HeroRacialBondCfg>(),
		DescribeTable<AllHerolevelCfg>(),
		DescribeTable<CardCfg>({
			Refers<CardTribeCfg>(&CardCfg::Camp),
			IsPicture(&CardCfg::CardBg),
			IsText(&CardCfg::CardName),
			IsText(&CardCfg::CardDesc),
			IsPicture(&CardCfg::CardPicture),
		}),
		DescribeTable<CardTribeCfg>({
			IsText(&CardTribeCfg::TribeName),
			IsPicture(&CardTribeCfg::TribePicture),
			IsPicture(&CardTribeCfg::TribeBg),
		}),
		DescribeTable<ChipCfg>(),
		DescribeTable<PetCfg>(),
		DescribeTable<EquipCfg>({
			IsText(&EquipCfg::NameKey),
			IsText(&EquipCfg::TipsKey),
			IsPicture(&EquipCfg::Icon),
			Refers<QualityIconCfg>(&EquipCfg::Quality),
			Refers(&EquipCfg::UpID, &EquipLvCfg::UpID),
			Refers<AttributeCfg>(&EquipCfg::Attribute, First),
			IsText(&EquipCfg::SkillText),
			Refers<AttributeCfg>(&EquipCfg::UnlockAttribute, First),
			Refers<SkillCfg>(&EquipCfg::SkillID),
			IsValueOf<Part>(&EquipCfg::Body_part),
			IsValueOf<DOvid::AttrParamFlag>(&EquipCfg::UnlockAttribute, Second),
		}),
		DescribeTable<EquipGroupCfg>(),
		DescribeTable<EquipLvCfg>({
			Refers<ItemsCfg>(&EquipLvCfg::UpUse, First),
		}),
		DescribeTable<EquipSynthesisCfg>(),
		DescribeTable<TalentCfg>({
			IsPicture(&TalentCfg::Icon),
			Refers<QualityIconCfg>(&TalentCfg::Quality),
			IsText(&TalentCfg::Name),
			IsText(&TalentCfg::Description),
			Refers<ItemsCfg>(&TalentCfg::Consume, First),
		}),
		DescribeTable<TalentRamdonConsumeCfg>({
			Refers<ItemsCfg>(&TalentRamdonConsumeCfg::FirstCost, First),
			Refers<ItemsCfg>(&TalentRamdonConsumeCfg::RandomCost, First),
		}),
		DescribeTable<TechnologyCfg>({
			IsText(&TechnologyCfg::Name),
			IsText(&TechnologyCfg::Description),
			IsPicture(&TechnologyCfg::Icon),
			Refers<ItemsCfg>(&TechnologyCfg::Resource, First),
			IsValueOf<TechnologyDefine::Track>(&TechnologyCfg::Type),
			IsValueOf<TechnologyDefine::ValueType>(&TechnologyCfg::ValueType),
		}),
		DescribeTable<DivineTreeCfg>(),
		DescribeTable<DivineTreeFruitCfg>(),
	};
}

}
