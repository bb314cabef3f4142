#include "data/tables/hero_rows.h"

#include "data/tables/rules.h"

namespace Main {

using JXLite::DescribeTable;

std::vector<JXLite::TableType> HeroTables() {
	return {
		DescribeTable<HeroCfg>(),			DescribeTable<HeroCardCfg>(),	  DescribeTable<HeroFightCfg>(),
		DescribeTable<HeroRacialBondCfg>(), DescribeTable<AllHerolevelCfg>(), DescribeTable<CardCfg>(),
		DescribeTable<CardTribeCfg>(),		DescribeTable<ChipCfg>(),		  DescribeTable<PetCfg>(),
		DescribeTable<EquipCfg>(),			DescribeTable<EquipGroupCfg>(),	  DescribeTable<EquipLvCfg>(),
		DescribeTable<EquipSynthesisCfg>(), DescribeTable<TalentCfg>(),		  DescribeTable<TalentRamdonConsumeCfg>(),
		DescribeTable<TechnologyCfg>(),		DescribeTable<DivineTreeCfg>(),	  DescribeTable<DivineTreeFruitCfg>(),
	};
}

}
