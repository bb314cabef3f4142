#include "data/tables/battle_rows.h"

#include "data/tables/game_rules.h"

namespace Main {
namespace {

// Levels are counted: the game goes from one to the next number until there are as many as rows.
void CheckLevelNumber(const XLevelCfg &level, ContentCheck &check) {
	if (level.ID > 1)
		check.NeedRow<XLevelCfg>(level.ID - 1);
	if (level.ID < 1)
		check.Refuse("levels are counted from 1");
}

void CheckLevelBoxes(const XLevelCfg &level, ContentCheck &check) {
	if (level.PassReward.size() != 3)
		check.Refuse("a level has three boxes");
}

// A wave names monsters by their place in a list of its level, counted from 1: place;count
RuleOf<XWaveCfg> NamesPlacesIn(std::vector<int> XLevelCfg::*monsters, std::vector<std::vector<int>> XWaveCfg::*field) {
	return Checked(field, [=](const XWaveCfg &wave, ContentCheck &check) {
		const Table<XLevelCfg> *levels = check.FindTable<XLevelCfg>();
		if (!levels)
			return;
		for (const XLevelCfg &level : *levels)
			for (const std::vector<int> &entry : wave.*field)
				if (level.WaveId == wave.WaveID && (entry[0] < 1 || entry[0] > std::ssize(level.*monsters)))
					check.Refuse(fmt::format("level {} has no monster {}", level.ID, entry[0]));
	});
}

void CheckWaveRow(const XWaveCfg &wave, ContentCheck &check) {
	check.NeedNew(fmt::format("row {} of the waves {}", wave.LayerRow, wave.WaveID));
}

}

std::vector<TableType> BattleTables() {
	return {
		DescribeTable<XLevelCfg>({
			Checked(&XLevelCfg::ID, CheckLevelNumber),
			Checked(&XLevelCfg::PassReward, CheckLevelBoxes),
			IsText(&XLevelCfg::Title),
			Refers(&XLevelCfg::WaveId, &XWaveCfg::WaveID),
			Refers<XMonsterCfg>(&XLevelCfg::MonsterID),
			Refers<XMonsterCfg>(&XLevelCfg::BossID),
			IsDropBag(&XLevelCfg::WaveReward),
			IsDropBag(&XLevelCfg::PassReward, Second),
			IsDropBag(&XLevelCfg::PatrolReward),
		}),
		DescribeTable<XMapCfg>({
			IsTemplate(&XMapCfg::Name, "DOvid/Prefabs/MapBg/"),
		}),
		DescribeTable<XWaveCfg>({
			Checked(&XWaveCfg::LayerRow, CheckWaveRow),
			NamesPlacesIn(&XLevelCfg::MonsterID, &XWaveCfg::CreatRate),
			NamesPlacesIn(&XLevelCfg::BossID, &XWaveCfg::CreatBoss),
			Refers<AttributeCfg>(&XWaveCfg::PowerUp, First),
		}),
		DescribeTable<XMonsterCfg>({
			IsTemplate(&XMonsterCfg::MonsterModel, "DOvid/Prefabs/Monsters/"),
			Refers<SkillCfg>(&XMonsterCfg::SkillID),
			Refers<AttributeCfg>(&XMonsterCfg::Attribute, First),
			IsPicture(&XMonsterCfg::HeadIcon),
			Refers<EffectCfg>(&XMonsterCfg::BornEffect),
			Refers<EffectCfg>(&XMonsterCfg::DieEffect),
			IsDropBag(&XMonsterCfg::InFightSilverDrop),
		}),
		DescribeTable<XBuffCfg>({
			Refers<AttributeCfg>(&XBuffCfg::EffectParam, First),
			Refers<AttributeCfg>(&XBuffCfg::HelpParam, First),
			Refers<EffectCfg>(&XBuffCfg::DisplayEffect),
		}),
		DescribeTable<XEquipCfg>(),
		DescribeTable<XEquipSynthesisCfg>(),
		DescribeTable<SkillCfg>({
			Refers<SkillConditionCfg>(&SkillCfg::ComboSklls, First),
			Refers<SkillCfg>(&SkillCfg::ComboSklls, Second),
			Refers<AttributeCfg>(&SkillCfg::AddType, First),
			Refers<AttributeCfg>(&SkillCfg::AttrDamage, First),
			Refers<SkillConditionCfg>(&SkillCfg::Condition),
			Refers<SkillConditionCfg>(&SkillCfg::BuffCondition),
			Refers<XBuffCfg>(&SkillCfg::BuffId),
			Refers<SkillConditionCfg>(&SkillCfg::NextId, First),
			Refers<SkillCfg>(&SkillCfg::NextId, Second),
			IsTemplate(&SkillCfg::BulletConfig, "DOvid/Prefabs/BulletGroup/"),
			Refers<EffectCfg>(&SkillCfg::WarningEffect),
			Refers<EffectCfg>(&SkillCfg::SkillEffect),
			Refers<SoundTableCfg>(&SkillCfg::SoundAttID),
			Refers<SoundTableCfg>(&SkillCfg::SoundID),
		}),
		DescribeTable<SkillConditionCfg>(),
		DescribeTable<SkillLevelCfg>(),
		DescribeTable<SpecialSkillCfg>(),
		DescribeTable<SpecialItemCfg>(),
		DescribeTable<BattleItemsCfg>({
			Refers<BattleItemsCfg>(&BattleItemsCfg::Synthesis),
			Refers<AttributeCfg>(&BattleItemsCfg::ExtraAttribute, First),
			IsText(&BattleItemsCfg::Name),
			IsText(&BattleItemsCfg::Text),
			IsPicture(&BattleItemsCfg::Icon),
			IsPicture(&BattleItemsCfg::Prefab, First),
			IsTemplate(&BattleItemsCfg::Prefab, "DOvid/Prefabs/Balls/", Second),
			Refers<SkillCfg>(&BattleItemsCfg::SkillEffect),
			Refers<BattleItemsCfg>(&BattleItemsCfg::PrerequisiteSkill),
		}),
		DescribeTable<BattleStrengthenCfg>(),
		DescribeTable<BattleTemplateCfg>(),
		DescribeTable<BattleTemplateLevelCfg>(),
		DescribeTable<FightLvCfg>(),
		DescribeTable<WeaponCfg>(),
		DescribeTable<CaptainLevelCfg>(),
		DescribeTable<RandomChooseCfg>(),
		DescribeTable<PlayerAttSkillCfg>({
			Refers<AttributeCfg>(&PlayerAttSkillCfg::Skill, First),
		}),
		DescribeTable<HatchCfg>(),
		DescribeTable<HatchLevelCfg>(),
		DescribeTable<HatchMonsterTypeCfg>({
			IsText(&HatchMonsterTypeCfg::HatchMonsterTypeText),
			IsPicture(&HatchMonsterTypeCfg::HatchMonsterTypePic),
		}),
		DescribeTable<AILevelCfg>(),
		DescribeTable<AILuckControlCfg>(),
		DescribeTable<AiRobotCfg>({
			Refers<EmojiEventCfg>(&AiRobotCfg::EmojiEvent),
		}),
		DescribeTable<EmojiCfg>(),
		DescribeTable<EmojiEventCfg>(),
	};
}

}
