#include "data/tables/battle_rows.h"

#include "data/tables/rules.h"

namespace Main {

using JXLite::DescribeTable;

std::vector<JXLite::TableType> BattleTables() {
	return {
		DescribeTable<XLevelCfg>(),			 DescribeTable<XMapCfg>(),
		DescribeTable<XWaveCfg>(),			 DescribeTable<XMonsterCfg>(),
		DescribeTable<XBuffCfg>(),			 DescribeTable<XEquipCfg>(),
		DescribeTable<XEquipSynthesisCfg>(), DescribeTable<SkillCfg>(),
		DescribeTable<SkillConditionCfg>(),	 DescribeTable<SkillLevelCfg>(),
		DescribeTable<SpecialSkillCfg>(),	 DescribeTable<SpecialItemCfg>(),
		DescribeTable<BattleItemsCfg>(),	 DescribeTable<BattleStrengthenCfg>(),
		DescribeTable<BattleTemplateCfg>(),	 DescribeTable<BattleTemplateLevelCfg>(),
		DescribeTable<FightLvCfg>(),		 DescribeTable<WeaponCfg>(),
		DescribeTable<CaptainLevelCfg>(),	 DescribeTable<RandomChooseCfg>(),
		DescribeTable<PlayerAttSkillCfg>(),	 DescribeTable<HatchCfg>(),
		DescribeTable<HatchLevelCfg>(),		 DescribeTable<HatchMonsterTypeCfg>(),
		DescribeTable<AILevelCfg>(),		 DescribeTable<AILuckControlCfg>(),
		DescribeTable<AiRobotCfg>(),		 DescribeTable<EmojiCfg>(),
		DescribeTable<EmojiEventCfg>(),
	};
}

}
