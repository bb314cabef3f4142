/*
 * Lists the tables of the campaign battle, each with the rules that its rows must meet. A rule
 * pairs a field with a check: ready-made ones cover references, lengths, enumerations, texts,
 * pictures and templates, and the functions below cover what depends on a second column, another
 * row or another table. Each function gets one row or cell and reports through the ContentCheck it
 * is handed, keeping no state of its own. BattleTables returns the whole list, which AllTables
 * joins with those of the other groups.
 */
#include "data/tables/battle_rows.h"

#include "data/attr_type.h"
#include "data/tables/battle_enums.h"
#include "data/tables/cells.h"
#include "data/tables/game_rules.h"

using namespace DOvid;

namespace Main {
namespace {

// Levels are counted: the game goes from one to the next number until there are as many as rows.
void CheckLevelNumber(const XLevelCfg &level, ContentCheck &check) {
	// Each level asks only for the one before it, and together that rules out gaps: level 5 needs
	// 4, 4 needs 3, and so on down to 1, which needs none.
	if (level.ID > 1)
		check.NeedRow<XLevelCfg>(level.ID - 1);
	if (level.ID < 1)
		check.Refuse("levels are counted from 1");
}

void CheckLevelBoxes(const XLevelCfg &level, ContentCheck &check) {
	// Counts the boxes only. That the second number of each box names a drop bag is a rule of its
	// own in the table's list.
	if (level.PassReward.size() != 3)
		check.Refuse("a level has three boxes");
}

// A wave names monsters by their place in a list of its level, counted from 1: place;count
RuleOf<XWaveCfg> NamesPlacesIn(std::vector<int> XLevelCfg::*monsters, std::vector<std::vector<int>> XWaveCfg::*field) {
	// The rule is run after this function has returned, so the lambda copies both member pointers.
	// They let the same check serve MonsterID with CreatRate and BossID with CreatBoss.
	return Checked(field, [=](const XWaveCfg &wave, ContentCheck &check) {
		const Table<XLevelCfg> *levels = check.FindTable<XLevelCfg>();
		// Without the table of levels there is nothing to compare with, so the wave passes this
		// rule.
		if (!levels)
			return;
		// Several levels may share one WaveId while their lists differ in length, so a wave is
		// held against every level that uses it. With three monsters in the list, places 1 to 3
		// pass and 0 or 4 is refused, once for each such level. A wave that no level uses isn't
		// judged here.
		for (const XLevelCfg &level : *levels)
			for (const std::vector<int> &entry : wave.*field)
				if (level.WaveId == wave.WaveID && (entry[0] < 1 || entry[0] > std::ssize(level.*monsters)))
					check.Refuse(fmt::format("level {} has no monster {}", level.ID, entry[0]));
	});
}

void CheckWaveRow(const XWaveCfg &wave, ContentCheck &check) {
	// The text serves as the key, and it holds both numbers because LayerRow may recur under
	// another WaveID: row 2 of the waves 7 and row 2 of the waves 8 are different keys.
	check.NeedNew(fmt::format("row {} of the waves {}", wave.LayerRow, wave.WaveID));
}

void CheckFightLevelNumber(const FightLvCfg &level, ContentCheck &check) {
	// Unlike campaign levels, these may start at 0: level 3 needs 2, 2 needs 1, 1 needs 0, and 0
	// needs none.
	if (level.ID > 0)
		check.NeedRow<FightLvCfg>(level.ID - 1);
}

// Buffs, skills and conditions: what a number means often hangs on another column.

void CheckBuffHelp(const XBuffCfg &buff, ContentCheck &check) {
	// Effects and help rows belong together by place, so only the effects past the last help row
	// can lack one. With three effects and one help row, i takes 1 and 2, and the messages speak
	// of effects 2 and 3. An effect with fewer than two numbers has no flag to read and is passed
	// over; its length is the concern of HasLength.
	for (size_t i = buff.HelpParam.size(); i < buff.EffectParam.size(); ++i)
		if (buff.EffectParam[i].size() > 1 && AttrParamFlag{buff.EffectParam[i][1]} == AttrParamFlag::HelpValue)
			check.Refuse(fmt::format("effect {} has no help row at its place", i + 1));
}

void CheckBuffRate(const XBuffCfg &buff, ContentCheck &check) {
	// 0 is also the field's default, so a rate that was never filled in is noticed here. A buff
	// without effects may keep it.
	if (buff.Rate == 0 && !buff.EffectParam.empty())
		check.Refuse("it would never act; -1 is always");
}

void CheckBuffThreshold(const XBuffCfg &buff, ContentCheck &check) {
	// Asks only that the threshold is present; HasLength deals with how many numbers it has. Buffs
	// that end in another way may leave it empty as far as this rule goes.
	if (EBuffRemoveType{buff.RemoveTime} == EBuffRemoveType::AttributeChange && buff.RemoveTimeParam.empty())
		check.Refuse("a buff that ends at a threshold needs one");
}

void CheckBuffConditions(const SkillCfg &skill, ContentCheck &check) {
	// Conditions are matched to buffs by place. Two buffs with one group of conditions are
	// refused, while surplus groups pass.
	if (skill.BuffCondition.size() < skill.BuffId.size())
		check.Refuse("every buff needs its conditions");
}

void CheckSkillPosition(const SkillCfg &skill, ContentCheck &check) {
	constexpr int firstMarker = 100;
	// Below 100 the number must be a described position, so 3 passes and 45 is refused. From 100
	// on it is taken for a marker, and whether the field has that marker isn't looked up.
	if (skill.SkillPosition < firstMarker)
		NeedValueOf<ESkillPositionType>(skill.SkillPosition, check);
}

// These columns hold an effect's id as text.
template <class Field> RuleOf<SkillCfg> NamesEffect(Field SkillCfg::*field) {
	// Field is a list of strings for StartEffect and ReleaseEffect and a single string for
	// HitEffect, hence the template. The text must read as a number before any row is sought: "12"
	// asks for row 12, and "fire" is refused with its text in the message.
	return CheckedEach(field, First, [](std::string_view text, ContentCheck &check) {
		if (int id = 0; ReadCell(text, id))
			check.NeedRow<EffectCfg>(id);
		else
			check.Refuse(fmt::format("\"{}\" is no id of an effect", text));
	});
}

// For skills of one type, TypeParams names rows of another table, in groups of at least `length` numbers.
template <class Target> RuleOf<SkillCfg> ParamsRefer(ESkillType skillType, Element element, size_t length) {
	return Checked(&SkillCfg::TypeParams, [=](const SkillCfg &skill, ContentCheck &check) {
		// The same column means something else to skills of other types, so they leave before
		// anything is read as an id.
		if (ESkillType{skill.SkillType} != skillType)
			return;
		// An empty column is refused as well, since it would give the loop below nothing to look
		// up. The length is a minimum: for SummonBall, which asks for 4, a group of 3 is refused
		// and one of 5 passes.
		if (skill.TypeParams.empty() ||
			std::ranges::any_of(skill.TypeParams, [=](auto &g) { return g.size() < length; }))
			check.Refuse(fmt::format("a skill of type {} needs {} numbers", skill.SkillType, length));
		// The ids sit in a column of floats, and the cast brings them back to whole numbers. The
		// lookup also runs after a refusal above, so one pass can report both a short group and an
		// unknown id.
		ForEach(element, skill.TypeParams, [&](float id) { check.NeedRow<Target>(static_cast<int>(id)); });
	});
}

void CheckConditionSubject(const SkillConditionCfg &row, ContentCheck &check) {
	// For State the number is an attribute's id and for Event a ConditionType. For Chance it isn't
	// checked, as no branch takes it.
	if (ConditionKind{row.Type} == ConditionKind::State)
		check.NeedRow<AttributeCfg>(row.Condition);
	else if (ConditionKind{row.Type} == ConditionKind::Event)
		NeedValueOf<ConditionType>(row.Condition, check);
}

void CheckConditionNumber(const SkillConditionCfg &row, ContentCheck &check) {
	// Any number satisfies this rule; it only ensures that there is a first one to read.
	if (row.Params.empty())
		check.Refuse("is empty; write 0 where the event asks for no number");
}

}

std::vector<TableType> BattleTables() {
	// A table without rules still has its entry, because this list is what makes it part of
	// AllTables. A row type that is declared in the header but left out here isn't among the
	// game's tables.
	return {
		DescribeTable<XLevelCfg>({
			Checked(&XLevelCfg::ID, CheckLevelNumber),
			Checked(&XLevelCfg::PassReward, CheckLevelBoxes),
			IsText(&XLevelCfg::Title),
			Refers(&XLevelCfg::WaveId, &XWaveCfg::WaveID),
			Refers<XMonsterCfg>(&XLevelCfg::MonsterID),
			Refers<XMonsterCfg>(&XLevelCfg::BossID),
			HasLength(&XLevelCfg::PowerUp, 2),
			HasLength(&XLevelCfg::FissionRate, 2),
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
			HasLength(&XWaveCfg::PowerUp, 3),
			HasLength(&XWaveCfg::CreatRate, 2),
			HasLength(&XWaveCfg::CreatBoss, 2),
			IsValueOf<AttrParamFlag>(&XWaveCfg::PowerUp, Second),
		}),
		DescribeTable<XMonsterCfg>({
			IsTemplate(&XMonsterCfg::MonsterModel, "DOvid/Prefabs/Monsters/"),
			Refers<SkillCfg>(&XMonsterCfg::SkillID),
			Refers<AttributeCfg>(&XMonsterCfg::Attribute, First),
			HasLength(&XMonsterCfg::Attribute, 2),
			HasLength(&XMonsterCfg::Area, 2),
			IsPicture(&XMonsterCfg::HeadIcon),
			Refers<EffectCfg>(&XMonsterCfg::BornEffect),
			Refers<EffectCfg>(&XMonsterCfg::DieEffect),
			Refers<EffectCfg>(&XMonsterCfg::SummonEffect),
			IsDropBag(&XMonsterCfg::InFightSilverDrop),
			IsValueOf<MonsterType>(&XMonsterCfg::MonsterType),
			IsValueOf<AttackType>(&XMonsterCfg::AttackType),
		}),
		DescribeTable<XBuffCfg>({
			Checked(&XBuffCfg::Rate, CheckBuffRate),
			IsValueOf<EBuffType>(&XBuffCfg::BuffType),
			IsValueOf<OverlayType>(&XBuffCfg::OverlayType),
			CheckedEach(&XBuffCfg::RemoveTime, Every, NeedValueOf<EBuffRemoveType>),
			Checked(&XBuffCfg::RemoveTimeParam, CheckBuffThreshold),
			HasLength(&XBuffCfg::RemoveTimeParam, 3),
			HasLength(&XBuffCfg::EffectParam, 3),
			HasLength(&XBuffCfg::HelpParam, 3),
			Checked(&XBuffCfg::HelpParam, CheckBuffHelp),
			Refers<AttributeCfg>(&XBuffCfg::EffectParam, First),
			Refers<AttributeCfg>(&XBuffCfg::HelpParam, First),
			Refers<EffectCfg>(&XBuffCfg::DisplayEffect),
			IsValueOf<AttrParamFlag>(&XBuffCfg::EffectParam, Second),
			IsValueOf<AttrParamFlag>(&XBuffCfg::HelpParam, Second),
		}),
		DescribeTable<XEquipCfg>(),
		DescribeTable<XEquipSynthesisCfg>(),
		DescribeTable<SkillCfg>({
			IsValueOf<ESkillType>(&SkillCfg::SkillType),
			IsValueOf<ESkillActionType>(&SkillCfg::SkillActionType),
			ParamsRefer<XMonsterCfg>(ESkillType::SummonWave, First, 3),
			ParamsRefer<BattleItemsCfg>(ESkillType::SummonBall, First, 4),
			ParamsRefer<XBuffCfg>(ESkillType::AreaBuff, Every, 1),
			ParamsRefer<AttributeCfg>(ESkillType::ChangeAttr, First, 3),
			HasLength(&SkillCfg::ComboSklls, 2),
			HasLength(&SkillCfg::AddType, 2),
			HasLength(&SkillCfg::AttrDamage, 3),
			HasLength(&SkillCfg::NextId, 2),
			Checked(&SkillCfg::BuffCondition, CheckBuffConditions),
			Refers<SkillConditionCfg>(&SkillCfg::ComboSklls, First),
			Refers<SkillCfg>(&SkillCfg::ComboSklls, Second),
			Refers<AttributeCfg>(&SkillCfg::AddType, First),
			Refers<AttributeCfg>(&SkillCfg::AttrDamage, First),
			Refers<SkillConditionCfg>(&SkillCfg::Condition),
			Refers<SkillConditionCfg>(&SkillCfg::BuffCondition),
			Refers<XBuffCfg>(&SkillCfg::BuffId),
			Refers<SkillConditionCfg>(&SkillCfg::NextId, First),
			Refers<SkillCfg>(&SkillCfg::NextId, Second),
			CheckedEach(&SkillCfg::BulletConfig, Every,
						[](std::string_view name, ContentCheck &check) {
							// The prefix alone picks the folder: "N_Arrow" is sought as
							// DOvid/Prefabs/BulletGroup/N_Arrow, and "Arrow" as
							// DOvid/Prefabs/BallPeripherals/Arrow.
							const std::string folder = name.starts_with("N_") ? "BulletGroup/" : "BallPeripherals/";
							check.NeedTemplate("DOvid/Prefabs/" + folder + std::string(name));
						}),
			Refers<EffectCfg>(&SkillCfg::WarningEffect),
			Refers<EffectCfg>(&SkillCfg::SkillEffect),
			NamesEffect(&SkillCfg::StartEffect),
			NamesEffect(&SkillCfg::ReleaseEffect),
			NamesEffect(&SkillCfg::HitEffect),
			Refers<SoundTableCfg>(&SkillCfg::SoundAttID),
			Refers<SoundTableCfg>(&SkillCfg::SoundID),
			Checked(&SkillCfg::SkillPosition, CheckSkillPosition),
			CheckedEach(&SkillCfg::TargetType, Every, NeedValueOf<EAttackTargetType>),
			IsValueOf<EFilterCondition>(&SkillCfg::FilterCondition, First),
			IsValueOf<BulletHurtType>(&SkillCfg::HurtType),
			IsValueOf<AttrParamFlag>(&SkillCfg::AttrDamage, Second),
		}),
		DescribeTable<SkillConditionCfg>({
			IsValueOf<ConditionKind>(&SkillConditionCfg::Type),
			Checked(&SkillConditionCfg::Condition, CheckConditionSubject),
			Checked(&SkillConditionCfg::Params, CheckConditionNumber),
		}),
		DescribeTable<SkillLevelCfg>(),
		DescribeTable<SpecialSkillCfg>(),
		DescribeTable<SpecialItemCfg>(),
		DescribeTable<BattleItemsCfg>({
			Refers<BattleItemsCfg>(&BattleItemsCfg::Synthesis),
			Refers<AttributeCfg>(&BattleItemsCfg::ExtraAttribute, First),
			HasLength(&BattleItemsCfg::ExtraAttribute, 3),
			HasLength(&BattleItemsCfg::Synthesis, 2),
			IsText(&BattleItemsCfg::Name),
			IsText(&BattleItemsCfg::Text),
			IsPicture(&BattleItemsCfg::Icon),
			IsPicture(&BattleItemsCfg::Prefab, First),
			IsTemplate(&BattleItemsCfg::Prefab, "DOvid/Prefabs/Balls/", Second),
			Refers<SkillCfg>(&BattleItemsCfg::SkillEffect),
			Refers<BattleItemsCfg>(&BattleItemsCfg::PrerequisiteSkill),
			IsValueOf<EBattleItemType>(&BattleItemsCfg::Type),
			CheckedEach(&BattleItemsCfg::BallCharacter, Every, NeedValueOf<BallCharacter>),
			IsValueOf<AttrParamFlag>(&BattleItemsCfg::ExtraAttribute, Second),
		}),
		DescribeTable<BattleStrengthenCfg>(),
		DescribeTable<BattleTemplateCfg>(),
		DescribeTable<BattleTemplateLevelCfg>(),
		DescribeTable<FightLvCfg>({
			Checked(&FightLvCfg::ID, CheckFightLevelNumber),
			HasLength(&FightLvCfg::SkillTypeWeigh, 2),
		}),
		DescribeTable<WeaponCfg>(),
		DescribeTable<CaptainLevelCfg>(),
		DescribeTable<RandomChooseCfg>(),
		DescribeTable<PlayerAttSkillCfg>({
			Refers<AttributeCfg>(&PlayerAttSkillCfg::Skill, First),
			HasLength(&PlayerAttSkillCfg::Skill, 3),
			IsValueOf<AttrParamFlag>(&PlayerAttSkillCfg::Skill, Second),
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
		DescribeTable<EmojiEventCfg>({
			IsValueOf<EmojiEvent>(&EmojiEventCfg::Event, First),
		}),
	};
}

}
